import { constant } from '../../../core/constant';
import { deviceUnitName } from '../../../core/home/deviceUnitName';
import { editNet } from '../../../core/home/homes';
import { groupsIn } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { confirm, meshWrite, type Write } from '../../../devices/confirmed';
import { FreshUIUtil } from '../../../devices/sync/FreshUIUtil';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import { groupsWrite } from '../../common/writes/membership';
import { deviceNameWrite, nameOnServer, panelGroupsWrite, unitNameWrite } from '../../common/writes/names';
import { registration } from '../../common/writes/storedUnit';
import type { NewDevice } from '../AddingPage';

const is = DeviceFunctionByPidCidUtil;

/**
 * Names a new device and puts it into a room. Until it has confirmed both, the phone must not leave the network. False
 * when it never does.
 */
export async function settleDevice(device: NewDevice, name: string, roomId: number): Promise<boolean> {
  const isBattery = is.isPower(device.pid, device.cid);
  const settle = isBattery ? registerBattery : settleInMesh;
  // A name that only this phone knows would look as if all were well.
  if (!(await settle(device, name, roomId))) return false;
  editNet(({ devices }) => {
    for (const unit of devices.filter(({ btAddr }) => btAddr === device.btAddr)) {
      unit.name = name;
      // All others report their groups themselves.
      if (isBattery || hasStoredGroups(unit)) unit.group = groupsIn(unit.apperanceType, roomId);
      nameOnServer(unit.btAddr, unit.index, name);
    }
  });
  return true;
}

function registerBattery(device: NewDevice, name: string, roomId: number) {
  const kind = is.isSensor(device.pid, device.cid) ? constant.SENSOR_TYPE : constant.SWITCH_TYPE;
  StorageUtil.updateThemeUid();
  return confirm(registration({ ...device, name, group: groupsIn(kind, roomId) }));
}

function settleInMesh({ btAddr, pid, cid }: NewDevice, name: string, roomId: number) {
  const units = constant.ALL_DEVICES_UNITS.filter(unit => unit.controlId === btAddr && !hasStoredGroups(unit));
  const writes: Write[] = [deviceNameWrite(btAddr, name)];
  for (const { index } of units) {
    if (is.isSwitchWithLoad(pid, cid)) writes.push(unitNameWrite(btAddr, index, name));
    else if (is.isUmbrixVovirod159(pid, cid)) {
      writes.push(unitNameWrite(btAddr, index, `${name}(${deviceUnitName(pid, cid, index)})`));
    }
  }
  if (is.isSwitchWithLoad(pid, cid)) {
    const groups = groupsIn(constant.SWITCH_TYPE, roomId);
    writes.push(panelGroupsWrite(btAddr, units.length - 1, groups));
  }
  for (const { index, apperanceType } of units) {
    writes.push(groupsWrite(btAddr, index, { set: groupsIn(apperanceType, roomId) }));
  }
  // So that its room lists it as soon as the wait is over
  return confirm([...writes, meshWrite(FreshUIUtil.getAllDevicesGroupStatus, 'allDevicesGroup')]);
}
