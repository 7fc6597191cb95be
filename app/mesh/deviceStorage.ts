import { constant } from '../core/constant';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { toDevice, toGroup } from './delivery';
import { StorageConstant } from './StorageConstant';
import { type ControlId, findDevice } from './units/lookups';

/** Some device of the network keeps names. */
export const isExitSupportStorageDevice = () => constant.ALL_DEVICES.some(device => device.supportStorage);

/** A device keeps its own name; one that isn't in the report, such as a battery device, does. */
export const isSupportStorageName = (btAddr: AddressText) => findDevice(btAddr)?.supportStorage ?? true;

export const updateDeviceName = (btAddr: AddressText, name: string) =>
  toDevice(btAddr, address => ZiRuzUdi.storeDeviceName(address, btAddr, name));

export const updateGroupName = (group: ControlId, name: string) =>
  toGroup(group, id => ZiRuzUdi.setGroupName(StorageConstant.StorageSetTypeAdd, id, name));

export const deleteGroupName = (group: ControlId, name: string) =>
  toGroup(group, id => ZiRuzUdi.setGroupName(StorageConstant.StorageSetTypeDel, id, name));
