import { constant } from '../../core/constant';
import type { FirmwareVersion } from '../../core/constant/homeFields';
import { isDemo, isOrvine } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import type { DeviceUnit, UnitRow } from '../../core/home/deviceTypes';
import { currentNet, devicesByAddress } from '../../core/home/homes';
import type { DeviceEntry, NetEntry, UnitKind } from '../../core/home/homeTypes';
import { groupsIn, isWholeHome } from '../../core/home/rooms';
import { byKey } from '../../core/indexed';
import { ZiRuzUdi } from '../../platform/mesh';
import type { DeviceBean } from '../../platform/mesh/contract';
import { DeviceFunctionUtil } from '../DeviceFunctionUtil';
import { showDemo } from '../demo/demo';
import { groupRow, unitRow } from './rows';
import { hasStoredGroups, unitRecords } from './unitRecords';

/** Rows of every unit of the network, for lists that change them. */
export const initAllDevices = (): UnitRow[] => constant.ALL_DEVICES_UNITS.map(unit => unitRow(unit));

/** Takes a device report: builds the unit records anew and tells the screens. `adjust` says what is newer than it. */
export function initALLDevicesData(
  devices: readonly DeviceBean[],
  adjust = (unit: DeviceUnit) => unit,
): readonly DeviceUnit[] {
  const units = devices.flatMap(unitRecords).map(adjust);
  constant.ALL_DEVICES_UNITS = units;
  if (devices.length === 0) return units;

  initDevicesData();
  getOtaData(devices);
  initSyncControl(units);
  if (!constant.IS_CHECK_SUPPORT_STORAGE && !isOrvine()) {
    constant.IS_CHECK_SUPPORT_STORAGE = true;
    appEvents.emit('check_storage', 1);
  }
  return units;
}

/** Sends the lists to the screens again, without a new report. */
export function initDevicesData() {
  allDevices(constant.ALL_DEVICES_UNITS);
  groupsInfo(constant.ALL_DEVICES_UNITS);
}

/** Asks for the lists: the answer to a new device report, or at once those of the demo home. */
export function getAllDevices() {
  if (isDemo()) showDemo();
  else ZiRuzUdi.allDevices();
}

const { SWITCH_TYPE, SENSOR_TYPE, GATE_WAY, LIGHT_TYPE } = constant;

const isOf =
  (...kinds: UnitKind[]) =>
  ({ apperanceType }: DeviceUnit) =>
    kinds.includes(apperanceType);
const isWholePanel = (unit: DeviceUnit) => isOf(SWITCH_TYPE)(unit) && unit.index === unit.unitCount;

/** A device may have relays and sensors of the same numbers. */
const entryOf = ({ controlId, index, apperanceType }: DeviceUnit, entries: ReturnType<typeof devicesByAddress>) =>
  entries.get(controlId)?.find(entry => entry.index === index && entry.apperanceType === apperanceType);

/**
 * Sends the lists of units to the screens that listen, named as in the home. A unit that the home doesn't know yet
 * waits; the loads that belong to a panel are left out.
 */
export function allDevices(units: readonly DeviceUnit[]) {
  const net = currentNet();
  if (!net) return;
  const entries = devicesByAddress(net);
  const send = (list: 'all_devices' | 'devices', isListed: (unit: DeviceUnit) => boolean) => {
    if (appEvents.listenerCount(list) === 0) return;
    const rows = units.filter(isListed).flatMap(unit => {
      const entry = entryOf(unit, entries);
      return entry && !entry.isLoad ? [unitRow(unit, entry.name)] : [];
    });
    if (rows.length > 0) appEvents.emit(list, rows);
  };
  send('all_devices', unit => !isOf(SWITCH_TYPE, SENSOR_TYPE, GATE_WAY)(unit));
  send('devices', unit => !isOf(GATE_WAY)(unit) && !isWholePanel(unit));
  appEvents.emit('gateWays', units.filter(isOf(GATE_WAY)));
}

type GroupState = { groupId: number; onOff: boolean; memberCount: number };

/** Which groups and rooms are on, a group being on when any of its units is, and how many units each has. */
export function groupStates(units: readonly DeviceUnit[]): GroupState[] {
  const states = new Map<number, GroupState & { place: number }>();
  let place = 0;
  for (const { group, onOff } of units) {
    for (const groupId of group) {
      const state = states.get(groupId) ?? { groupId, onOff: false, memberCount: 0, place };
      if (state.memberCount++ === 0) states.set(groupId, state);
      // A group stands where its first unit that is on stands, or its last one.
      if (!state.onOff) state.place = place++;
      state.onOff ||= onOff;
    }
  }
  return [...states.values()].sort((a, b) => a.place - b.place).map(({ place: _, ...state }) => state);
}

