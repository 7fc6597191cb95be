/*
 * Checks how names kept by the devices become the home's rooms, groups and scenes, and how the
 * home's rooms are taught to devices in turn. Most tests hand in a list of names by id and compare
 * the home with it: what is listed is renamed or added, what is missing goes, and details that
 * only the app knows survive. The last one runs the whole exchange on the simulated mesh.
 */
import { constant } from '../../core/constant';
import { homeFields } from '../../core/constant/homeFields';
import { appEvents } from '../../core/events';
import { currentHome, currentNet, editNet } from '../../core/home/homes';
import { defaultScenes } from '../../core/home/newHome';
import { MeshUtil } from '../../mesh/MeshUtil';
import { device, enterHome } from '../../mesh/testing';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { getGroupsName, syncAllGroupName, syncGroupsName, syncSceneName, tellRooms } from './storedNames';

const LAMP = 'AA:BB:CC:00:00:01';
const network = {
  netId: '11121314',
  name: 'Home',
  password: '1234',
  meshUid: '',
  accessMode: 'private',
  themeUid: '2',
};
const takeGroups = (groupNames: Record<string, string>) => syncAllGroupName(syncGroupsName({ groupNames }), network);

/**
 * The group and the sort order aren't part of what devices report, so finding them again shows
 * that a known room was kept and not rebuilt.
 */
const room = (roomId: number, name: string, sort: number) => ({ roomId, name, groups: ['160'], sort });
const party = { sceneId: 3, name: 'Party', icon: 7, sort: 2, item: [] };
const enter = () =>
  enterHome({
    rooms: [room(0, 'All devices', 0), room(5, 'Cellar', 3)],
    groups: [{ groupId: 160, name: 'Racks', sort: 0, transitionTime: 800 }],
    scene: [...defaultScenes(), party, { ...party, sceneId: 4 }],
  });

test('rooms and groups are those that the devices remember, with what the app knew of them', () => {
  enter();
  recordCalls();
  // Each room comes in three, at its id, 32 and 64 above: 5 brings 37 and 69. Room 0 keeps the
  // app's name instead of 'Alle', and the empty name of 7 becomes 'Group7'. Ids 160 and 161 end up
  // as groups.
  takeGroups({ 0: 'Alle', 5: 'Wine', 7: '', 160: 'Shelves', 161: 'Door' });
  expect(currentNet()?.rooms).toMatchObject([
    room(0, 'All devices', 0),
    { roomId: 32, name: 'All devices', groups: [], sort: 32 },
    { roomId: 64, name: 'All devices', groups: [], sort: 64 },
    room(5, 'Wine', 3),
    { roomId: 37, name: 'Wine', groups: [], sort: 37 },
    { roomId: 69, name: 'Wine', groups: [], sort: 69 },
    { roomId: 7, name: 'Group7', groups: [], sort: 7 },
    { roomId: 39, name: 'Group7', groups: [], sort: 39 },
    { roomId: 71, name: 'Group7', groups: [], sort: 71 },
  ]);
  expect(currentNet()?.groups).toMatchObject([
    { groupId: 160, name: 'Shelves', transitionTime: 800 },
    { groupId: 161, name: 'Door' },
  ]);
});

test('while added devices learn the rooms, one that another phone has deleted goes, and one that is new stays', () => {
  enter();
  recordCalls();
  takeGroups({ 0: 'Alle', 5: 'Cellar' });
  // Room 5 was in an earlier report, so its absence now means that it was deleted. Room 6 has yet
  // to be reported, and dropping it would lose a room that the devices are still to learn.
  editNet(net => net.rooms.push(room(6, 'Attic', 4)));
  tellRooms(true);
  takeGroups({ 0: 'Alle' });
  expect(currentNet()?.rooms.map(({ roomId }) => roomId)).toEqual([0, 32, 64, 6]);

  // Their last device has gone, and with it all that was known.
  takeGroups({});
  takeGroups({ 0: 'Alle' });
  expect(currentNet()?.rooms.map(({ roomId }) => roomId)).toEqual([0, 32, 64, 6]);
  // Ends the teaching, as its state is shared and would leak into the tests that follow.
  tellRooms(false);
});

