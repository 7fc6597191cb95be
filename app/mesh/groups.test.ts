/*
 * Checks which calls the group and name functions make to the mesh module, and what they change in
 * the stored home. `recordCalls` collects the calls, while listeners collect the `delete_group`
 * outcomes and the copies for the customer's server. Every test starts from the same small home
 * with one lamp, and themes or reported devices are changed where a case depends on them.
 */
import { constant } from '../core/constant';
import { appEvents, type ServerCopy } from '../core/events';
import { currentNet, editNet } from '../core/home/homes';
import type { RoomEntry, SceneItem } from '../core/home/homeTypes';
import { recordCalls } from '../platform/mesh/testing';
import { MeshUtil } from './MeshUtil';
import { device, enterHome, entry, unitInfo } from './testing';

const LAMP = 'AA:BB:CC:00:00:01';
/**
 * The mesh module takes the address as bytes in reverse order, so the last pair of `LAMP` comes
 * first.
 */
const lamp = [1, 0, 0, 0xcc, 0xbb, 0xaa];

/**
 * The two version getters answer with different numbers, so a recorded `groupNameSetAll` shows
 * which of them was asked.
 */
const calls = recordCalls({ getCurrentGroupNameVersion: 4, getNextGroupNameVersion: 5 });
const outcomes: number[] = [];
const copies: ServerCopy[] = [];
appEvents.addListener('delete_group', outcome => outcomes.push(outcome));
appEvents.addListener('server_copy', copy => copies.push(copy));

const room = (roomId: number): RoomEntry => ({ roomId, name: `Room ${roomId}`, groups: [] });
const member = (controlId: string | number): SceneItem => ({ controlId, index: 0, name: '', isGroup: true });

beforeEach(() => {
  // Emptied in place, because the recorder and the listeners go on writing to these same arrays.
  for (const list of [calls, outcomes, copies]) list.length = 0;
  constant.THEME_UID = '2';
  constant.IS_PING_TYPE_NORMAL = false;
  constant.ALL_DEVICES = [device(LAMP, 62)];
  // Room 5 has its entries at 5, 37 and 69. The quick list and the scene refer to some of them and
  // to group 170, once as text, so that deleting has references to clear up.
  enterHome({
    rooms: [0, 5, 37, 69].map(room),
    groups: [101, 170].map(groupId => ({ groupId, name: `Group ${groupId}`, sort: 0 })),
    quick: [5, 69, 170].map(controlId => ({ controlId, type: 'group', name: '', index: 0 })),
    scene: [{ sceneId: 0, name: '', icon: 0, sort: 0, item: [member(37), member('170'), member(LAMP)] }],
    devices: [entry(LAMP, { group: [0, 170] })],
  });
});

type Case = [what: string, theme: string, send: () => void, ...expected: unknown[][]];

