import * as v from 'valibot';
import { accepted } from '../../../cloud/accepted';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { homeShape } from '../../../core/home/homeShapes';
import { homeOf } from '../../../core/home/homes';
import type { HomeEntry } from '../../../core/home/homeTypes';
import { isPlainId, isReservedId } from '../../../core/home/newHome';
import { addressText, json, readAs, text } from '../../../platform/shapes';
import { hashAdminPasswordOf } from '../../common/password/adminPassword';

/** A home travels to another phone through the configuration server: the code that is shown holds only its id there. */
const shares = () => `${constant.DOVRATEK_BASE_URL}v3/configShare`;

const shareId = v.pipe(text, v.nonEmpty(), v.maxLength(200), v.check(isPlainId));

/** Hands a home to the server as it is now, and gives the text for its code. A failure is told to the user. */
export async function shareHome(netId: string): Promise<string | undefined> {
  await hashAdminPasswordOf(netId);
  const config = JSON.stringify(homeOf(netId)) ?? '';
  return (await accepted(() => HttpUtils.newPostJson(shares(), { config }, v.object({ uid: shareId }))))?.uid;
}

const LISTS = ['rooms', 'groups', 'scene', 'quick', 'devices'] as const;

const withLists = json(
  v.looseObject({ netData: v.strictTuple([v.looseObject(v.entriesFromList(LISTS, v.array(v.unknown())))]) }),
);

function hasSoundIds(home: HomeEntry) {
  const [{ netId, meshUid, uuid = '', devices }] = home.netData;
  const ids = [netId, meshUid, uuid, home.uuid, home.themeUid];
  return !isReservedId(netId) && ids.every(isPlainId) && devices.every(({ btAddr }) => v.is(addressText, btAddr));
}

/**
 * A stored home is mended as far as it can be. One from outside takes the place of a stored one only when it is whole.
 * It may be in the other phone's account, and isn't in this one's.
 */
function readHome(config: unknown) {
  const given = readAs(withLists, config, 'A shared home');
  const home = given && readAs(homeShape, given, 'A shared home');
  const isWhole = home && LISTS.every(list => home.netData[0][list].length === given.netData[0][list].length);
  return isWhole && hasSoundIds(home) ? { ...home, isInAccount: undefined } : undefined;
}

/** The home that a scanned text stands for, or what to tell the user. */
export async function fetchSharedHome(code: string): Promise<HomeEntry | 'qr_code_is_incorrect' | 'check_net'> {
  if (!v.is(shareId, code)) return 'qr_code_is_incorrect';
  const reply = await HttpUtils.newGet(`${shares()}/${code}`, v.object({ config: v.optional(v.unknown()) }));
  if (!reply) return 'check_net';
  return (reply.config !== undefined && readHome(reply.config)) || 'qr_code_is_incorrect';
}
