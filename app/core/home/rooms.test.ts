/*
 * Checks the arithmetic of room, group and scene ids: which ids belong to one room, which id a new
 * entry gets, and where units of a kind are placed. Most cases work on a bare network from
 * `netWith`; the one on deleted ids goes through the store, since the list of deleted ids is kept
 * by `editNet`. The theme's constants are shared and changed in place, so they are put back after
 * each test.
 */
import { constant } from '../constant';
import { SyncStorage } from '../SyncStorage';
import { addGroup } from './groups';
import { editHomes, editNet } from './homes';
import type { GroupEntry, NetEntry, SceneEntry } from './homeTypes';
import { newSceneId } from './ids';
import { newHome } from './newHome';
import { addRoom, completeRooms, defaultRooms, groupsIn, roomIds, roomsOfKind } from './rooms';

const netWith = (entries: Partial<NetEntry>): NetEntry => ({
  ...newHome({ netId: '11', name: 'Villa', password: '1234' }).netData[0],
  ...entries,
});
const rooms = (...ids: number[]) => ids.map(roomId => ({ roomId, name: `Room ${roomId}`, groups: [], sort: roomId }));
const upTo = (count: number) => Array.from({ length: count }, (_, id) => id);
const idsOf = (entries: { roomId: number }[]) => entries.map(room => room.roomId);

afterEach(() => {
  constant.LIGHT_GROUP_NUM = 32;
  constant.IS_CURTAIN_TAB_SHOW = true;
  constant.IS_SENSOR_TAB_SHOW = true;
});

// 69 is at least 64 and loses 64, 37 is at least 32 and loses 32: both come to 5.
test.each([5, 37, 69])('room id %d stands for the room of lamps 5', id => {
  expect(roomIds(id)).toEqual([5, 37, 69]);
});

// The search runs from 1 to 31, as 0 is the whole home; with 0 to 31 taken there is no room left.
test.each([
  [[0, 1, 2, 4], 3],
  [[0, 1, 2, 3, 4, 5], 6],
  [[0], 1],
  [upTo(31), 31],
  [upTo(32), undefined],
])('with rooms %j a new room gets id %s', (taken, id) => {
  expect(addRoom(netWith({ rooms: rooms(...taken) }), 'Study')?.roomId).toBe(id);
});

test('a new room brings the entries of the tabs that the theme shows', () => {
  const net = netWith({ rooms: rooms(0, 1) });
  constant.IS_SENSOR_TAB_SHOW = false;
  addRoom(net, 'Study');
  // Only the lamp entry 2 and the curtain entry 34 are added, 66 being the hidden sensor tab's.
  // Their sort is one above the highest so far.
  expect(net.rooms.slice(2)).toEqual([
    { roomId: 2, name: 'Study', groups: [], sort: 2 },
    { roomId: 34, name: 'Study', groups: [], sort: 2 },
  ]);
});

// Ids that are texts count as numbers, and 100 lies outside the range and blocks nothing. The last
// row takes all from 160 to 255.
test.each<[(number | string)[], number | undefined]>([
  [[], 160],
  [[160, '161', 163], 162],
  [[161, 162], 160],
  [[100, 160], 161],
  [upTo(96).map(id => 160 + id), undefined],
])('with groups %j a new group gets id %s', (taken, id) => {
  const groups = taken.map(groupId => ({ groupId, name: '', sort: 0 })) as GroupEntry[];
  expect(addGroup(netWith({ groups }), 'Spots')?.groupId).toBe(id);
});

// The built-in 256 and 257 don't count against the range of 0 to 255. '9' and '10' must be
// compared as numbers for 11 to come out.
test.each<[(number | string)[], number | undefined]>([
  [[256, 257], 0],
  [[256, 257, 0, '1', 3], 2],
  [['9', '10', 256, 257, 0, 1, 2, 3, 4, 5, 6, 7, 8], 11],
  [upTo(258), undefined],
])('with scenes %j a new scene gets id %s', (taken, id) => {
  const scene = taken.map(sceneId => ({ sceneId, name: '', icon: 0, sort: 0 })) as SceneEntry[];
  expect(newSceneId(netWith({ scene }))).toBe(id);
});

test('an id that was deleted is given anew only when there is no other, the oldest first', () => {
  // 162 to 255, so that together with 160 and 161 no group id is free.
  const last = upTo(94).map(at => 162 + at);
  const groups = [160, 161, ...last].map(groupId => ({ groupId, name: '', sort: 0 }));
  editHomes(homes => {
    homes.push(newHome({ netId: '11', name: 'Villa', password: '1234' }));
    Object.assign(homes[0].netData[0], { groups, rooms: rooms(0, 1, 2) });
  });
  SyncStorage.putValue('using', '11');
  const remove = (...gone: number[]) =>
    editNet(net => {
      net.groups = net.groups.filter(({ groupId }) => !gone.includes(groupId));
      net.rooms = net.rooms.filter(({ roomId }) => !gone.includes(roomId));
    });
  const add = () => editNet(net => addGroup(net, 'Spots'))?.groupId;

  remove(161);
  remove(160, 1);
  // The next start reads it anew.
  SyncStorage.putValue('data', `${SyncStorage.getText('data')} `);
  // The added blank makes the text differ from the kept one, so the deleted ids must come back
  // from the store. They are 161, 1, 160 in that order; room 1 is out of range for groups, and
  // then nothing is left.
  expect([add(), add(), add()]).toEqual([161, 160, undefined]);
  remove(160);
  // Deleting an id again moves it to the end of the list, so 160 is now older than 161.
  remove(161);
  // Room 1 was deleted and 2 is taken, so the new room gets 3 while that is still unused.
  expect([add(), editNet(net => addRoom(net, 'Study'))?.roomId]).toEqual([160, 3]);
});

test('curtains and sensors are among the lamps where the theme has no tab for them', () => {
  const net = netWith({ rooms: rooms(0, 3, 32, 35, 64, 67) });
  // Pairs the groups that a unit in room 3 joins with the rooms listed for its kind; the two must
  // agree, or a unit would be missing from its own room.
  const places = () =>
    (['light', 'curtain', 'sensor'] as const).map(kind => [groupsIn(kind, 3), idsOf(roomsOfKind(net, kind))]);
  const lamps = [
    [0, 3],
    [0, 3],
  ];
  const sensors = [
    [64, 67],
    [64, 67],
  ];
  expect(places()).toEqual([
    lamps,
    [
      [32, 35],
      [32, 35],
    ],
    sensors,
  ]);
  constant.IS_CURTAIN_TAB_SHOW = false;
  expect(places()).toEqual([lamps, lamps, sensors]);
  constant.IS_SENSOR_TAB_SHOW = false;
  expect(places()).toEqual([lamps, lamps, lamps]);
});

test('missing entries of a room are added, doubled ones dropped', () => {
  expect(idsOf(completeRooms(rooms(5)))).toEqual([5, 37, 69]);
  // The first 69 keeps its place and the second is dropped; 5 and 37, missing from that room, go
  // to the end.
  expect(idsOf(completeRooms(rooms(69, 0, 69, 32, 64)))).toEqual([69, 0, 32, 64, 5, 37]);
});

test('curtains and sensors share one entry where the theme keeps them together', () => {
  // Here the curtain id falls on the sensor id, and the doubled one is left out: 0 and 64, then 1
  // and 65.
  expect(idsOf(defaultRooms(['Class'], constant.SELF_THEME_UID))).toEqual([0, 64, 1, 65]);
});