// A case without expected calls means that nothing may be sent, as for a bad address or an empty
// name. Rooms are stored under the id of their lamps: 40 - 32 and 72 - 64 both give 8, while 101
// and 170 are no rooms and keep their ids. In theme 8 a group name goes into the name table and
// into device storage, but a device name takes the old call alone.
test.each<Case>([
  ['groups of a unit', '2', () => MeshUtil.addDeviceGroups(LAMP, 0, [0, 5]), ['setGroups', lamp, 0, [0, 5]]],
  [
    'groups of a light head',
    '11',
    () => MeshUtil.addDeviceGroups(LAMP, 0, [5]),
    ['setGroups', lamp, 0, [5]],
    ['setGroups', lamp, 1, [5]],
  ],
  ['one group more', '2', () => MeshUtil.addDeviceGroup('5', LAMP, 1), ['addGroups', lamp, 1, 5]],
  ['one group less', '2', () => MeshUtil.deleteDeviceGroup(5, LAMP, 1), ['delGroups', lamp, 1, 5]],
  ['no address', '2', () => MeshUtil.deleteDeviceGroup(5, 'Lamp', 1)],
  ['a room', '2', () => MeshUtil.updateGroupName(5, 'Hall', true), ['setGroupName', -128, 5, 'Hall']],
  ['its curtains', '2', () => MeshUtil.updateGroupName(40, 'Hall', true), ['setGroupName', -128, 8, 'Hall']],
  ['its sensors', '2', () => MeshUtil.updateGroupName(72, 'Hall', true), ['setGroupName', -128, 8, 'Hall']],
  ['a low group', '2', () => MeshUtil.updateGroupName(101, 'Hall', true), ['setGroupName', -128, 101, 'Hall']],
  ['a group', '2', () => MeshUtil.updateGroupName(170, 'Hall', true), ['setGroupName', -128, 170, 'Hall']],
  ['no name', '2', () => MeshUtil.updateGroupName(170, '', true)],
  [
    'a group in the older way',
    '8',
    () => MeshUtil.updateGroupName(170, 'Hall', true),
    ['getNextGroupNameVersion', 170],
    ['groupNameSetAll', 170, 5, 'Hall'],
    ['setGroupName', -128, 170, 'Hall'],
  ],
  ['a device', '2', () => MeshUtil.updateDeviceName(LAMP, 'Desk'), ['storeDeviceName', lamp, LAMP, 'Desk']],
  ['a device in the older way', '8', () => MeshUtil.updateDeviceName(LAMP, 'Desk'), ['deviceNameSet', lamp, 'Desk']],
])('%s', (_, theme, send, ...expected) => {
  // Set here, after `beforeEach` has put theme 2 back, and before `send`, since the functions read
  // the theme when they are called.
  constant.THEME_UID = theme;
  send();
  expect(calls).toEqual(expected);
});

test('without storage in any device, names go into the table of the network', () => {
  constant.ALL_DEVICES = [device(LAMP, 62, { supportStorage: false })];
  constant.IS_PING_TYPE_NORMAL = true;
  // With `isRenamed` false the current version 4 is repeated instead of moving on to 5.
  // `setGroupName` isn't called, as no device has storage.
  MeshUtil.updateGroupName(5, 'Hall', false);
  MeshUtil.updateDeviceName(LAMP, 'Desk');
  expect(calls).toEqual([
    ['getCurrentGroupNameVersion', 5],
    ['groupNameSetAll', 5, 4, 'Hall'],
    ['deviceNameSet', lamp, 'Desk'],
  ]);
});

