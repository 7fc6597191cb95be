import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { NetEntry } from '../../core/home/homeTypes';
import { groupsIn, isRoom, roomIds } from '../../core/home/rooms';
import { unitKey } from '../../core/home/unitKey';
import { unitRows, WHOLE_HOME } from '../../screens/common/rooms/roomList';
import type { Membership } from '../../screens/common/writes/membership';
import { roomAmong } from '../../screens/common/writes/storedUnit';

// Here a room is one group for every kind of device, and is named by the id of its lamps. In a home that was set up
// with the ordinary app its curtains and sensors are in groups of their own: they belong to it all the same.

type Placed = Pick<ControlRow, 'group'>;

export const isInRoom = ({ group }: Placed, roomId: number) => roomIds(roomId).some(id => group.includes(id));

/** The id under which the room holds this unit, for screens that tell the kinds apart. */
export const ownRoomId = ({ group }: Placed, roomId: number) =>
  roomIds(roomId).find(id => group.includes(id)) ?? roomId;

/** Its groups, with each room by the id of its lamps. */
export const plainGroups = ({ group }: Placed) => [...new Set(group.map(id => (isRoom(id) ? roomIds(id)[0] : id)))];

/** A lamp and a sensor of one panel may have the same index. */
export const tileKey = (row: ControlRow) => `${unitKey(row)}/${row.apperanceType}`;

/** The units of a room, of every kind, reported or not. */
export function roomUnits(net: NetEntry, roomId: number): ControlRow[] {
  const units = new Map<string, ControlRow>();
  for (const unit of roomIds(roomId).flatMap(id => unitRows(net, id))) {
    if (!units.has(tileKey(unit))) units.set(tileKey(unit), unit);
  }
  return [...units.values()];
}

/** Puts a unit into a room and these groups, and into nothing else. Under "All devices" it keeps the room that it has. */
export function placing(unit: Placed, roomId: number, groupIds: readonly number[] = []): Membership {
  const room = roomId === WHOLE_HOME ? (roomAmong(unit.group) ?? WHOLE_HOME) : roomId;
  return { set: [...groupsIn(constant.LIGHT_TYPE, room), ...groupIds] };
}
