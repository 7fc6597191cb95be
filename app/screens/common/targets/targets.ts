import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { NetEntry, UnitKind } from '../../../core/home/homeTypes';
import { lineOf } from '../../../core/home/reach';
import { isRoom } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { byKey } from '../../../core/indexed';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { findUnit } from '../../../mesh/units/lookups';
import { groupRow, unitRow } from '../../../mesh/units/rows';
import { knownUnits, wholeHome } from '../../../mesh/units/units';
import { missingRow } from '../rooms/roomList';

const { LIGHT_TYPE, CURTAIN_TYPE, SENSOR_TYPE, SWITCH_TYPE, GATE_WAY } = constant;

/** Names a unit by its address text and index, or a group or room by its id. */
export type TargetRef = { controlId: string | number; index?: number };

export const isUnitRef = ({ controlId }: TargetRef) => typeof controlId === 'string' && controlId.includes(':');

/** Devices and stored records give a group any index, or none. */
export const targetKey = (target: TargetRef) =>
  unitKey({ controlId: target.controlId, index: isUnitRef(target) ? (target.index ?? 0) : 0 });

export const idKey = (controlId: number) => targetKey({ controlId });

/** What the home keeps of these units and groups. */
export function entriesOf({ devices, groups }: NetEntry, targets: readonly TargetRef[]) {
  const keys = new Set(targets.map(targetKey));
  return {
    units: devices.filter(({ btAddr, index }) => keys.has(targetKey({ controlId: btAddr, index }))),
    groups: groups.filter(({ groupId }) => keys.has(idKey(Number(groupId)))),
  };
}

export const refOf = ({ controlId, index }: ControlRow) => ({ controlId, index });

export const isUserGroup = (id: number) => !isRoom(id);

export const isRoomRow = (row: ControlRow) => row.isGroup && !isUserGroup(row.controlId);

/** The kind of the rooms that a row can be in: panels are where lamps are. */
export const roomKindOf = ({ apperanceType }: ControlRow): UnitKind =>
  apperanceType === CURTAIN_TYPE || apperanceType === SENSOR_TYPE ? apperanceType : LIGHT_TYPE;

// Where units come from. The rows are shared: nobody may change them.

/** The units that have reported, panels and sensors too. */
export const reportedUnits = (net: NetEntry): readonly ControlRow[] => knownUnits(net);

export const canBeControlled = ({ apperanceType }: ControlRow) =>
  apperanceType !== SWITCH_TYPE && apperanceType !== SENSOR_TYPE;

/** The lamps and curtains that have reported. */
export const controlUnits = (net: NetEntry) => reportedUnits(net).filter(canBeControlled);

/** The units that only the home knows: they are offline, or asleep. */
export function absentUnits(net: NetEntry): ControlRow[] {
  return net.devices
    .filter(({ btAddr, index, isLoad, apperanceType }) => {
      return !isLoad && apperanceType !== GATE_WAY && !findUnit(btAddr, index);
    })
    .map(entry => missingRow(entry));
}

/** The relays that only feed lamps of their own: no list shows them, but keys drive them. */
export const panelLoads = (net: NetEntry) =>
  net.devices
    .filter(({ isLoad }) => isLoad)
    .map(entry => {
      const unit = findUnit(entry.btAddr, entry.index);
      return unit ? unitRow(unit, entry.name) : missingRow(entry);
    });

/** Every unit of the home that lists show. */
export const storedUnits = (net: NetEntry) => [...reportedUnits(net), ...absentUnits(net)];

/** A group or room as a row: it is where its last member is, and shows the most that any of them does and can do. */
export function rowFor(id: number, name: string, members: readonly ControlRow[]): ControlRow {
  const row = { ...groupRow(id, name, false), memberCount: members.length, isLine: lineOf(members) };
  for (const member of members) {
    row.group = member.group;
    row.apperanceType = member.apperanceType;
    row.onOff ||= member.onOff;
    row.isHsl ||= member.isHsl;
    row.isCtl ||= member.isCtl;
    row.isLevel ||= member.isLevel || member.isCtl || member.isHsl;
    row.level = Math.max(row.level, member.level);
    row.hue = Math.max(row.hue, member.hue);
    row.saturation = Math.max(row.saturation, member.saturation);
    row.temperature = Math.max(row.temperature, member.temperature);
    if (member.apperanceType === CURTAIN_TYPE) takeCurtain(row, member);
  }
  return row;
}

/** Curtains with blades count before those without. */
function takeCurtain(row: ControlRow, { pid, cid }: ControlRow) {
  if (is.isSulmaCurtain(row.pid, row.cid)) return;
  if (is.isSulmaCurtain(pid, cid) || is.isCurtain1(pid, cid)) Object.assign(row, { pid, cid });
}

export function roomRow(roomId: number, name: string, kind: UnitKind, members: readonly ControlRow[]): ControlRow {
  const group = [...new Set([wholeHome(kind), roomId])];
  return { ...rowFor(roomId, name, members), apperanceType: kind, group, isLine: 1, pid: undefined, cid: undefined };
}

export type Folding = {
  /** Which groups stand for their units; all of them unless told. */
  folds?: (groupId: number) => boolean;
  /** A unit counts for each of its groups, not only for the first. */
  inEachGroup?: boolean;
};

/** The groups, each in place of its units, and then the units that are in none. */
export function foldGroups(net: NetEntry, units: readonly ControlRow[], { folds, inEachGroup }: Folding = {}) {
  const groups = net.groups
    .map(({ groupId, name }) => ({ id: Number(groupId), name, members: [] as ControlRow[] }))
    .filter(({ id }) => isUserGroup(id) && (folds?.(id) ?? true));
  const alone = units.filter(unit => {
    if (!unit.group.some(isUserGroup)) return true;
    const own = groups.filter(({ id }) => unit.group.includes(id));
    for (const { members } of inEachGroup ? own : own.slice(0, 1)) members.push(unit);
    return own.length === 0;
  });
  const rows = groups
    .filter(({ members }) => members.length > 0)
    .map(({ id, name, members }) => rowFor(id, name, members));
  return [...rows, ...alone];
}

/** The units that rows stand for, each once. */
export function unitsOf(rows: readonly ControlRow[], units: readonly ControlRow[]): ControlRow[] {
  const ids = new Set(rows.flatMap(row => (row.isGroup ? [row.controlId] : [])));
  const members = ids.size === 0 ? [] : units.filter(({ group }) => group.some(id => ids.has(id)));
  return distinct([...rows.filter(({ isGroup }) => !isGroup), ...members]);
}

export const distinct = (rows: readonly ControlRow[]) => [...byKey(rows, unitKey).values()];
