import { cloudHome } from '../../../cloud/cloudHome';
import { DeviceUnitApi } from '../../../cloud/DeviceUnitApi';
import { inTurn } from '../../../cloud/inTurn';
import { hasOwnServer } from '../../../core/cloudUse';
import { deviceWrite, verdictOf, type Write } from '../../../devices/confirmed';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { isSupportStorageName } from '../../../mesh/deviceStorage';
import { isNameInStorage } from '../../../mesh/groups';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { StorageConstant } from '../../../mesh/StorageConstant';
import type { AddressText } from '../../../platform/mesh/contract';

const { StorageUpdate, DEVICE_INFO_SID: INFO, DEVICE_INFO_DETAIL_SID: DETAILS } = StorageConstant;
const { DEVICE_NAME_VID, DEVICE_UNIT_NAME_VID_START, DEVICE_SWITCH_GROUP_VID } = StorageConstant;
const { DEVICE_DETAIL_SWITCH_BTN_NAME_VID_START } = StorageConstant;

/** A write into a device's own storage, as this value of this record. A device that has none can't confirm it. */
function storedWrite(btAddr: AddressText, sid: number, vid: number, send: () => void): Write {
  if (!isSupportStorageName(btAddr)) return { send };
  return deviceWrite(
    btAddr,
    send,
    'onDeviceStorageSetResult',
    told => told.sid === sid && told.vid === vid && told.status !== StorageUpdate && verdictOf(told.status),
  );
}

export function deviceNameWrite(btAddr: AddressText, name: string): Write {
  const send = () => MeshUtil.updateDeviceName(btAddr, name);
  return isNameInStorage(btAddr)
    ? storedWrite(btAddr, INFO, DEVICE_NAME_VID, send)
    : deviceWrite(btAddr, send, 'onDeviceNameChanged', ({ status }) => verdictOf(status));
}

export const unitNameWrite = (btAddr: AddressText, index: number, name: string) =>
  storedWrite(btAddr, INFO, DEVICE_UNIT_NAME_VID_START + index, () =>
    StorageUtil.updateDeviceUnitName(btAddr, index, name),
  );

/** Keys count from 0. */
export const keyNameWrite = (btAddr: AddressText, key: number, name: string) =>
  storedWrite(btAddr, DETAILS, DEVICE_DETAIL_SWITCH_BTN_NAME_VID_START + key, () =>
    StorageUtil.updateSwitchBtnName(btAddr, key, name),
  );

/** The rooms and groups of a panel that switches loads of its own. */
export const panelGroupsWrite = (btAddr: AddressText, unit: number, groups: readonly number[]) =>
  storedWrite(btAddr, INFO, DEVICE_SWITCH_GROUP_VID, () => StorageUtil.updateSwitchGroups(btAddr, unit, groups));

/** For the themes whose homes have a copy on the customer's own server. */
export function nameOnServer(btAddr: AddressText, index: number, name: string) {
  const home = cloudHome();
  if (hasOwnServer()) inTurn(btAddr, () => DeviceUnitApi.updateDeviceUnit(btAddr, index, { name }, home));
}
