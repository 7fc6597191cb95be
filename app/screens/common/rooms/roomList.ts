import { isColoured } from '../../../components/colour/lampColour';
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { isDemo, isOrvine } from '../../../core/constant/modes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { ControlState, DeviceEntry, NetEntry } from '../../../core/home/homeTypes';
import { isJoined, lineOf } from '../../../core/home/reach';
import { groupsIn, hasOwnRooms, isRoom, isWholeHome, roomsOfKind } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { byKey } from '../../../core/indexed';
import { isSameRecord, keepSame } from '../../../core/keepSame';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isReportComplete } from '../../../mesh/units/lookups';
import { groupRow } from '../../../mesh/units/rows';
import { isUnnamedRelay } from '../../../mesh/units/unitRecords';
import { groupStates } from '../../../mesh/units/units';

const { LIGHT_TYPE, SENSOR_TYPE, SWITCH_TYPE, GATE_WAY, UNIT_MASK_ALL } = constant;
const is = DeviceFunctionByPidCidUtil;

/** As its tab names it. */
export type Room = { roomId: number; name: string };

/** The kinds of device that have a tab, and rooms of their own. */
export type TabKind = 'light' | 'curtain' | 'sensor';

/** Among the rooms of lamps. */
export const WHOLE_HOME = 0;
/** In place of a room: the devices that are in none. */
export const NO_ROOM = -1;

/** What the lights of a room do together, and the most that one of them can do. */
export type RoomState = Pick<ControlState, 'onOff' | 'level' | 'isHsl' | 'isCtl' | 'isLevel'> & { isLine: number };

type RoomRow = Room & { onOff: boolean };

export type RoomList = {
  rows: readonly ControlRow[];
  /** Listed in place of rows where the room is the whole home. */
  rooms: readonly RoomRow[];
  state: RoomState;
  /** Units and groups; some lamps have several units but one row. */
  count: number;
};

/** The rooms of a kind of device in their order, and behind them the whole home. */
export function roomsOf(net: NetEntry, kind: TabKind = 'light'): Room[] {
  const [wholeHome] = groupsIn(kind, 0);
  const rooms = roomsOfKind(net, kind)
    .map(({ roomId, name, sort }) => ({ roomId: Number(roomId), name, sort }))
    .filter(({ roomId }) => roomId !== wholeHome && isRoom(roomId))
    .sort(BleUtil.dataSort)
    .map(({ roomId, name }) => ({ roomId, name }));
  return [...rooms, { roomId: wholeHome, name: I18n.t('room0') }];
}

/** The network's groups that have members. What they can do follows from the members in the room. */
export function groupRows(net: NetEntry): ControlRow[] {
  const entries = byKey(net.groups, ({ groupId }) => Number(groupId));
  return groupStates(constant.ALL_DEVICES_UNITS).flatMap(({ groupId, onOff, memberCount }) => {
    const entry = entries.get(groupId);
    if (!entry) return [];
    const { name, sort, transitionTime = 3 } = entry;
    return [{ ...groupRow(groupId, name, onOff), sort, transitionTime, memberCount, isLine: 1 }];
  });
}

/** The units of a room: those that the mesh has reported, then those that only the home knows. */
export function unitRows(net: NetEntry, roomId: number): ControlRow[] {
  const reported = MeshUtil.switchRoom(constant.ALL_DEVICES_UNITS, roomId) ?? [];
  const isLoading = isJoined() && !isReportComplete();
  const isWhole = isWholeHome(roomId);
  const isHere = ({ group, apperanceType }: DeviceEntry) =>
    group.includes(roomId) || (isWhole && groupsIn(apperanceType, 0)[0] === roomId);
  const missing = net.devices.filter(
    entry =>
      !entry.isLoad &&
      entry.apperanceType !== GATE_WAY &&
      isHere(entry) &&
      !MeshUtil.findUnit(entry.btAddr, entry.index),
  );
  return [...reported, ...missing.map(entry => missingRow(entry, isLoading))];
}

