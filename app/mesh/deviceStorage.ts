import { BleUtil } from '../core/BleUtil';
import { constant } from '../core/constant';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { findDevice } from './lookups';

/** What is done to an entry of the devices' storage. */
export const StorageConstant = { StorageSetTypeAdd: -128, StorageSetTypeDel: -127 };

/** Some device of the network keeps names. */
export const isExitSupportStorageDevice = () => constant.ALL_DEVICES.some(device => device.supportStorage);

/** A device keeps its own name; one that isn't in the report, such as a battery device, does. */
export const isSupportStorageName = (btAddr: AddressText) => findDevice(btAddr)?.supportStorage ?? true;

export function updateDeviceName(btAddr: AddressText, name: string) {
  const address = BleUtil.hexStringToBytesInv(btAddr);
  if (address) ZiRuzUdi.storeDeviceName(address, btAddr, name);
}

export const updateGroupName = (groupId: number, name: string) =>
  ZiRuzUdi.setGroupName(StorageConstant.StorageSetTypeAdd, groupId, name);

export const deleteGroupName = (groupId: number, name: string) =>
  ZiRuzUdi.setGroupName(StorageConstant.StorageSetTypeDel, groupId, name);
