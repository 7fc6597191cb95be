/*
 * Checks how the names that the mesh reports become the rooms and groups of the stored home.
 * Without a home for the network in use, `groupNames` makes one; otherwise it merges the names
 * into what is there. The last test takes the commerce path through `GroupUtil`, which also emits
 * the new entries as an app event.
 */
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { currentHome, currentNet, editHomes, editNet, readHomes } from '../core/home/homes';
import { newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import { GroupUtil } from './groupNames';
import { MeshUtil } from './MeshUtil';
import { enterHome } from './testing';

const network = {
  netId: '11121314',
  name: 'Villa',
  password: '1234',
  meshUid: 'm1',
  accessMode: 'anonymous',
  themeUid: '3',
};
const unnamed = { groupList: [{ groupId: 0 }, { groupId: 3, name: '' }, { groupId: 200, name: 'null' }] };
const rooms = () => currentNet()?.rooms.map(({ roomId, name }) => [roomId, name]);
const groups = () => currentNet()?.groups;

beforeEach(() => {
  localStorage.clear();
  // The network is in use but no home is stored for it, so a test starts on the path that makes a
  // home unless it enters one first.
  SyncStorage.putValue('using', network.netId);
});

test('a network without a home gets one, with every room in each of its kinds', () => {
  MeshUtil.groupNames(unnamed, network);
  expect(currentHome()).toMatchObject({ uuid: '1111', authority: 'manage', accessMode: 'anonymous', themeUid: '3' });
  expect(currentNet()).toMatchObject({ netId: '11121314', name: 'Villa', password: '1234', meshUid: 'm1' });
  // Each reported room is followed by its other kinds, 32 and 64 higher: 3 brings 35 and 67.
  expect(rooms()).toEqual([
    [0, 'All devices'],
    [32, 'All devices'],
    [64, 'All devices'],
    [3, 'Group3'],
    [35, 'Group3'],
    [67, 'Group3'],
  ]);
  // The sort is 0 although the group comes third in the report, because rooms are filtered out
  // before places are counted.
  expect(groups()).toMatchObject([{ groupId: 200, name: 'Group200', sort: 0 }]);
});

test('it has the rooms of all devices at least, for the tabs that are shown', () => {
  constant.IS_CURTAIN_TAB_SHOW = false;
  // This home belongs to another network, so one is still made for the network in use; as it isn't
  // the first, its authority is "other".
  editHomes(homes => homes.push(newHome({ netId: '15161718', name: 'Office', password: '1234' })));
  MeshUtil.groupNames(null, network);
  // Set back before the expectations, so that a failing one doesn't leave the tab hidden for later
  // tests.
  constant.IS_CURTAIN_TAB_SHOW = true;
  expect(rooms()).toEqual([
    [0, 'All devices'],
    [64, 'All devices'],
  ]);
  expect(groups()).toEqual([]);
  expect(readHomes().map(({ authority }) => authority)).toEqual(['manage', 'other']);
});

test('a home takes over new names and new rooms, and loses groups that the mesh no longer has', () => {
  enterHome();
  editNet(net => {
    net.rooms = [0, 3, 4, 36].map(roomId => ({ roomId, name: `Room ${roomId}`, groups: ['200'] }));
    net.groups = [170, 200].map(groupId => ({ groupId, name: `Old ${groupId}`, sort: 7, transitionTime: 500 }));
  });
  MeshUtil.groupNames(
    {
      groupList: [...unnamed.groupList, { groupId: 4, name: 'Hall' }, { groupId: 5 }, { groupId: 201, name: 'Garden' }],
    },
    network,
  );
  expect(rooms()?.filter(([id]) => Number(id) < 32)).toEqual([
    [0, 'All devices'],
    [3, 'Room 3'],
    [4, 'Hall'],
    [5, 'Group5'],
  ]);
  // Curtains and sensors are in the same rooms.
  expect(rooms()).toContainEqual([35, 'Room 3']);
  // The report names only 4, so its curtains at 36 lose "Room 36" and take the new name too.
  expect(rooms()).toContainEqual([36, 'Hall']);
  // 170 isn't in the report and goes. 200 has no usable name there and keeps its old entry whole,
  // while 201 gets the defaults and its place among the reported groups.
  expect(groups()).toEqual([
    { groupId: 200, name: 'Old 200', sort: 7, transitionTime: 500, rhythmData: [] },
    { groupId: 201, name: 'Garden', sort: 1, transitionTime: 3000, rhythmData: [] },
  ]);
});

test('the commerce edition has one entry a room, keeps its groups, and is told what is new', () => {
  const told: unknown[] = [];
  const subscription = appEvents.addListener('group_names', names => told.push(names));
  GroupUtil.groupNames(
    { groupList: [{ groupId: 32, name: 'Hall' }, { groupId: 170, name: 'Spots' }, { groupId: 171 }] },
    network,
  );
  // This report leaves out room 32 and group 171, and both stay. Group 200 is added behind the two
  // kept groups, hence sort 2.
  GroupUtil.groupNames({ groupList: [{ groupId: 200, name: 'null' }, { groupId: 170 }] }, network);
  subscription.remove();
  expect(rooms()).toEqual([
    [0, 'All devices'],
    [32, 'Hall'],
  ]);
  expect(groups()?.map(({ name, sort }) => [name, sort])).toEqual([
    ['Spots', 0],
    ['Group171', 1],
    ['Group200', 2],
  ]);
  // 170 was known from the first report, so only 200 is told, with its name as reported and not as
  // shown.
  expect(told[1]).toEqual([{ groupId: 200, name: 'null' }]);
});
