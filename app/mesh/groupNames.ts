import { constant } from '../core/constant';
import { currentNet, editHomes, editNet, readHomes } from '../core/home/homes';
import type { GroupEntry, HomeEntry, NetEntry, RoomEntry } from '../core/home/homeTypes';
import { newHome } from '../core/home/newHome';
import { isRoom, isWholeHome, shownRoomIds, wholeHomeRooms } from '../core/home/rooms';
import { I18n } from '../core/I18n';
import { byKey } from '../core/indexed';

/** The name of a group or room as the mesh keeps it; an unnamed one has "", "null" or none. */
export type GroupName = { groupId: number; name?: string };

export type Network = Pick<NetEntry, 'netId' | 'name' | 'password' | 'meshUid'> &
  Pick<HomeEntry, 'accessMode' | 'themeUid'>;

const isNamed = ({ name }: GroupName) => Boolean(name) && name !== 'null';

function shownName(entry: GroupName) {
  if (isRoom(entry.groupId) && isWholeHome(entry.groupId)) return I18n.t('room0');
  return isNamed(entry) ? String(entry.name) : `${I18n.t('group')}${entry.groupId}`;
}

const newRoom = (roomId: number, name: string): RoomEntry => ({ roomId, name, groups: [], sort: roomId });

const withWholeHome = (rooms: RoomEntry[]): RoomEntry[] => {
  const present = new Set(rooms.map(room => room.roomId));
  return [...rooms, ...wholeHomeRooms(shownRoomIds(0).filter(id => !present.has(id)))];
};

/** The rooms that names speak of, each for every kind of device that the theme shows. */
export function roomsOf(names: readonly GroupName[]): RoomEntry[] {
  const seen = new Set(names.map(({ groupId }) => groupId));
  const rooms: RoomEntry[] = [];
  for (const entry of names.filter(({ groupId }) => isRoom(groupId))) {
    const name = shownName(entry);
    rooms.push(newRoom(entry.groupId, name));
    for (const id of shownRoomIds(entry.groupId)) {
      if (!seen.has(id)) rooms.push(newRoom(id, name));
      seen.add(id);
    }
  }
  return withWholeHome(rooms);
}

/** The groups that names speak of; one that was there before keeps its settings, and its name if it has no new one. */
export function groupsOf(names: readonly GroupName[], before: readonly GroupEntry[] = []): GroupEntry[] {
  const known = byKey(before, group => group.groupId);
  return names
    .filter(({ groupId }) => !isRoom(groupId))
    .map((entry, sort) => {
      const old = known.get(entry.groupId);
      return {
        rhythmData: [],
        transitionTime: constant.SAVE_TRANSITION_TIME,
        sort,
        ...old,
        groupId: entry.groupId,
        name: isNamed(entry) || !old ? shownName(entry) : old.name,
      };
    });
}

function merge(net: NetEntry, names: readonly GroupName[]) {
  const byId = byKey(names, ({ groupId }) => groupId);
  const present = new Set(net.rooms.map(room => room.roomId));
  for (const room of net.rooms) {
    const entry = byId.get(room.roomId);
    if (entry && (isNamed(entry) || isWholeHome(room.roomId))) room.name = shownName(entry);
  }
  const added = names.filter(({ groupId }) => isRoom(groupId) && !present.has(groupId));
  net.rooms = withWholeHome([...net.rooms, ...added.map(entry => newRoom(entry.groupId, shownName(entry)))]);
  net.groups = groupsOf(names, net.groups);
}

/** Brings the rooms and groups of the current home in line with the names that the mesh reports. */
export function groupNames(report: { groupList: readonly GroupName[] } | null, network: Network) {
  const names = report?.groupList ?? [];
  if (currentNet()) {
    editNet(net => merge(net, names));
    return;
  }
  const { accessMode, themeUid, meshUid } = network;
  const home = newHome(network, {
    authority: readHomes().length === 0 ? constant.ADMIN : constant.OTHER,
    uuid: '1111',
    accessMode,
    themeUid,
    meshUid,
    rooms: roomsOf(names),
    groups: groupsOf(names),
  });
  editHomes(homes => homes.push(home));
}
