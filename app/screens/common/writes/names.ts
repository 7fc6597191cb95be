import { cloudHome } from '../../../cloud/cloudHome';
import { DeviceUnitApi } from '../../../cloud/DeviceUnitApi';
import { inTurn } from '../../../cloud/inTurn';
import { hasOwnServer } from '../../../core/cloudUse';
import { deviceWrite, type Write } from '../../../devices/confirmed';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { isSupportStorageName } from '../../../mesh/deviceStorage';
import { isNameInStorage } from '../../../mesh/groups';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText } from '../../../platform/mesh/contract';

const isTaken = ({ status }: { status: number }) => status === 0;

/** A write into a device's own storage. One that has none can't confirm it. */
export const storedWrite = (btAddr: AddressText, send: () => void): Write =>
  isSupportStorageName(btAddr) ? deviceWrite(btAddr, send, 'onDeviceStorageSetResult', isTaken) : { send };

export function deviceNameWrite(btAddr: AddressText, name: string): Write {
  const send = () => MeshUtil.updateDeviceName(btAddr, name);
  return isNameInStorage(btAddr)
    ? storedWrite(btAddr, send)
    : deviceWrite(btAddr, send, 'onDeviceNameChanged', isTaken);
}

export const unitNameWrite = (btAddr: AddressText, index: number, name: string) =>
  storedWrite(btAddr, () => StorageUtil.updateDeviceUnitName(btAddr, index, name));

/** For the themes whose homes have a copy on the customer's own server. */
export function nameOnServer(btAddr: AddressText, index: number, name: string) {
  const home = cloudHome();
  if (hasOwnServer()) inTurn(btAddr, () => DeviceUnitApi.updateDeviceUnit(btAddr, index, { name }, home));
}
