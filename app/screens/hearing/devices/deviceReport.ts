import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { deviceUnitName } from '../../../core/home/deviceUnitName';
import { currentNet, editNet } from '../../../core/home/homes';
import { completeRooms } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { listenAll } from '../../../core/screen/listenAll';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { type HomePage, isInNetwork } from '../HomePage';
import { mergeUnits, newEntry } from './mergeUnits';
import { uploadUnits } from './uploadUnits';

const { isTimeSet, isHomekitGateway, isUmbrixVovirod159 } = DeviceFunctionByPidCidUtil;

/** Brings the home in line with the reported units. */
function storeUnits(units: readonly DeviceUnit[]) {
  const added = editNet(net => {
    const merged = mergeUnits(net.devices, units);
    net.devices = merged.devices;
    net.rooms = completeRooms(net.rooms);
    return merged.added;
  });
  if (!added) return;
  if (added.some(unit => unit.apperanceType === constant.GATE_WAY)) constant.IS_ADD_SINGLE_DEVICE = false;
  uploadUnits(added);
}

/** These gateways exchange a key with the home; until that is done they are asked for it. */
function askForKeys() {
  for (const { btAddr, pid, cid, isPublicKey } of currentNet()?.devices ?? []) {
    if (isPublicKey === false && isHomekitGateway(pid, cid)) MeshUtil.getHomeKitKey(btAddr);
  }
}

/** A device has been turned into another product: its units are stored anew, with the name and groups of the first. */
function rebuildDevice(units: readonly DeviceUnit[]) {
  const btAddr = constant.CHANGE_PID_MAC;
  const own = units.filter(unit => unit.controlId === btAddr);
  const first = own.find(unit => unit.index === 0);
  if (!first) return;
  const { pid, cid, group, appId } = first;
  const entries = editNet(net => {
    const stored = net.devices.find(device => device.btAddr === btAddr && device.index === 0);
    const [baseName] = (stored?.name ?? first.name).split('(');
    const nameOf = (index: number) =>
      isUmbrixVovirod159(pid, cid) ? `${baseName}(${deviceUnitName(pid, cid, index)})` : baseName;
    const others = net.devices.filter(device => device.btAddr !== btAddr);
    const renewed = own.map((unit, place) =>
      newEntry({ ...unit, name: nameOf(unit.index), group, appId }, others.length + place),
    );
    net.devices = [...others, ...renewed];
    return renewed;
  });
  for (const { index, name } of entries ?? []) {
    MeshUtil.addDeviceGroups(btAddr, index, group);
    StorageUtil.updateDeviceUnitName(btAddr, index, name);
  }
  constant.CHANGE_PID_MAC = '';
}

/** Takes the list of all devices whenever the mesh sends it, and then has their names read. */
export function takeDeviceReports(home: HomePage) {
  listenAll(
    home,
    meshEvents,
    {
      allDevices(devices) {
        constant.ALL_DEVICES = devices;
        const units = MeshUtil.initALLDevicesData(devices);
        constant.IS_SET_TIME_SWITCH = units.some(({ pid, cid }) => isTimeSet(pid, cid));
        storeUnits(units);
        askForKeys();
        if (constant.CHANGE_PID_MAC) rebuildDevice(units);
        if (!currentNet()) return;
        if (constant.THEME_UID_SET_NAME_BY_OLD.includes(constant.THEME_UID)) appEvents.emit('devices_change', 1);
        else ZiRuzUdi.allStoreDeviceNames();
      },
    },
    isInNetwork,
  );
}
