import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry, NetEntry } from '../../../core/home/homeTypes';
import { newHome } from '../../../core/home/newHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { device, enterDemo, enterHome, entry, unitInfo } from '../../../mesh/testing';
import type { UnitInfo } from '../../../platform/mesh/contract';
import { groupRows, listRoom, NO_ROOM, type RoomList, roomsOf, unitRows } from './roomList';

const DIMMER = 62;
const WHITE_LAMP = 78;
const DESK_LAMP = 159;
const PLANT_LIGHT = 65;
const PANEL = 82;
const LOAD_PANEL = 179;
const BATTERY_PANEL = 44;

const address = (number: number) => `AA:00:00:00:00:0${number}`;
const unit = (groupList: number[], percent = 0): Partial<UnitInfo> => ({
  groupList,
  onoff: percent > 0,
  level: percent * 655,
  ctl: { lightness: percent * 655, temperature: 0, deltaUv: 0 },
});

type Lamp = { units: Partial<UnitInfo>[]; productId?: number; name?: string; sort?: number; isMissing?: boolean };

const groups = [160, 161].map(groupId => ({ groupId, name: `Group ${groupId}`, sort: 50 }));
const rooms = [3, 5].map(roomId => ({ roomId, name: `Room ${roomId}`, groups: [], sort: roomId }));

/** A home whose lamps are numbered from 1; the missing ones are only stored. */
function furnish(lamps: Lamp[], net: Partial<NetEntry> = {}) {
  const entries = lamps.flatMap(({ units, productId: pid = DIMMER, name, sort = 0 }, at): DeviceEntry[] =>
    units.map(({ groupList = [] }, index) =>
      entry(address(at + 1), { name: name ?? `Lamp ${at + 1}`, index, group: groupList, pid, sort }),
    ),
  );
  enterHome({ rooms, groups, devices: entries, ...net });
  constant.ALL_DEVICES = lamps.flatMap(({ units, productId = DIMMER, isMissing }, at) =>
    isMissing ? [] : [device(address(at + 1), productId, { unitInfoList: units.map(unitInfo) })],
  );
  constant.ALL_DEVICES_NUM = lamps.length;
  MeshUtil.initALLDevicesData(constant.ALL_DEVICES);
}

function list(roomId: number, before?: RoomList) {
  const net = currentNet() as NetEntry;
  return listRoom(roomId, unitRows(net, roomId), groupRows(net), roomsOf(net), before);
}
const names = (roomId: number) => list(roomId).rows.map(({ name }) => name);

beforeEach(() => {
  Object.assign(constant, { THEME_UID: '2', JOIN_MESH: 1, MESH_DEMO: 0, PING_STATUS: constant.PING_FINISH });
  constant.IS_CHECK_SUPPORT_STORAGE = true;
});

test('rooms of lamps have tabs in their order, and the whole home comes last', () => {
  const room = (roomId: number, sort?: number) => ({ roomId, name: `Room ${roomId}`, groups: [], sort });
  const tabs = (ids: [id: number, sort?: number][]) =>
    roomsOf({ ...newHome({ netId: '1', name: '', password: '' }).netData[0], rooms: ids.map(id => room(...id)) }).map(
      ({ roomId }) => roomId,
    );
  expect(
    tabs([
      [0, 0],
      [5, 2],
      [3, 1],
      [37, 0],
      [69, 0],
    ]),
  ).toEqual([3, 5, 0]);
  expect(tabs([[0], [32], [64]])).toEqual([0]);
});

test('a group stands for its members', () => {
  furnish([{ units: [unit([0, 3, 160], 40)] }, { units: [unit([0, 3, 160])] }, { units: [unit([0, 5, 160])] }]);
  const { rows, count, state } = list(3);
  expect(rows).toMatchObject([
    { name: 'Group 160', onOff: true, level: 40, memberCount: 3, isLevel: true, isCtl: false },
  ]);
  expect(count).toBe(1);
  expect(state).toEqual({ onOff: true, level: 40, isHsl: false, isCtl: false, isLevel: true, isLine: 1 });

  furnish([{ units: [unit([0, 3, 160, 161], 40)] }, { units: [unit([0, 3])] }]);
  expect(names(3)).toEqual(['Lamp 2', 'Group 160', 'Group 161']);
});

test('a group shines in the white of its brightest lamp', () => {
  const white = (percent: number, temperature: number) => ({
    units: [
      { ...unit([0, 3, 160], percent), functionId: 4, ctl: { lightness: percent * 655, temperature, deltaUv: 0 } },
    ],
    productId: WHITE_LAMP,
  });
  furnish([white(40, 20_000), white(80, 65_535), white(60, 0)]);
  expect(list(3).rows).toMatchObject([{ name: 'Group 160', isCtl: true, level: 80, temperature: 65_535 }]);
});