describe('deleting', () => {
  const ids = () => currentNet()?.rooms.map(({ roomId }) => roomId);

  test('a room that still has a curtain is refused', () => {
    // The unit is in 37, the curtain entry of room 5. All three ids are checked, so deleting 5 is
    // refused with outcome 0 before anything is sent.
    constant.ALL_DEVICES = [device(LAMP, 118, { unitInfoList: [unitInfo({ groupList: [32, 37] })] })];
    MeshUtil.deleteGroup(5);
    expect([calls, outcomes]).toEqual([[], [0]]);
    expect(ids()).toContain(5);
  });

  test('so is one of a remote or a lamp without power, which only the home knows', () => {
    // For a device missing from the report the number of units is unknown, so its stored entry
    // counts as present and holds the room.
    constant.ALL_DEVICES = [];
    editNet(net => net.devices.push(entry('AA:BB:CC:00:00:02', { group: [0, 5] })));
    MeshUtil.deleteGroup(5);
    expect([calls, outcomes]).toEqual([[], [0]]);
  });

  test.each([
    ['a relay that a panel no longer has', { index: 2, apperanceType: 'light' }, 1],
    ['one that it has', { index: 1, apperanceType: 'light' }, 0],
    ['the panel itself', { index: 2, apperanceType: 'switch' }, 0],
  ] as const)('%s in the room, and it goes or stays', (_, unit, outcome) => {
    // The report has two units, with indexes 0 and 1. A stored relay at index 2 is therefore gone
    // and doesn't hold the room, but a switch entry holds it at any index.
    constant.ALL_DEVICES = [device(LAMP, 50, { unitInfoList: [unitInfo(), unitInfo()] })];
    editNet(net => net.devices.push(entry(LAMP, { ...unit, group: [0, 5] })));
    MeshUtil.deleteGroup(5);
    expect(outcomes[0]).toBe(outcome);
  });

  test.each([5, 37, 69])('an empty room goes with all its entries: %i', id => {
    MeshUtil.deleteGroup(id);
    // The devices are told to leave only the id that was passed, as this theme has no name table.
    // The stored name is deleted once, under 5, with the name of the last entry removed, "Room
    // 69".
    expect(calls).toEqual([
      ['delGroupsAll', '11121314', -2147418113, id],
      ['setGroupName', -127, 5, 'Room 69'],
      ['allDevicesGroup'],
    ]);
    // The first 1 comes when the devices have been told, the second when the home has forgotten
    // the room.
    expect(outcomes).toEqual([1, 1]);
    expect(ids()).toEqual([0]);
    expect(currentNet()?.quick.map(({ controlId }) => controlId)).toEqual([170]);
    // Ids are compared as numbers: 37 goes, while the address of the lamp is no number and never
    // matches.
    expect(currentNet()?.scene[0].item?.map(({ controlId }) => controlId)).toEqual(['170', LAMP]);
  });

  test('a group goes even when it is in use', () => {
    constant.ALL_DEVICES = [device(LAMP, 62, { unitInfoList: [unitInfo({ groupList: [170] })] })];
    // Only rooms are checked for units that hold them. The id given as text becomes a number and
    // also clears the scene member stored as "170".
    MeshUtil.deleteGroup('170');
    expect(calls.slice(0, 2)).toEqual([
      ['delGroupsAll', '11121314', -2147418113, 170],
      ['setGroupName', -127, 170, 'Group 170'],
    ]);
    expect(currentNet()?.groups.map(({ groupId }) => groupId)).toEqual([101]);
    expect(currentNet()?.scene[0].item).toHaveLength(2);
    expect(currentNet()?.devices[0].group).toEqual([0]);
  });

  test('a group with a low id takes no room with it', () => {
    // 101 leaves 5 when divided by 32, just as 5, 37 and 69 do, but it isn't a room, so it is
    // deleted as a single id.
    MeshUtil.deleteGroup(101);
    expect(ids()).toEqual([0, 5, 37, 69]);
  });

  test('a device is asked to leave', () => {
    MeshUtil.deleteDevice(LAMP);
    // Only the request is sent, and the address is kept in `DELETE_BTADDR` until the device has
    // agreed.
    expect([calls, constant.DELETE_BTADDR]).toEqual([[['deleteDevice', lamp, 0, 2]], LAMP]);
  });
});

test("the customer's own server is told of each change, in the theme that has one", () => {
  const change = () => {
    MeshUtil.addDeviceGroups(LAMP, 0, [5]);
    MeshUtil.addDeviceGroup(6, LAMP, 0);
    MeshUtil.deleteDeviceGroup(6, LAMP, 0);
    MeshUtil.updateGroupName(170, 'Hall', true);
    MeshUtil.deleteGroup(170);
    MeshUtil.updateGroupName(73, 'Attic', true);
    MeshUtil.deleteGroup(73);
  };
  // The same changes run twice: theme 2 copies nothing, theme 14 copies each one. The second run
  // works although 170 is already gone from the home, since neither naming nor deleting requires a
  // stored entry.
  change();
  expect(copies).toEqual([]);
  constant.THEME_UID = '14';
  change();
  expect(copies).toEqual([
    { change: 'unitGroups', btAddr: LAMP, unit: 0, groups: [5] },
    { change: 'unitJoins', btAddr: LAMP, unit: 0, groupId: 6 },
    { change: 'unitLeaves', btAddr: LAMP, unit: 0, groupId: 6 },
    { change: 'groupName', groupId: 170, name: 'Hall' },
    { change: 'groupGone', groupId: 170 },
    // It knows a room by the id of its lamps alone.
    { change: 'groupName', groupId: 9, name: 'Attic' },
    { change: 'groupGone', groupId: 9 },
  ]);
});
