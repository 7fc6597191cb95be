import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import type { ControlRow, DeviceUnit } from '../../core/home/deviceTypes';
import { currentNet, editNet, homeEdits } from '../../core/home/homes';
import type { ControlState, DeviceEntry, NetEntry } from '../../core/home/homeTypes';
import { unitKey } from '../../core/home/unitKey';
import { keepSame } from '../../core/keepSame';
import type { AddressText } from '../../platform/mesh/contract';
import { DeviceFunctionUtil } from '../DeviceFunctionUtil';
import { groupRow } from '../units/rows';

/** The demo home has no devices: a command changes the stored units, and the screens are shown those. */

type State = Partial<ControlState>;

const ON_LEVEL = 30;

export const switched = (onOff: boolean) => ({ onOff, level: onOff ? ON_LEVEL : 0 });

/** Screens open a curtain with the full 16-bit level. */
export const dimmed = (percent: number) => ({ onOff: percent > 0, level: Math.min(percent, 100) });

const assign = (records: object[], state: State) => {
  for (const record of records) Object.assign(record, state);
};

export function setDemoUnit(btAddr: AddressText, index: number, state: State, isShown: boolean) {
  editNet(net =>
    assign(
      net.devices.filter(unit => unit.btAddr === btAddr && unit.index === index),
      state,
    ),
  );
  if (isShown) showDemo();
}

const membersOf = (net: NetEntry, groupId: number) => net.devices.filter(({ group }) => group.includes(groupId));

/** Changes the units of a group or room. */
export function setDemoMembers(groupId: number, state: State, isShown: boolean) {
  editNet(net => assign(membersOf(net, groupId), state));
  if (isShown) showDemo();
}

/** Changes the units of a group or room, and the group itself. */
export function setDemoGroup(groupId: number, state: State, isShown: boolean) {
  editNet(net => assign([...net.groups.filter(group => group.groupId === groupId), ...membersOf(net, groupId)], state));
  if (isShown) showDemo();
}

const FULL = 65535;

const told = {
  groupName: '',
  isLine: 1,
  version: '0.2',
  deviceFunction: [DeviceFunctionUtil.ONE_CMD_MULTI_DEVICES, DeviceFunctionUtil.SCENE_ADD_WITH_PARAMETERS],
};

const demoRow = (entry: DeviceEntry): ControlRow => ({
  ...groupRow(0, entry.name, false),
  ...entry,
  ...told,
  controlId: entry.btAddr,
  type: 0,
  isGroup: false,
});

/** The unit as a device would report it. Of a chosen colour only the hue is stored. */
function demoUnit(entry: DeviceEntry): DeviceUnit {
  const { btAddr, name, index, group, sort, apperanceType, appId, pid, cid, unitCount = 1, isSensor = false } = entry;
  const { onOff = false, isHsl = false, isCtl = false, isLevel = false, level = 0 } = entry;
  const { temperature = 0, deltaUv = 0, hue = 0, saturation = 0 } = entry;
  return {
    ...told,
    ...{ controlId: btAddr, name, index, group: [...group], sort, apperanceType, appId, pid, cid, unitCount, isSensor },
    ...{ onOff, isOnOff: true, isHsl, isCtl, isLevel, level, bright: BleUtil.percent2Level(level) },
    ...{ temperature, deltaUv, hue, saturation: hue > 0 ? FULL : saturation },
    functionId:
      isHsl && (hue > 0 || !isCtl) ? constant.ZQ_PROFILE_FUNCTION_ID_HSL : constant.ZQ_PROFILE_FUNCTION_ID_CTL,
    ...{ rssi: 0, profileVer: 0, angle: 0 },
  };
}

/**
 * The units of the demo home stand where those of a network would, so that every list finds them. Nothing is sent to
 * them.
 */
export function listDemoUnits() {
  const units = currentNet()?.devices.map(demoUnit) ?? [];
  constant.ALL_DEVICES_UNITS = keepSame(constant.ALL_DEVICES_UNITS, units, unitKey);
}

homeEdits.watch(() => isDemo() && listDemoUnits());

/** Sends the lists of the demo home to the screens. */
export function showDemo() {
  const net = currentNet();
  if (!net) return;
  const units = net.devices.map(demoRow);
  const controls = units.filter(
    ({ apperanceType }) => apperanceType !== constant.SWITCH_TYPE && apperanceType !== constant.SENSOR_TYPE,
  );
  const groups = net.groups.map(({ groupId, name, sort }) => ({ ...groupRow(groupId, name, false), sort }));
  const rooms = net.rooms.map(({ roomId, name, sort }) => ({ ...groupRow(roomId, name, false), sort }));
  if (units.length > 0) appEvents.emit('room_devices', units);
  if (controls.length > 0) appEvents.emit('all_devices', controls);
  appEvents.emit('groups_info', groups);
  if (rooms.length > 0) appEvents.emit('rooms_info', rooms);
  appEvents.emit('devices_change', 1);
}
