import { constant } from '../core/constant';
import { appEvents } from '../core/events';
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

/** How an edition keeps what the names speak of. */
type Style = {
  /** The entries that stand for one room. */
  idsOf(roomId: number): number[];
  isWholeHome(roomId: number): boolean;
  /** A group that the names don't speak of stays. */
  keepsGroups: boolean;
};

const homeStyle: Style = { idsOf: shownRoomIds, isWholeHome, keepsGroups: false };

/** A room is one entry, whatever is in it, and groups that the devices can't name stay. */
const commerceStyle: Style = { idsOf: id => [id], isWholeHome: id => id === 0, keepsGroups: true };

function shownName(entry: GroupName, style = homeStyle) {
  if (isRoom(entry.groupId) && style.isWholeHome(entry.groupId)) return I18n.t('room0');
  return isNamed(entry) ? String(entry.name) : `${I18n.t('group')}${entry.groupId}`;
}

const newRoom = (roomId: number, name: string): RoomEntry => ({ roomId, name, groups: [], sort: roomId });

const withWholeHome = (rooms: RoomEntry[], style: Style): RoomEntry[] => {
  const present = new Set(rooms.map(room => room.roomId));
  return [...rooms, ...wholeHomeRooms(style.idsOf(0).filter(id => !present.has(id)))];
};

/** The rooms that names speak of, each for every kind of device that the theme shows. */
function roomsOf(names: readonly GroupName[], style = homeStyle): RoomEntry[] {
  const seen = new Set(names.map(({ groupId }) => groupId));
  const rooms: RoomEntry[] = [];
  for (const entry of names.filter(({ groupId }) => isRoom(groupId))) {
    const name = shownName(entry, style);
    rooms.push(newRoom(entry.groupId, name));
    for (const id of style.idsOf(entry.groupId)) {
      if (!seen.has(id)) rooms.push(newRoom(id, name));
      seen.add(id);
    }
  }
  return withWholeHome(rooms, style);
}

/** The groups that names speak of; one that was there before keeps its settings, and its name if it has no new one. */
function groupsOf(names: readonly GroupName[], before: readonly GroupEntry[] = []): GroupEntry[] {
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

function mergeGroups(groups: readonly GroupEntry[], names: readonly GroupName[], style: Style) {
  const named = groupsOf(names, groups);
  if (!style.keepsGroups) return named;
  const byId = byKey(named, group => group.groupId);
  const kept = groups.map(group => byId.get(group.groupId) ?? group);
  const present = new Set(groups.map(group => group.groupId));
  const added = named.filter(group => !present.has(group.groupId));
  return [...kept, ...added.map((group, place) => ({ ...group, sort: kept.length + place }))];
}

/**
 * Brings rooms and groups in line with names. A room has one name for its lamps, curtains and sensors, unless the names
 * tell them apart. Of the rooms that they don't speak of, all stay, or those that `stays` says.
 */
export function mergeNames(
  net: NetEntry,
  names: readonly GroupName[],
  style = homeStyle,
  stays = (_: RoomEntry) => true,
) {
  const before = byKey(net.rooms, room => Number(room.roomId));
  const named = names.map(entry => (isNamed(entry) ? entry : { ...entry, name: before.get(entry.groupId)?.name }));
  const rooms = roomsOf(named, style).map(room => ({ ...room, ...before.get(room.roomId), name: room.name }));
  const present = new Set(rooms.map(room => room.roomId));
  const others = net.rooms.filter(room => !present.has(Number(room.roomId)));
  net.rooms = [...rooms, ...others.filter(stays)];
  net.groups = mergeGroups(net.groups, names, style);
}

type Report = { groupList: readonly GroupName[] } | null;

/** Brings the rooms and groups of the current home in line with the names that the mesh reports. */
export function groupNames(report: Report, network: Network, style = homeStyle) {
  const names = report?.groupList ?? [];
  if (currentNet()) {
    editNet(net => mergeNames(net, names, style));
    return;
  }
  const { accessMode, themeUid, meshUid } = network;
  const home = newHome(network, {
    authority: readHomes().length === 0 ? constant.ADMIN : constant.OTHER,
    uuid: '1111',
    accessMode,
    themeUid,
    meshUid,
    rooms: roomsOf(names, style),
    groups: groupsOf(names),
  });
  editHomes(homes => homes.push(home));
}

/** The same for the commerce edition, whose pages are told what was new. */
export const GroupUtil = {
  groupNames(report: Report, network: Network) {
    const { rooms = [], groups = [] } = currentNet() ?? {};
    const known = new Set([...rooms.map(room => room.roomId), ...groups.map(group => group.groupId)]);
    groupNames(report, network, commerceStyle);
    appEvents.emit('group_names', report?.groupList.filter(({ groupId }) => !known.has(groupId)) ?? []);
  },
};