/** Battery devices sleep, and others may still report: they count as reachable. */
export function missingRow(entry: DeviceEntry, isLoading = false): ControlRow {
  const { btAddr, name, index, group, sort, apperanceType, appId, pid, cid, unitCount } = entry;
  const isLight = apperanceType === LIGHT_TYPE;
  const isPanel = index === unitCount && hasOwnRecord({ appId, pid, cid });
  return {
    ...groupRow(0, name, false),
    isGroup: false,
    controlId: btAddr,
    index,
    group,
    sort,
    apperanceType,
    appId,
    pid,
    cid,
    unitCount: isPanel ? unitCount : -1,
    isHsl: isLight && is.isHsl(pid, cid),
    isCtl: isLight && is.isTemp(pid, cid),
    isLevel: isLight && is.isLevel(pid, cid),
    isLine: isLoading || is.isPower(pid, cid) ? 1 : 0,
  };
}

type Product = Pick<ControlRow, 'appId' | 'pid' | 'cid'>;

/** A panel that drives loads has a record for itself behind theirs. */
export const hasOwnRecord = ({ appId, pid, cid }: Product) =>
  appId === constant.APP_ID_UMBRIX_BUTTON_SETTING || is.isSwitchWithLoad(pid, cid);

/**
 * Puts units into the groups that they belong to, or only into the first of them: in the list a group stands for its
 * members. One that the mesh hasn't reported keeps its row, by which it is deleted or replaced.
 */
export function fold(
  units: readonly ControlRow[],
  groups: readonly ControlRow[],
  isFirstOnly = isDemo(),
): ControlRow[] {
  const folded = byKey(
    groups.map(group => ({ ...group })),
    group => Number(group.controlId),
  );
  const groupsOf = ({ group }: ControlRow) => {
    if (!isFirstOnly) return group.map(id => folded.get(id)).filter(own => own !== undefined);
    return [...folded.values()].filter(({ controlId }) => group.includes(Number(controlId))).slice(0, 1);
  };
  const alone = units.filter(unit => {
    const own = groupsOf(unit);
    if (own.length === 0 || !MeshUtil.findUnit(unit.controlId, unit.index)) return true;
    for (const group of own) {
      group.group = unit.group;
      group.apperanceType = unit.apperanceType;
      // It shines in the colour of its brightest lamp.
      if (unit.level > group.level) {
        const { hue, saturation, functionId } = isColoured(unit)
          ? unit
          : { hue: 0, saturation: 0, functionId: undefined };
        Object.assign(group, { hue, saturation, functionId, temperature: unit.temperature });
      }
      group.level = Math.max(group.level, unit.level);
      group.isHsl ||= unit.isHsl || (isDemo() && unit.isCtl);
      group.isCtl ||= unit.isCtl;
      group.isLevel ||= unit.isLevel;
    }
    return false;
  });
  return [...alone, ...[...folded.values()].filter(({ group }) => group.length > 0)];
}

export function stateOf(rows: readonly ControlRow[]): RoomState {
  const lights = rows.filter(({ apperanceType }) => apperanceType !== SWITCH_TYPE);
  // What runs on a battery counts as within reach, but there is nothing to switch on it.
  const controls = lights.filter(({ apperanceType }) => apperanceType !== SENSOR_TYPE);
  return {
    onOff: lights.some(({ onOff }) => onOff),
    level: lights.reduce((highest, { level }) => Math.max(highest, level), 0),
    isHsl: lights.some(({ isHsl }) => isHsl),
    isCtl: lights.some(({ isCtl }) => isCtl),
    isLevel: lights.some(({ isLevel }) => isLevel),
    isLine: controls.length > 0 ? lineOf(controls) : 1,
  };
}

/** In one theme the user doesn't choose the order. */
export const isSortedByName = isOrvine;

/** By name, and battery panels last. */
function sortByName(rows: readonly ControlRow[]): ControlRow[] {
  const byName = [...rows].sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)));
  const isLast = ({ pid, cid }: ControlRow) => is.isPowerSwitch(pid, cid);
  return [...byName.filter(row => !isLast(row)), ...byName.filter(isLast)];
}

