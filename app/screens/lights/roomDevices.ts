import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { NetEntry } from '../../core/home/homeTypes';
import { groupsIn } from '../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { fold, NO_ROOM, noList, type RoomList, renewList, stateOf } from '../common/rooms/roomList';

export type RoomKind = 'light' | 'curtain';

const { LIGHT_TYPE, SWITCH_TYPE, CURTAIN_TYPE } = constant;

const kinds: Record<RoomKind, readonly string[]> = {
  light: [LIGHT_TYPE, SWITCH_TYPE],
  curtain: [CURTAIN_TYPE],
};

/** Every unit has a row of its own; the groups that it belongs to stand behind its name. */
function withGroupNames(units: readonly ControlRow[], { groups }: NetEntry): ControlRow[] {
  return units.map(unit => ({
    ...unit,
    groupName: groups
      .filter(({ groupId }) => unit.group.includes(Number(groupId)))
      .map(({ name }) => ` ${name}`)
      .join(''),
  }));
}

/** Whether a unit is in no room but that of the whole home. */
function isHomeless({ group, apperanceType, pid, cid }: ControlRow, kind: RoomKind) {
  const rooms = group.filter(id => id < constant.GROUP_START_ID);
  if (rooms.length === 0) return apperanceType === kind && !DeviceFunctionByPidCidUtil.isSwitchWithLoad(pid, cid);
  return rooms.length === 1 && rooms[0] === groupsIn(kind, 0)[0];
}

/** A lamp that can't be reached has nothing to set. */
const limitToReach = (row: ControlRow): ControlRow =>
  row.isLine === 0 ? { ...row, isHsl: false, isCtl: false, isLevel: false } : row;

/** Lists the devices of a room, or those without one, from the units and groups of the home. */
export function listDevices(
  net: NetEntry,
  { roomId, kind }: { roomId: number; kind: RoomKind },
  units: readonly ControlRow[],
  groups: readonly ControlRow[],
  before = noList,
): RoomList {
  const isHere = (unit: ControlRow) =>
    kinds[kind].includes(unit.apperanceType) &&
    (roomId === NO_ROOM ? isHomeless(unit, kind) : unit.group.includes(roomId));
  const here = units.filter(isHere).map(limitToReach);
  const rows = roomId === NO_ROOM ? fold(here, groups, true) : withGroupNames(here, net);
  return renewList(before, {
    rows: [...rows].sort(BleUtil.dataSort),
    rooms: [],
    state: stateOf(rows),
    count: rows.length,
  });
}
