import { DeviceUnitApi } from '../../cloud/DeviceUnitApi';
import { constant } from '../../core/constant';
import { deviceUnitName } from '../../core/home/deviceUnitName';
import { editNet } from '../../core/home/homes';
import { groupsIn } from '../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { ask } from '../../devices/ask';
import { EnergyUtil } from '../../devices/lamps/EnergyUtil';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import { toDevice } from '../../mesh/delivery';
import { MeshUtil } from '../../mesh/MeshUtil';
import { hasStoredGroups } from '../../mesh/units/unitRecords';
import type { AddressText } from '../../platform/mesh/contract';
import type { Room } from '../common/rooms/roomList';
import type { NewDevice } from './AddingPage';

const ATTEMPTS = 3;

const is = DeviceFunctionByPidCidUtil;

/** Names a new device and puts it into a room. False when the device didn't confirm the room. */
export async function settleDevice(device: NewDevice, name: string, room: Room): Promise<boolean> {
  const isBattery = is.isPower(device.pid, device.cid);
  editNet(({ devices }) => {
    for (const unit of devices.filter(({ btAddr }) => btAddr === device.btAddr)) {
      unit.name = name;
      // All others report their groups themselves.
      if (isBattery || hasStoredGroups(unit)) unit.group = groupsIn(unit.apperanceType, room.roomId);
    }
  });
  StorageUtil.updateThemeUid();
  if (!isBattery) return settleInMesh(device, name, room.roomId);
  await registerBattery(device, name, room);
  return true;
}

/** Battery devices are asleep most of the time: the others remember them, where they have storage. */
function registerBattery({ btAddr, pid, cid }: NewDevice, name: string, room: Room) {
  const kind = is.isSensor(pid, cid) ? constant.SENSOR_TYPE : constant.SWITCH_TYPE;
  const [wholeHome, roomId = wholeHome] = groupsIn(kind, room.roomId);
  nameOnServer(btAddr, 0, name);
  const register = () => {
    StorageUtil.updateLowGroupName(btAddr, 0, 0, 0, cid, pid, roomId, name);
    // Unlike the first, this is answered.
    StorageUtil.updateGroupName(room.roomId, room.name);
  };
  return ask(register, 'onMeshStorageSetResult', () => true);
}

function nameOnServer(btAddr: AddressText, unit: number, name: string) {
  if (!constant.REMOTE_CUSTOM_SERVER_THEME_UID.includes(constant.THEME_UID)) return;
  DeviceUnitApi.updateDeviceUnit(btAddr, unit, { name });
}

async function settleInMesh({ btAddr, pid, cid }: NewDevice, name: string, roomId: number) {
  const units = constant.ALL_DEVICES_UNITS.filter(unit => unit.controlId === btAddr && !hasStoredGroups(unit));
  MeshUtil.updateDeviceName(btAddr, name);
  if (constant.ENERGY_THEME_UID.includes(constant.THEME_UID)) {
    toDevice(btAddr, address => EnergyUtil.setSetting(address, EnergyUtil.POWER_SELF));
  }
  for (const { index } of units) {
    if (is.isSwitchWithLoad(pid, cid)) StorageUtil.updateDeviceUnitName(btAddr, index, name);
    else if (is.isUmbrixVovirod159(pid, cid)) {
      StorageUtil.updateDeviceUnitName(btAddr, index, `${name}(${deviceUnitName(pid, cid, index)})`);
    }
    nameOnServer(btAddr, index, name);
  }
  if (is.isSwitchWithLoad(pid, cid)) {
    StorageUtil.updateSwitchGroups(btAddr, units.length - 1, groupsIn(constant.SWITCH_TYPE, roomId));
  }
  for (const { index, apperanceType } of units) {
    if (!(await joinGroups(btAddr, index, groupsIn(apperanceType, roomId)))) return false;
  }
  return true;
}

/** Until the device has confirmed its groups, the phone must not leave the network. False when it never does. */
export async function joinGroups(btAddr: AddressText, unit: number, groups: readonly number[]) {
  for (let attempt = 0; attempt < ATTEMPTS; attempt += 1) {
    const isConfirmed = await ask(
      () => MeshUtil.addDeviceGroups(btAddr, unit, groups),
      'onGroupStatus',
      ({ status, deviceBean }) => status === 0 && deviceBean.btAddrStr === btAddr,
    );
    if (isConfirmed) return true;
  }
  return false;
}
