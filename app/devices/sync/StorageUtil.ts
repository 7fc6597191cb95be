import { BleUtil } from '../../core/ble/BleUtil';
import { isSharedHome } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { editNet } from '../../core/home/homes';
import { copyToServer } from '../../mesh/copyToServer';
import { toDevice, toNetwork } from '../../mesh/delivery';
import { deleteGroupName, updateDeviceName, updateGroupName } from '../../mesh/deviceStorage';
import { StorageConstant } from '../../mesh/StorageConstant';
import { int, ints } from '../../mesh/sending';
import { getvAddr } from '../../mesh/units/lookups';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';

const { StorageSetTypeAdd, StorageSetTypeDel } = StorageConstant;
const { UNIT_MASK_ALL, TRANSITION_TIME, DELAY, ACK_TYPE_REMOTE } = constant;

function setSceneName(type: number, sceneId: number, name: string) {
  const id = int(sceneId);
  if (!Number.isNaN(id)) toNetwork(() => ZiRuzUdi.setSceneName(type, id, name));
}

/** What the devices keep, so that every phone of the network shows the same names, rooms and scenes. */
export const StorageUtil = {
  // Names
  updateDeviceName,
  updateDeviceUnitName: (btAddr: AddressText, unit: number, name: string) =>
    toDevice(btAddr, address => ZiRuzUdi.storeUnitName(address, btAddr, int(unit), name)),
  /** Buttons are counted from 0. */
  updateSwitchBtnName: (btAddr: AddressText, button: number, name: string) =>
    toDevice(btAddr, address => ZiRuzUdi.storeSwitchBtnName(address, btAddr, int(button), name)),
  updateGroupName,
  deleteGroupName,
  updateSceneName: (sceneId: number, name: string) => setSceneName(StorageSetTypeAdd, sceneId, name),
  deleteSceneName: (sceneId: number, name: string) => setSceneName(StorageSetTypeDel, sceneId, name),

  /** The rooms and groups of a panel that switches loads of its own. */
  updateSwitchGroups: (btAddr: AddressText, unit: number, groups: readonly number[]) =>
    toDevice(btAddr, address => {
      ZiRuzUdi.storeSwitchGroup(address, btAddr, ints(groups));
      copyToServer({ change: 'unitGroups', btAddr, unit, groups });
    }),

  /** The theme of the network, and whether it is shared through the cloud. */
  updateThemeUid: () =>
    toNetwork(() => {
      const type = isSharedHome() ? constant.MESH_TYPE_SHARE : Math.max(constant.MESH_TYPE, constant.MESH_TYPE_PRIVATE);
      ZiRuzUdi.setTheme(StorageSetTypeAdd, Number(constant.MESH_THEME_UID), type);
    }),

  // Battery devices are asleep: the others know them
  updateLowGroupName: (
    btAddr: AddressText,
    appId: number,
    versionMajor: number,
    versionMinor: number,
    cid: number,
    pid: number,
    groupId: number,
    name: string,
  ) =>
    toDevice(btAddr, () =>
      ZiRuzUdi.setLowpowerDevice(
        StorageSetTypeAdd,
        btAddr,
        ...ints([appId, versionMajor, versionMinor, cid, pid, groupId] as const),
        name,
      ),
    ),
  deleteLowPowerDevice: (btAddr: AddressText) =>
    toDevice(btAddr, () => ZiRuzUdi.setLowpowerDevice(StorageSetTypeDel, btAddr, 0, 0, 0, 0, 0, 0, btAddr)),

  /** Looks for what other phones changed; ends with `onStorageStatus`. */
  storagePingCheck: () => ZiRuzUdi.storagePingCheck(),

  // Scenes

  /** To be called after the scenes of these devices changed, so that other phones read them again. */
  setSceneVersion(...btAddrs: AddressText[]) {
    const versions = new Map<AddressText, number>();
    for (const btAddr of btAddrs) {
      toDevice(btAddr, () => versions.set(btAddr, (int(ZiRuzUdi.getSceneVersion(btAddr)) || 0) + 1), getvAddr);
    }
    editNet(net => {
      for (const device of net.devices) device.sceneVersion = versions.get(device.btAddr) ?? device.sceneVersion;
    });
    for (const [btAddr, version] of versions) {
      ZiRuzUdi.storeSceneVersion(getvAddr(btAddr), btAddr, BleUtil.u32(version));
    }
  },

  /** Every unit of the device answers with its scenes: `onSceneGetAll`. */
  sceneStatusGet: (btAddr: AddressText) =>
    toDevice(btAddr, address => ZiRuzUdi.sceneStatusGet(address, UNIT_MASK_ALL, 256), getvAddr),

  // Lamps without storage have to show their scenes

  /** Which scenes a unit holds: `onSceneRegStatus`. */
  getNotSupportStorageScene: (btAddr: AddressText, unit: number) =>
    toDevice(btAddr, address => ZiRuzUdi.sceneRegGet(address, int(unit))),
  sceneNotSupportStorage: (btAddr: AddressText, unit: number, sceneId: number) =>
    toDevice(btAddr, address =>
      ZiRuzUdi.sceneRecall(address, int(unit), int(sceneId), TRANSITION_TIME, DELAY, ACK_TYPE_REMOTE),
    ),
};
