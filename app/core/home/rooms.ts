import { constant } from '../constant';
import { I18n } from '../I18n';
import { lightRoomsIn, newHomeTheme, themeOf } from './homeTheme';
import type { HomeEntry, NetEntry, RoomEntry, UnitKind } from './homeTypes';
import { freeId } from './ids';

/** The ids of the room whose lamps have this one, in a home of that theme. */
export const roomIdsIn = (themeUid: string, light: number) => [
  light,
  light + lightRoomsIn(themeUid),
  light + constant.CURTAIN_GROUP_NUM,
];

/**
 * The ids of one room of the current home: its lamps, its curtains and its sensors are groups of their own. Any of the
 * three names the room. Curtains and sensors share an id where the theme makes no difference between them.
 */
export function roomIds(id: number): [light: number, curtain: number, sensor: number] {
  const { LIGHT_GROUP_NUM, CURTAIN_GROUP_NUM } = constant;
  let light = id;
  if (id >= CURTAIN_GROUP_NUM) light = id - CURTAIN_GROUP_NUM;
  else if (id >= LIGHT_GROUP_NUM) light = id - LIGHT_GROUP_NUM;
  return [light, light + LIGHT_GROUP_NUM, light + CURTAIN_GROUP_NUM];
}

/**
 * Curtains and sensors have rooms of their own where the theme has a tab for them, and the lamps have left ids for their
 * rooms. All others are where the lamps are.
 */
export function hasOwnRooms(kind: string) {
  if (kind === constant.SENSOR_TYPE) return constant.IS_SENSOR_TAB_SHOW;
  const isNumbered = constant.LIGHT_GROUP_NUM < constant.CURTAIN_GROUP_NUM;
  return kind === constant.CURTAIN_TYPE && constant.IS_CURTAIN_TAB_SHOW && isNumbered;
}

/**
 * The groups of a unit that is in a room: one of the whole home, and one of the room. The commerce edition puts every
 * kind where the lamps are.
 */
export function groupsIn(kind: UnitKind, roomId: number): number[] {
  const isApart = hasOwnRooms(kind) && !constant.IS_THEME_COMMERCE;
  const place = !isApart ? 0 : kind === constant.CURTAIN_TYPE ? 1 : 2;
  return [...new Set([0, roomId].map(id => roomIds(id)[place]))];
}

/** The same for one of a room's three ids, which tells the kind. */
export const groupsOfRoom = (roomId: number) => [...new Set([roomId - roomIds(roomId)[0], roomId])];

/** The ids of a room whose tabs the theme shows. */
export function shownRoomIds(id: number): number[] {
  const isShown = [constant.IS_LIGHT_TAB_SHOW, constant.IS_CURTAIN_TAB_SHOW, constant.IS_SENSOR_TAB_SHOW];
  return roomIds(id).filter((_, tab) => isShown[tab]);
}

export const isRoom = (groupId: number | string) => Number(groupId) < constant.SENSOR_GROUP_NUM;

/** The room that holds every device, for each kind. */
export const isWholeHome = (roomId: number) => roomIds(roomId)[0] === 0;

/**
 * The rooms in which units of this kind are, the whole home among them. Panels are where lamps are, and in the commerce
 * edition any kind may be.
 */
export function roomsOfKind({ rooms }: NetEntry, kind: UnitKind): RoomEntry[] {
  const isApart = hasOwnRooms(kind);
  return rooms.filter(({ roomId }) => {
    if (roomId < constant.LIGHT_GROUP_NUM) return !isApart || constant.IS_THEME_COMMERCE;
    return isApart && roomId < constant.CURTAIN_GROUP_NUM === (kind === constant.CURTAIN_TYPE);
  });
}

/** The rooms of any stored home without their mirrors: it may count them otherwise than the current one. */
export function lightRoomsOf(home: HomeEntry) {
  const count = lightRoomsIn(themeOf(home));
  return home.netData[0].rooms.filter(({ roomId }) => roomId < count);
}

const entries = (ids: readonly number[], name: string, sort?: number): RoomEntry[] =>
  [...new Set(ids)].map(roomId => ({ roomId, name, groups: [], sort }));

export const wholeHomeRooms = (ids: readonly number[] = roomIds(0)) => entries(ids, I18n.t('room0'), 0);

/** The rooms that a home of that theme begins with. */
export const defaultRooms = (
  names: readonly string[] = [I18n.t('room1'), I18n.t('room2'), I18n.t('room3')],
  themeUid = newHomeTheme(),
): RoomEntry[] => [I18n.t('room0'), ...names].flatMap((name, id) => entries(roomIdsIn(themeUid, id), name, id));

/**
 * Adds a room behind the others and returns its entry for lamps; nothing when there is no room left. A device that still
 * has the id of a room that is gone would be in it.
 */
export function addRoom(net: NetEntry, name: string): RoomEntry | undefined {
  const taken = net.rooms.map(room => room.roomId);
  const held = net.devices.flatMap(({ group }) => group.filter(isRoom).map(id => roomIds(id)[0]));
  const id = freeId(taken, 1, constant.LIGHT_GROUP_NUM - 1, [...(net.gone?.groups ?? []), ...held]);
  if (id === undefined) return undefined;
  const sort = 1 + Math.max(0, ...net.rooms.map(room => room.sort ?? 0));
  const added = entries([id, ...shownRoomIds(id)], name, sort);
  net.rooms.push(...added);
  return added[0];
}

/** Each room once, and with it whichever of its entries is missing. */
export function completeRooms(rooms: readonly RoomEntry[]): RoomEntry[] {
  const byId = new Map<number, RoomEntry>();
  const add = (room: RoomEntry) => {
    if (!byId.has(Number(room.roomId))) byId.set(Number(room.roomId), room);
  };
  rooms.forEach(add);
  for (const room of rooms) entries(roomIds(Number(room.roomId)), room.name, room.sort).forEach(add);
  return [...byId.values()];
}
