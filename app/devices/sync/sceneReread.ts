import { isSharedHome } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { editNet } from '../../core/home/homes';
import { findDevice } from '../../mesh/units/lookups';
import { sourceAddress } from '../../mesh/vendor/source';
import type { AddressText, MeshEvents } from '../../platform/mesh/contract';
import { ask } from '../ask';
import { type DeviceScenes, mergeScenes } from './mergeScenes';
import { StorageUtil } from './StorageUtil';

/** Devices whose scenes another phone changed, with the version that these now have. */
const queue = new Map<AddressText, number>();
/** What has been read and isn't in the home yet. */
const readings = new Map<AddressText, DeviceScenes>();
let isReading = false;

appEvents.addListener('join_mesh', () => {
  queue.clear();
  readings.clear();
  constant.IS_PING_CHECK = false;
});

/** How many units a device has; 0 when the last report lacks it. */
export const isLoadDeviceStorage = (btAddr: AddressText) => findDevice(btAddr)?.unitInfoList.length ?? 0;

/** Notes a device whose scenes have to be read. Those of a shared home come from the cloud. */
export function queueSceneRead(btAddr: AddressText, version: number) {
  if (isSharedHome() || isLoadDeviceStorage(btAddr) === 0) return;
  // A device that changed again goes to the end: its turn may just be over.
  if (queue.get(btAddr) !== version) queue.delete(btAddr);
  queue.set(btAddr, version);
}

let settling: ReturnType<typeof setTimeout> | undefined;

/** Another phone changed the scenes of a device. One with several units reports each of them: they are read together. */
export function queueSceneVersion({ mac, sceneVersion = 0 }: MeshEvents['onDeviceStorageSetResult']) {
  queueSceneRead(mac, sceneVersion);
  clearTimeout(settling);
  if (isLoadDeviceStorage(mac) === 1) getSceneDevicesStatus();
  else settling = setTimeout(getSceneDevicesStatus, 500);
}

/** The scenes of those units of a device that answer by the second try. */
async function readScenes(btAddr: AddressText) {
  const units = new Map<number, MeshEvents['onSceneGetAll']['scenes']>();
  const isAnswered = () =>
    ask(
      () => StorageUtil.sceneStatusGet(btAddr),
      'onSceneGetAll',
      report => {
        if (sourceAddress(report) === btAddr) units.set(report.unitIndex, report.scenes);
        return units.size === isLoadDeviceStorage(btAddr);
      },
    );
  const isWhole = (await isAnswered()) || (await isAnswered());
  return { units, isWhole };
}

/** Brings the home in line with what was read; a device whose scenes this phone has changed since is read again. */
function syncSceneDevicesStatus() {
  if (isDemo()) readings.clear();
  editNet(net => {
    for (const { btAddr, sceneVersion = 0 } of net.devices) {
      const version = readings.get(btAddr)?.version ?? sceneVersion;
      if (sceneVersion <= version) continue;
      readings.delete(btAddr);
      queueSceneRead(btAddr, sceneVersion);
    }
    mergeScenes(net, readings);
  });
  readings.clear();
  constant.IS_PING_CHECK = false;
}

/**
 * Reads the scenes of the noted devices, one after another, into the home. Nobody waits for a silent device: what was
 * read before is stored, and the device has its next turn when the devices' storage is looked into again.
 */
export async function getSceneDevicesStatus() {
  if (isReading) return;
  isReading = true;
  try {
    for (const [btAddr, version] of queue) {
      const { units, isWhole } = await readScenes(btAddr);
      if (queue.get(btAddr) !== version) continue;
      queue.delete(btAddr);
      if (units.size > 0) readings.set(btAddr, { version, units, isWhole });
      if (!isWhole || queue.size === 0) syncSceneDevicesStatus();
    }
  } finally {
    isReading = false;
  }
}
