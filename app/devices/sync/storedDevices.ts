import { constant } from '../../core/constant';
import { appEvents, type ServerCopy } from '../../core/events';
import { batteryEntry } from '../../core/home/batteryEntry';
import { currentNet, devicesByAddress, editNet } from '../../core/home/homes';
import type { DeviceEntry, NetEntry } from '../../core/home/homeTypes';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { copyToServer } from '../../mesh/copyToServer';
import type { AddressText, MeshEvents, StoredBatteryDevice, StoredDevice } from '../../platform/mesh/contract';
import { isRegistering } from './networkNames';
import { getSceneDevicesStatus, queueSceneRead } from './sceneReread';

const { isPower, isSwitchWithLoad, isUmbrixVovirod159 } = DeviceFunctionByPidCidUtil;

const isPanel = ({ apperanceType }: DeviceEntry) => apperanceType === constant.SWITCH_TYPE;

/** The name that a device keeps for one of its units. */
function storedName(device: DeviceEntry, { name, unitNames }: StoredDevice) {
  const unitName = unitNames?.[device.index];
  // That of its index is the load's.
  if (device.apperanceType === constant.SENSOR_TYPE && isSwitchWithLoad(device.pid, device.cid)) return undefined;
  if (isSwitchWithLoad(device.pid, device.cid)) return isPanel(device) ? name : unitName;
  if (isUmbrixVovirod159(device.pid, device.cid)) return unitName;
  return (device.index > 0 && unitName) || name;
}

function takeStored(device: DeviceEntry, stored: StoredDevice) {
  if (isPanel(device)) {
    device.buttonNames = device.buttonNames.map((name, button) => stored.swBtnName?.[button] ?? name);
  }
  if (isPower(device.pid, device.cid)) return;
  device.name = storedName(device, stored) || device.name;
  if (isPanel(device) && isSwitchWithLoad(device.pid, device.cid)) {
    device.group = stored.swGroups?.length ? stored.swGroups : [0];
  }
}

/** Battery devices, and the sensors of convertible panels, are known to the network and not to themselves. */
function takeRegistered(net: NetEntry, registered: Record<AddressText, StoredBatteryDevice>) {
  const devices = devicesByAddress(net);
  for (const [btAddr, { name, group = -1, pid = 0, cid = 0 }] of Object.entries(registered)) {
    if (isRegistering(btAddr)) continue;
    const added = batteryEntry(btAddr, pid, cid);
    const known = devices.get(btAddr);
    const ofKind = known?.filter(({ apperanceType }) => apperanceType === added.apperanceType) ?? [];
    const groups = [...new Set([group, ...added.group])].filter(id => id >= 0);
    const isThere = (sensor: DeviceEntry) =>
      sensor.group.length === groups.length && groups.every(id => sensor.group.includes(id));
    // The sensors of one panel share a record: it is of the one that was saved last.
    const namesakes = ofKind.filter(sensor => sensor.name === name);
    const device =
      namesakes.find(isThere) ??
      namesakes[0] ??
      ofKind[0] ??
      (known ? known.find(entry => isPower(entry.pid, entry.cid)) : added);
    // A convertible panel that is none of the two at present.
    if (!device) continue;
    if (!known) net.devices.push(device);
    device.name = name || device.name;
    device.group = groups;
  }
}

/** Its scenes are read by whatever version comes next. */
const UNREAD = -1;

/**
 * Whether a device holds other scenes than the home knows. One that was reset counts its changes anew; while it is being
 * given back what it had, that isn't news.
 */
function areScenesNew(device: DeviceEntry, { sceneVersion = 0 }: StoredDevice) {
  const known = device.sceneVersion ?? 0;
  if (sceneVersion < known && device.btAddr !== constant.ADD_SINGLE_BTADDR) device.sceneVersion = UNREAD;
  return sceneVersion > (device.sceneVersion ?? 0);
}

/** Takes over what the devices keep of names, panel buttons and battery devices, and looks for changed scenes. */
export function syncDevicesName({ lowPowerDevices = {}, deviceStorages = {} }: MeshEvents['allStoreDeviceNames']) {
  if (!currentNet()) return;
  const moved = editNet(net => {
    const copies: ServerCopy[] = [];
    // A remote that is new to the home has its keys named below
    takeRegistered(net, lowPowerDevices);
    for (const device of net.devices) {
      const stored = deviceStorages[device.btAddr];
      if (!stored) continue;
      const before = String(device.group);
      takeStored(device, stored);
      const { btAddr, index: unit, group: groups } = device;
      if (String(groups) !== before) copies.push({ change: 'unitGroups', btAddr, unit, groups });
      if (constant.IS_PING_CHECK && areScenesNew(device, stored)) queueSceneRead(btAddr, stored.sceneVersion ?? 0);
    }
    return copies;
  });
  appEvents.emit('devices_change', 1);
  moved?.forEach(copyToServer);
  getSceneDevicesStatus();
}
