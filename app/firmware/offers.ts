/*
 * Works out which firmware images a device, or the whole network, can be offered. `lookUpOffers`
 * picks the source by the device's way: a gateway on the local network is asked itself, the others
 * have their app id looked up in the cloud's list. An empty list means that nothing newer was
 * found, `undefined` that there was no usable answer, so callers must keep the two apart.
 * `standingOffers` works without any request.
 */
import * as v from 'valibot';
import { HttpUtils } from '../cloud/HttpUtils';
import { constant } from '../core/constant';
import type { FirmwareVersion } from '../core/constant/homeFields';
import { DeviceFunctionByPidCidUtil } from '../core/products/DeviceFunctionByPidCidUtil';
import type { FirmwareImage } from '../core/screen/routeTypes';
import { settings } from '../core/settings';
import { isOlder } from '../mesh/units/units';
import type { AddressText } from '../platform/mesh/contract';
import { goodOnes, number, orUsual, type Shaped, text } from '../platform/shapes';
import { gatewayUpgrade } from './gatewayUpgrade';
import { wayOf } from './ways';

/** One device with its version text, such as "61776 0.6", or with "all" the whole network. */
export type Subject = { version: string; btAddr?: AddressText; pid?: number; cid?: number };

const release = v.object({
  appId: number,
  versionMajor: number,
  versionMinor: number,
  uri: text,
  descriptions: orUsual(text, ''),
});
const releases = goodOnes(release);

export const versionText = ({ appId, versionMajor, versionMinor }: FirmwareVersion) =>
  `${appId} ${versionMajor}.${versionMinor}`;

/**
 * Gives undefined for a text of another form. The pattern has no end mark, so whatever follows the
 * minor number is ignored: "61776 0.6 beta" still gives 61776, 0 and 6.
 */
function readVersion(text: string): FirmwareVersion | undefined {
  const [appId, versionMajor, versionMinor] = /^(\d+) (\d+)\.(\d+)/.exec(text)?.slice(1).map(Number) ?? [];
  return appId === undefined ? undefined : { appId, versionMajor, versionMinor };
}

const offer = (installed: FirmwareVersion, image: Shaped<typeof release>) => ({
  ...image,
  currentVersion: versionText(installed),
  newVersion: versionText(image),
});

const STANDING_APP_ID = 61776;

/** Battery devices of one firmware are offered this image until they have it, without a question to the cloud. */
export function standingOffers({ version, pid = 0, cid = 0 }: Subject): FirmwareImage[] {
  const installed = readVersion(version);
  // A version that can't be read is undefined here and fails this comparison too, so it needs no
  // check of its own.
  if (installed?.appId !== STANDING_APP_ID || !DeviceFunctionByPidCidUtil.isPower(pid, cid)) return [];
  const { appId } = installed;
  const uri = `${settings.IMAGE_SERVER}public/firmwareOta/${appId}/${appId}_255_255.bin`;
  const image = { appId, versionMajor: 255, versionMinor: 255, uri, descriptions: '优化' };
  if (!isOlder(installed, image)) return [];
  return [offer({ appId, versionMajor: 0, versionMinor: 6 }, image)];
}

async function askCloud(installed: readonly FirmwareVersion[], isOnTrial: boolean) {
  if (!installed.length) return [];
  const query = [...installed.map(({ appId }) => `appId=${appId}`), ...(isOnTrial ? ['env=dev'] : [])].join('&');
  const reply = await HttpUtils.get(constant.GET_OTA + query, releases);
  // A missing reply is passed on as it is, so that it doesn't look like an empty list of offers.
  return (
    reply &&
    installed.flatMap(version => {
      // The first release with the app id counts; later ones with the same id are not looked at.
      const image = reply.body?.find(({ appId }) => appId === version.appId);
      return image && isOlder(version, image) ? offer(version, image) : [];
    })
  );
}

async function askGateway({ version, btAddr = '' }: Subject) {
  const reply = await gatewayUpgrade.check(btAddr);
  if (!reply?.result || !reply.body) return undefined;
  const { update, majorVersion: versionMajor, minorVersion: versionMinor, descriptions } = reply.body;
  const versions = {
    currentVersion: version,
    newVersion: `${versionMajor}.${versionMinor}`,
    versionMajor,
    versionMinor,
  };
  // The gateway fetches its image itself, so there is no app id or address to give, and
  // `installOverLan` doesn't read the offer.
  return update ? [{ ...versions, appId: 0, uri: '', descriptions: descriptions[0] ?? '' }] : [];
}

/** The images that are newer than what is installed; nothing when that couldn't be found out. */
export async function lookUpOffers(subject: Subject): Promise<FirmwareImage[] | undefined> {
  // This has to come first: "all" has no numbers for `readVersion` to find.
  if (subject.version === 'all') return askCloud(constant.OTA_DATA, false);
  const way = wayOf(subject);
  if (way === 'lan') return askGateway(subject);
  const installed = readVersion(subject.version);
  return installed && askCloud([installed], way === 'itself' && constant.THEME_UID === constant.WENDARI_THEME_UID);
}
