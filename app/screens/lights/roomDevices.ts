import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { NetEntry } from '../../core/home/homeTypes';
import { isOffline } from '../../core/home/reach';
import { hasOwnRooms } from '../../core/home/rooms';
import {
  fold,
  homelessOn,
  NO_ROOM,
  noList,
  type RoomList,
  renewList,
  roomsOf,
  stateOf,
} from '../common/rooms/roomList';

export type RoomKind = 'light' | 'curtain';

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

/** A lamp that can't be reached has nothing to set. */
const limitToReach = (row: ControlRow): ControlRow =>
  isOffline(row) ? { ...row, isHsl: false, isCtl: false, isLevel: false } : row;

/** Lists the devices of a room, or those without one, from the units and groups of the home. */
export function listDevices(
  net: NetEntry,
  { roomId, kind }: { roomId: number; kind: RoomKind },
  units: readonly ControlRow[],
  groups: readonly ControlRow[],
  before = noList,
): RoomList {
  const isOfKind = ({ apperanceType }: ControlRow) =>
    kind === 'light'
      ? apperanceType !== constant.SENSOR_TYPE || !hasOwnRooms(apperanceType)
      : apperanceType === constant.CURTAIN_TYPE;
  const isInRoom = (unit: ControlRow) => isOfKind(unit) && unit.group.includes(roomId);
  const isHere = roomId === NO_ROOM ? homelessOn(kind, roomsOf(net, kind)) : isInRoom;
  const here = units.filter(isHere).map(limitToReach);
  const rows = roomId === NO_ROOM ? fold(here, groups, true) : withGroupNames(here, net);
  return renewList(before, {
    rows: [...rows].sort(BleUtil.dataSort),
    rooms: [],
    state: stateOf(rows),
    count: rows.length,
  });
}