/** The same, and tells the screens that follow the groups and rooms. */
export function groupsInfo(units: readonly DeviceUnit[]): GroupState[] {
  const list = groupStates(units);
  const net = currentNet();
  if (net) {
    const groups = byKey(net.groups, entry => Number(entry.groupId));
    const rooms = byKey(net.rooms, entry => Number(entry.roomId));
    const rows = (named: Map<number, { name: string }>) =>
      list.flatMap(({ groupId, onOff }) => {
        const entry = named.get(groupId);
        return entry ? [groupRow(groupId, entry.name, onOff)] : [];
      });
    appEvents.emit('groups_info', rows(groups));
    appEvents.emit('rooms_info', rows(rooms));
  }
  return list;
}

/** Rows by the records that they were made from, which are replaced when anything changes. */
const madeRows = new WeakMap<DeviceUnit, UnitRow>();

function rowAsIn({ name, sort, group }: Pick<DeviceEntry, 'name' | 'sort' | 'group'>, unit: DeviceUnit): UnitRow {
  const made = madeRows.get(unit);
  if (made?.name === name && made.sort === sort && made.group === group) return made;
  const row = { ...unitRow(unit, name), sort, group };
  madeRows.set(unit, row);
  return row;
}

/** The units that the home knows, named as there, without the loads of panels. Nobody may change the rows. */
export function knownUnits(net: NetEntry): UnitRow[] {
  const entries = devicesByAddress(net);
  const rows: UnitRow[] = [];
  for (const unit of constant.ALL_DEVICES_UNITS) {
    const entry = entryOf(unit, entries);
    if (!entry || entry.isLoad || unit.apperanceType === GATE_WAY || isWholePanel(unit)) continue;
    const { name, sort } = entry;
    rows.push(rowAsIn({ name, sort, group: hasStoredGroups(unit) ? entry.group : unit.group }, unit));
  }
  return rows;
}

/**
 * The rows shown in a room, named and sorted as in the home; nothing without a current home. Those that no room claims
 * are still found in the room of all devices of their kind. The rows are shared: nobody may change them.
 */
export function switchRoom(units: readonly DeviceUnit[], roomId: number): UnitRow[] | undefined {
  const net = currentNet();
  if (!net) return undefined;
  const entries = devicesByAddress(net);
  const isWhole = isWholeHome(roomId);
  return units.flatMap(unit => {
    const kind = unit.apperanceType;
    if (kind === GATE_WAY) return [];
    const entry = entryOf(unit, entries);
    if (entry?.isLoad) return [];
    const { name, sort } = entry ?? unit;
    const group = entry && hasStoredGroups(unit) ? entry.group : unit.group;
    const isHere = (isWhole && roomId === groupsIn(kind, 0)[0]) || (entry && group.includes(roomId));
    return isHere ? [rowAsIn({ name, sort, group }, unit)] : [];
  });
}

/** "All devices" of a kind. */
export function wholeHome(kind: UnitKind) {
  if (kind === constant.CURTAIN_TYPE) return constant.LIGHT_GROUP_NUM;
  return kind === SENSOR_TYPE ? constant.CURTAIN_GROUP_NUM : 0;
}

/** Notes the oldest firmware of each kind of device. */
export function getOtaData(devices: readonly DeviceBean[]) {
  const oldest = new Map<number, FirmwareVersion>();
  for (const device of devices) {
    const version = {
      appId: device.appId,
      versionMajor: device.versionMajor & 0xff,
      versionMinor: device.versionMinor & 0xff,
    };
    const known = oldest.get(version.appId);
    if (!known || isOlder(version, known)) oldest.set(version.appId, version);
  }
  constant.OTA_DATA = [...oldest.values()];
}

export const isOlder = (a: FirmwareVersion, b: FirmwareVersion) =>
  a.versionMajor < b.versionMajor || (a.versionMajor === b.versionMajor && a.versionMinor < b.versionMinor);

/** Notes which short cuts of the mesh every device understands. */
export function initSyncControl(units: readonly DeviceUnit[]) {
  const all = (feature: string, list = units) => list.every(({ deviceFunction }) => deviceFunction.includes(feature));
  const { SYNC_CONTROL, ONE_CMD_MULTI_DEVICES } = DeviceFunctionUtil;
  DeviceFunctionUtil.IS_SYNC_CONTROL = all(SYNC_CONTROL);
  DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES = all(ONE_CMD_MULTI_DEVICES);
  DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS = all(ONE_CMD_MULTI_DEVICES, units.filter(isOf(LIGHT_TYPE)));
}

// Devices that the old catalogue lacked can be shown now.
appEvents.addListener('catalogue_change', () => isDemo() || initALLDevicesData(constant.ALL_DEVICES));