describe('a lamp that the mesh has not reported', () => {
  const missing = (lamp: Partial<DeviceEntry> = {}) => {
    furnish([{ units: [unit([0, 3], 40)] }], {});
    const stored = entry(address(2), { name: 'Attic', group: [0, 3], ...lamp });
    enterHome({ rooms, groups, devices: [...(currentNet()?.devices ?? []), stored] });
    constant.ALL_DEVICES_NUM = 2;
    return list(3).rows.find(({ name }) => name === 'Attic');
  };

  test('is listed as out of reach, with what its product can do', () => {
    expect(missing()).toMatchObject({ isLine: 0, onOff: false, level: 0, isLevel: true, isCtl: false });
  });
  test('keeps its row when its group has a member that can be reached', () => {
    furnish([{ units: [unit([0, 3, 160])] }, { units: [unit([0, 3, 160])], isMissing: true }]);
    expect(names(3)).toEqual(['Lamp 2', 'Group 160']);
  });
  test('may still report while the devices are being asked', () => {
    constant.PING_STATUS = 0;
    expect(missing()).toMatchObject({ isLine: 1 });
    constant.JOIN_MESH = 0;
    expect(missing()).toMatchObject({ isLine: 0 });
  });
  test('only sleeps when it has a battery', () => {
    expect(missing({ pid: BATTERY_PANEL, apperanceType: 'switch' })).toMatchObject({ isLine: 1 });
  });
  test.each<Partial<DeviceEntry>>([{ isLoad: true }, { apperanceType: 'gateway' }, { group: [0] }])(
    'is not listed as %j',
    lamp => expect(missing(lamp)).toBeUndefined(),
  );
  test('is not one that has moved to another room', () => {
    furnish([{ units: [unit([0, 5], 40)] }]);
    enterHome({ rooms, devices: [entry(address(1), { group: [0, 3] })] });
    expect(names(3)).toEqual([]);
  });
});

test('the units of a desk lamp or a plant light are one row', () => {
  const units = [unit([0, 3], 30), unit([0, 3]), unit([0, 3], 70)];
  furnish([{ units, productId: DESK_LAMP, name: 'Desk(RGB)' }]);
  expect(list(3)).toMatchObject({
    rows: [{ name: 'Desk', index: constant.UNIT_MASK_ALL, onOff: true, level: 70 }],
    count: 3,
  });
  furnish([{ units, productId: PLANT_LIGHT, name: 'Fern (left)' }, { units }]);
  expect(names(3)).toEqual(['Fern (left)', 'Lamp 2', 'Lamp 2', 'Lamp 2']);
});

test('rows are sorted as in the home, in one theme by name with battery panels last', () => {
  const lamps = ['b', 'A', 'a'].map((name, at) => ({ name, sort: 3 - at, units: [unit([0, 3])] }));
  furnish(lamps);
  expect(names(3)).toEqual(['a', 'A', 'b']);

  constant.THEME_UID = constant.ORVINE_THEME_UID;
  furnish([{ name: '0', units: [unit([0, 3])], productId: BATTERY_PANEL, isMissing: true }, ...lamps]);
  expect(names(3)).toEqual(['A', 'a', 'b', '0']);
});

test('the whole home lists the rooms that have devices, and first the devices that are in none', () => {
  furnish([{ units: [unit([0])] }, { units: [unit([0, 3])] }]);
  expect(list(0)).toMatchObject({ rows: [], rooms: [{ roomId: NO_ROOM }, { roomId: 3, name: 'Room 3' }] });

  furnish([{ units: [unit([0, 5, 160])], isMissing: true }]);
  expect(list(0).rooms).toEqual([{ roomId: 5, name: 'Room 5', onOff: false }]);

  furnish([{ units: [unit([0])], productId: PANEL }]);
  expect(list(0).rooms).toMatchObject([{ roomId: NO_ROOM }]);
  // The room has been deleted without it.
  furnish([{ units: [unit([0, 7])], isMissing: true }]);
  expect(list(0).rooms).toMatchObject([{ roomId: NO_ROOM }]);
  // A panel's own load is no lamp.
  const panel = entry(address(1), { index: 1, apperanceType: 'switch', group: [0, 5], pid: LOAD_PANEL });
  const roomOf = (relay: string) => {
    const devices = [entry(address(1), { name: relay, group: [], pid: LOAD_PANEL }), panel];
    furnish([{ units: [unit([])], productId: LOAD_PANEL }], { devices });
    return list(0).rooms.map(({ roomId }) => roomId);
  };
  expect(roomOf('Fan')).toEqual([5]);
  // Nobody has set it up yet.
  expect(roomOf(`${address(1)}#0`)).toEqual([NO_ROOM, 5]);
});

test('in the demo home a unit is in its first group only, and white light counts as colour', () => {
  const lamp = entry(address(1), { group: [0, 3, 160, 161], onOff: true, isCtl: true });
  enterDemo({ groups, devices: [lamp] });
  expect(list(3).rows).toMatchObject([{ controlId: 160, onOff: true, isHsl: true, isCtl: true, isLine: 1 }]);
});

test('what has not changed stays the same record', () => {
  furnish([{ units: [unit([0, 3], 40)] }, { units: [unit([0, 3], 20)] }]);
  const before = list(3);
  expect(list(3, before)).toBe(before);

  const [first, second] = constant.ALL_DEVICES_UNITS;
  constant.ALL_DEVICES_UNITS = [first, { ...second, level: 30 }];
  const after = list(3, before);
  expect(after.rows[0]).toBe(before.rows[0]);
  expect(after.rows[1]).toMatchObject({ level: 30 });
  expect(after.state).toBe(before.state);
});
