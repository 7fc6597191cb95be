import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentNet, editNet } from '../../core/home/homes';
import type { RoomEntry } from '../../core/home/homeTypes';
import { roomIds } from '../../core/home/rooms';
import { isExitSupportStorageDevice } from '../../mesh/deviceStorage';
import { type GroupName, groupNames, mergeNames, type Network } from '../../mesh/groupNames';
import { updateGroupName } from '../../mesh/groups';
import { ZiRuzUdi } from '../../platform/mesh';
import type { MeshEvents } from '../../platform/mesh/contract';
import { unnamedScenes } from './mergeScenes';
import { withNamesUnderway } from './networkNames';

type StoredGroupNames = MeshEvents['allStoreGroupNames'];

const hasStorage = () => ZiRuzUdi.storageExist(constant.USING_NET) !== '0';

/** Where no device keeps names, an empty list says nothing about the rooms and scenes of the home. */
const isTelling = (names: readonly unknown[]) => names.length > 0 || (isExitSupportStorageDevice() && hasStorage());

/** The stored names of rooms and groups, as the network's name table would list them. */
export const syncGroupsName = ({ groupNames: names }: StoredGroupNames): { groupList: GroupName[] } => ({
  groupList: Object.entries(withNamesUnderway('allStoreGroupNames', names)).map(([id, name]) => ({
    groupId: Number(id),
    name,
  })),
});

/**
 * Gives the home exactly the rooms and groups that the devices remember. Those that it had before keep what the app
 * knows of them: their order, rhythm and fade time, and which groups lie in which room. Rooms that the devices have yet
 * to learn stay; one that they have known was deleted by another phone.
 */
export function syncAllGroupName(report: { groupList: readonly GroupName[] }, network: Network) {
  const names = report.groupList;
  if (!currentNet()) return groupNames(report, network);
  const ids = new Set(names.map(({ groupId }) => groupId));
  const { IS_SYNC_GROUP_NAME: isDue, IS_SYNC_ALL_GROUP_NAME: isNewNetwork } = constant;
  editNet(net => {
    if (isTelling(names)) mergeNames(net, names, undefined, ({ isKnown }) => isNewNetwork || (isDue && !isKnown));
    for (const room of net.rooms) room.isKnown = ids.has(roomIds(Number(room.roomId))[0]) || undefined;
  });
}

/** The home remembers that devices were added: the app may end before they have been told all rooms. */
export function tellRooms(isDue: boolean) {
  constant.IS_SYNC_GROUP_NAME = isDue;
  if ((currentNet()?.areNamesDue ?? false) === isDue) return;
  editNet(net => {
    net.areNamesDue = isDue || undefined;
  });
}

/** Rooms whose names a new network still has to learn. */
let unwritten: RoomEntry[] = [];
appEvents.addListener('join_mesh', () => {
  unwritten = [];
});

/**
 * Has the devices learn the name of one room of the home. They answer with all names that they then know, and with these
 * this is called again, until no room is missing.
 */
export function getGroupsName({ groupNames: names }: StoredGroupNames) {
  const rooms = (currentNet()?.rooms ?? []).filter(({ roomId, name }) => roomId < constant.LIGHT_GROUP_NUM && name);
  if (constant.IS_SYNC_ALL_GROUP_NAME) {
    if (unwritten.length === 0) unwritten = rooms;
    const room = unwritten.shift();
    if (room) updateGroupName(room.roomId, room.name, false);
    constant.IS_SYNC_ALL_GROUP_NAME = unwritten.length > 0;
    return;
  }
  unwritten = [];
  const missing = rooms.find(({ roomId }) => !(roomId in names)) ?? (hasStorage() ? undefined : rooms[0]);
  if (missing) updateGroupName(missing.roomId, missing.name, true);
  else tellRooms(false);
}

/** Gives the home exactly the scenes that the devices remember; "all on" and "all off" are its own. */
export function syncSceneName({ sceneNames }: MeshEvents['allStoreSceneNames']) {
  const known = withNamesUnderway('allStoreSceneNames', sceneNames);
  const names = new Map(Object.entries(known).map(([id, name]) => [Number(id), name || id]));
  if (!currentNet() || !isTelling([...names])) return;
  editNet(net => {
    const own = new Set([constant.SCENE_ALL_ON, constant.SCENE_ALL_OFF, ...unnamedScenes]);
    const kept = net.scene.filter(({ sceneId }) => own.has(Number(sceneId)) || names.has(Number(sceneId)));
    for (const scene of kept) {
      const sceneId = Number(scene.sceneId);
      scene.name = names.get(sceneId) ?? scene.name;
      if (names.delete(sceneId)) unnamedScenes.delete(sceneId);
    }
    const added = [...names].map(([sceneId, name], i) => ({
      sceneId,
      name,
      icon: 0,
      sort: kept.length + i,
      item: [],
    }));
    net.scene = [...kept, ...added];
  });
  appEvents.emit('create', HomeChange.SCENES);
}