test('so are the scenes', () => {
  enter();
  recordCalls();
  const changes: number[] = [];
  const subscription = appEvents.addListener('create', change => changes.push(change));
  // The default scenes stay without being listed. Scene 3 takes the new name but keeps its icon
  // and sort, 4 goes, and 9 is added empty.
  syncSceneName({ sceneNames: { 3: 'Dinner', 9: 'Dawn' } });
  subscription.remove();
  expect(currentNet()?.scene).toEqual([
    ...defaultScenes(),
    { ...party, name: 'Dinner' },
    { sceneId: 9, name: 'Dawn', icon: 0, sort: 3, item: [] },
  ]);
  expect(changes).toEqual([2]);
});

// An empty list alone proves nothing. It deletes only when a device has storage and the network
// says that something was stored before; otherwise the home would be wiped by devices that can't
// remember.
test.each([
  ['no device has storage', false, '1', true],
  ['nothing was ever stored', true, '0', true],
  ['all names were deleted', true, '1', false],
])('empty lists while %s', (_, supportStorage, storageExist, isKept) => {
  enter();
  recordCalls({ storageExist });
  constant.ALL_DEVICES = [device(LAMP, 62, { supportStorage })];
  takeGroups({});
  syncSceneName({ sceneNames: {} });
  // Even when all names were deleted, room 0 with its two companions and the two default scenes
  // remain.
  expect(currentNet()?.rooms.map(({ roomId }) => roomId)).toEqual(isKept ? [0, 5] : [0, 32, 64]);
  expect(currentNet()?.groups).toHaveLength(isKept ? 1 : 0);
  expect(currentNet()?.scene).toHaveLength(isKept ? 4 : 2);
});

test.each([
  ['devices that were added learn the rooms that they lack', false, 'Living room'],
  ['a new network learns all of them', true, 'Salon'],
])('%s', async (_, isNew, firstRoom) => {
  // Closes the circle: every stored name leads to a new question, and every report to
  // getGroupsName, until the flag is cleared.
  meshEvents.addListener('onMeshStorageSetResult', () => ZiRuzUdi.allStoreGroupNames());
  meshEvents.addListener('allStoreGroupNames', report => constant.IS_SYNC_GROUP_NAME && getGroupsName(report));
  meshEvents.addListener('allDevices', devices => {
    constant.ALL_DEVICES = devices;
  });
  mesh.start();
  enterHome({ rooms: [room(0, 'All', 0), room(1, 'Salon', 1), room(33, 'Salon', 1), room(5, 'Cellar', 2)] });
  MeshUtil.joinMesh('11121314', '1234', 'Home');
  await mesh.answers();

  tellRooms(true);
  // Should the app end now, it goes on with that the next time.
  expect(homeFields(currentHome()).IS_SYNC_GROUP_NAME).toBe(true);
  // Decides who wins for room 1, which both sides know: the network's 'Living room' stays unless
  // all names are to be taught. Room 5, which only the home has, is learned either way.
  constant.IS_SYNC_ALL_GROUP_NAME = isNew;
  ZiRuzUdi.allStoreGroupNames();
  // Reports come in after each stored name, so only the last one shows the finished table.
  const names = (await mesh.answers()).flatMap(([name, payload]) => (name === 'allStoreGroupNames' ? [payload] : []));
  expect(names.at(-1)?.groupNames).toMatchObject({
    0: 'All',
    1: firstRoom,
    2: 'Bedroom',
    3: 'Kitchen',
    4: 'Office',
    5: 'Cellar',
  });
  // Both flags have to fall, and the saved one too, or the teaching would start again with the
  // next report or the next start of the app.
  expect([constant.IS_SYNC_GROUP_NAME, constant.IS_SYNC_ALL_GROUP_NAME]).toEqual([false, false]);
  expect(homeFields(currentHome()).IS_SYNC_GROUP_NAME).toBe(false);
});