/** Desk lamps and plant lights are one lamp to people: the first of their units stands for all. */
function joinUnits(rows: readonly ControlRow[]): ControlRow[] {
  const places = new Map<ControlRow['controlId'], number>();
  const joined: ControlRow[] = [];
  for (const row of rows) {
    const { controlId, pid, cid } = row;
    const isDeskLamp = is.isUmbrixVovirod159(pid, cid);
    const place = places.get(controlId);
    if (place === undefined || !(isDeskLamp || is.isVarpPlant(pid, cid))) {
      places.set(controlId, joined.length);
      joined.push(row);
      continue;
    }
    const first = joined[place];
    joined[place] = {
      ...first,
      name: isDeskLamp ? first.name.split('(')[0] : first.name,
      index: UNIT_MASK_ALL,
      onOff: first.onOff || row.onOff,
      level: Math.max(first.level, row.level),
    };
  }
  return joined;
}

/** Tells the devices of a tab that are in none of its rooms: also those whose room was deleted without them. */
export function homelessOn(kind: TabKind, rooms: readonly Room[]) {
  const known = new Set(rooms.map(({ roomId }) => roomId).filter(roomId => !isWholeHome(roomId)));
  // The panel's own load is in no group, and has a name. A new relay has neither.
  const isOwnLoad = (unit: ControlRow) =>
    unit.apperanceType === LIGHT_TYPE &&
    unit.group.length === 0 &&
    is.isSwitchWithLoad(unit.pid, unit.cid) &&
    !isUnnamedRelay(unit);
  const isOfKind = ({ apperanceType }: ControlRow) =>
    kind === 'light' ? !hasOwnRooms(apperanceType) : apperanceType === kind;
  return (unit: ControlRow) => isOfKind(unit) && !unit.group.some(id => known.has(id)) && !isOwnLoad(unit);
}

/** The rooms that have devices, and before them the devices without a room if there are any. */
export function filledRooms(kind: TabKind, units: readonly ControlRow[], rooms: readonly Room[]): RoomRow[] {
  const isHomeless = homelessOn(kind, rooms);
  const isOn = new Map<number, boolean>();
  for (const unit of units) {
    for (const id of isHomeless(unit) ? [NO_ROOM] : unit.group) isOn.set(id, unit.onOff || isOn.get(id) === true);
  }
  return [{ roomId: NO_ROOM, name: I18n.t('devices_no_rooms') }, ...rooms].flatMap(({ roomId, name }) => {
    const onOff = isOn.get(roomId);
    return isWholeHome(roomId) || onOff === undefined ? [] : [{ roomId, name, onOff }];
  });
}

export const noList: RoomList = { rows: [], rooms: [], state: stateOf([]), count: 0 };

/** The list as it is now, with the same records as before wherever nothing has changed. */
export function renewList(before: RoomList, { rows, rooms, state, count }: RoomList): RoomList {
  const now = {
    rows: keepSame(before.rows, rows, unitKey),
    rooms: keepSame(before.rooms, rooms, room => String(room.roomId)),
    state: isSameRecord(before.state, state) ? before.state : state,
    count,
  };
  return isSameRecord(before, now) ? before : now;
}

/** Lists a room from its units and the network's groups. */
export function listRoom(
  roomId: number,
  units: readonly ControlRow[],
  groups: readonly ControlRow[],
  rooms: readonly Room[],
  before = noList,
): RoomList {
  const isWholeHome = roomId === WHOLE_HOME;
  const listed = isWholeHome ? units : fold(units, groups).sort(BleUtil.dataSort);
  const ordered = isSortedByName() ? sortByName(listed) : listed;
  return renewList(before, {
    rows: isWholeHome ? [] : joinUnits(ordered),
    rooms: isWholeHome ? filledRooms('light', units, rooms) : [],
    state: stateOf(listed),
    count: listed.length,
  });
}
