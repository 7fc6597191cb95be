import { forgetDevice } from '../../../cloud/forgetDevice';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { currentNet } from '../../../core/home/homes';
import { isJoined } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirmAll, deviceWrite, verdictOf, type Write, type WriteOptions } from '../../../devices/confirmed';
import { unregistrationWrite } from '../../../devices/sync/networkNames';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { findDevice, findUnit, isReportComplete } from '../../../mesh/units/lookups';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import { isRegistered } from './storedUnit';
import { waitFor } from './waitFor';

/** The more devices leave, the wider their answers are spread, and the longer one that has left may still be reported. */
const paces = [
  { from: 150, spread: 32, lingering: 40_000 },
  { from: 100, spread: 16, lingering: 22_000 },
  { from: 50, spread: 8, lingering: 15_000 },
  { from: 1, spread: 4, lingering: 10_000 },
];
const SINGLE = { spread: 0, lingering: 5000 };
/** Spread answers may lie this far apart. */
const SPREAD_MS = 5000;

/** A large network takes its time to drop even a single device from its list. */
export function lingeringTime() {
  const { length } = constant.ALL_DEVICES;
  if (length >= 100) return 15_000;
  return length > 50 ? 10_000 : 5000;
}

/** From now on a report may bring these into the home again. */
function stopIgnoring(btAddrs: readonly AddressText[]) {
  const ended = new Set(btAddrs);
  constant.DELETE_ALL_BTADDR = constant.DELETE_ALL_BTADDR.filter(btAddr => !ended.has(btAddr));
}

/** A device that has left can't repeat an answer that got lost: that the network no longer lists it tells the same. */
function leaving(btAddr: AddressText, spread: number): Write {
  const send = () => MeshUtil.deleteAllDevice(btAddr, spread);
  const agreeing = deviceWrite(btAddr, send, 'onDeviceDeleted', ({ status }) => verdictOf(status));
  return {
    send,
    listen(hear) {
      const subscriptions = [
        agreeing.listen(hear),
        // A phone that has just returned may know only some devices.
        meshEvents.addListener('allDevices', () => hear(isJoined() && isReportComplete() && !findDevice(btAddr))),
      ];
      return {
        remove() {
          for (const subscription of subscriptions) subscription.remove();
        },
      };
    },
  };
}

type Options = Pick<WriteOptions<AddressText>, 'onProgress'> & {
  /** The user deletes as many as they like, even if it's one. */
  isBatch?: boolean;
};

/**
 * Takes devices out of the network and the home, and hands back those that are still in both. One that can be reached
 * is forgotten only once it has agreed to leave; one that is offline, or a battery device that may be asleep, at once.
 */
export async function removeDevices(
  btAddrs: readonly AddressText[],
  { onProgress, isBatch = btAddrs.length > 1 }: Options = {},
): Promise<AddressText[]> {
  const entries = currentNet()?.devices ?? [];
  const registered = new Set(entries.filter(isRegistered).map(({ btAddr }) => btAddr));
  const { isPower } = DeviceFunctionByPidCidUtil;
  const asleep = new Set(entries.filter(({ pid, cid }) => isPower(pid, cid)).map(({ btAddr }) => btAddr));
  const isAsked = (btAddr: AddressText) => !isDemo() && !asleep.has(btAddr) && !!findUnit(btAddr, 0);

  const devices = [...new Set(btAddrs)];
  const count = devices.filter(isAsked).length;
  const { spread, lingering } = (isBatch && paces.find(({ from }) => count >= from)) || SINGLE;
  const writesOf = (btAddr: AddressText): Write[] => [
    isAsked(btAddr)
      ? leaving(btAddr, spread)
      : { send: () => asleep.has(btAddr) && MeshUtil.deleteAllDevice(btAddr, spread) },
    ...(registered.has(btAddr) ? [unregistrationWrite(btAddr, () => StorageUtil.deleteLowPowerDevice(btAddr))] : []),
  ];

  const failed = await confirmAll(devices, writesOf, {
    onProgress,
    together: true,
    patience: spread > 0 ? SPREAD_MS : undefined,
    onConfirmed: forgetDevice,
  });
  stopIgnoring(failed);
  setTimeout(() => stopIgnoring(devices), Math.max(lingering, lingeringTime()));
  MeshUtil.getAllDevices();
  return failed;
}

/** Removes one device while the user waits, and tells them how it ended. */
export function removeDevice(screen: Life, btAddr: AddressText): Promise<boolean> {
  return waitFor(screen, async () => {
    const isGone = (await removeDevices([btAddr])).length === 0;
    toastShort(I18n.t(isGone ? 'toast17' : 'toast7'));
    return isGone;
  });
}
