import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { currentNet, editNet } from '../../../core/home/homes';
import { completeRooms } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { listenAll } from '../../../core/screen/listenAll';
import { asCommanded } from '../../../devices/expectedState';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { type HomePage, isInNetwork } from '../HomePage';
import { mergeUnits } from './mergeUnits';
import { rebuildDevice } from './rebuildDevice';
import { uploadUnits } from './uploadUnits';

const { isTimeSet, isHomekitGateway } = DeviceFunctionByPidCidUtil;

/** Brings the home in line with the reported units, and tells which are new to it. */
function storeUnits(units: readonly DeviceUnit[]) {
  const added = editNet(net => {
    const merged = mergeUnits(net.devices, units);
    net.devices = merged.devices;
    net.rooms = completeRooms(net.rooms);
    return merged.added;
  });
  if (!added) return [];
  if (added.some(unit => unit.apperanceType === constant.GATE_WAY)) constant.IS_ADD_SINGLE_DEVICE = false;
  uploadUnits(added);
  return added;
}

/** These gateways exchange a key with the home; until that is done they are asked for it. */
function askForKeys() {
  for (const { btAddr, pid, cid, isPublicKey } of currentNet()?.devices ?? []) {
    if (isPublicKey === false && isHomekitGateway(pid, cid)) MeshUtil.getHomeKitKey(btAddr);
  }
}

/** Takes the list of all devices whenever the mesh sends it, and then has their names read. */
export function takeDeviceReports(home: HomePage) {
  listenAll(
    home,
    meshEvents,
    {
      allDevices(devices) {
        const present = devices.filter(({ deleted }) => !deleted);
        Object.assign(constant, { ALL_DEVICES: present, LEFT_DEVICES_NUM: devices.length - present.length });
        const units = MeshUtil.initALLDevicesData(devices, asCommanded);
        constant.IS_SET_TIME_SWITCH = units.some(({ pid, cid }) => isTimeSet(pid, cid));
        const added = storeUnits(units);
        askForKeys();
        if (constant.CHANGE_PID_MAC) rebuildDevice(units, added);
        if (!currentNet()) return;
        if (constant.THEME_UID_SET_NAME_BY_OLD.includes(constant.THEME_UID)) appEvents.emit('devices_change', 1);
        else ZiRuzUdi.allStoreDeviceNames();
      },
    },
    isInNetwork,
  );
}
