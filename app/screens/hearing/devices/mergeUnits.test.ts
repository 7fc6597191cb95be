import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { device, entry, unitInfo } from '../../../mesh/testing';
import { unitRecords } from '../../../mesh/units/unitRecords';
import type { DeviceBean } from '../../../platform/mesh/contract';
import { mergeUnits } from './mergeUnits';

const A = 'AA:00:00:00:00:01';
const B = 'AA:00:00:00:00:02';
const C = 'AA:00:00:00:00:03';
const LAMP = 62;
/** Switches two lamps. */
const PANEL = 16;

const unitsOf = (...devices: DeviceBean[]): DeviceUnit[] => devices.flatMap(unitRecords);
const inGroups = (...groups: number[]) => ({ unitInfoList: [unitInfo({ groupList: groups })] });
const panel = (deviceName?: string) =>
  device(A, PANEL, { deviceName, unitInfoList: [unitInfo({ groupList: [0, 1] }), unitInfo({ groupList: [0, 2] })] });

afterEach(() => {
  Object.assign(constant, { DELETE_BTADDR: '', DELETE_ALL_BTADDR: [], THEME_UID: '2', IS_PING_TYPE_NORMAL: false });
});

test('a new unit is stored as it was reported, panels and sensors behind all others', () => {
  const { devices, added } = mergeUnits([entry(B)], unitsOf(device(C, LAMP, inGroups(0, 5)), panel('Hall')));
  expect(devices.map(({ name, index, group, sort }) => [name, index, group, sort])).toEqual([
    ['Lamp', 0, [], 0],
    [C, 0, [0, 5], 1],
    ['Hall#0', 0, [0, 1], 2],
    ['Hall#1', 1, [0, 2], 3],
    ['Hall', 2, [0], Number.MAX_SAFE_INTEGER],
  ]);
  expect(added).toHaveLength(4);
});

test('a device that is being deleted does not come back', () => {
  constant.DELETE_BTADDR = A;
  constant.DELETE_ALL_BTADDR = [B];
  expect(mergeUnits([], unitsOf(device(A, LAMP), device(B, LAMP))).devices).toEqual([]);
});

describe('a known unit takes the reported groups, and its name', () => {
  const known = [entry(A, { name: 'Mine', group: [0, 1] })];
  const named = { ...inGroups(0, 2), deviceName: 'Theirs' };
  test.each<[string, Partial<DeviceBean>, Partial<typeof constant>, string]>([
    ['stays', named, {}, 'Mine'],
    ['comes from the device where names stand in the network’s table', named, { IS_PING_TYPE_NORMAL: true }, 'Theirs'],
    ['comes from the device in the orvine edition', named, { THEME_UID: '8' }, 'Theirs'],
    ['stays while the device has none', inGroups(0, 2), { THEME_UID: '8' }, 'Mine'],
  ])('%s', (_, reported, state, name) => {
    Object.assign(constant, state);
    constant.ALL_DEVICES = [device(A, LAMP, { ...reported, supportStorage: false })];
    const { devices, added } = mergeUnits(known, unitsOf(...constant.ALL_DEVICES));
    expect([devices, added]).toEqual([[{ ...known[0], name, group: [0, 2] }], []]);
  });
});

test('of a panel the device names only the panel; what it switches keeps its name, and the panel its rooms', () => {
  const known = [
    entry(A, { name: 'Table', pid: PANEL }),
    entry(A, { name: 'Wall', pid: PANEL, index: 1 }),
    entry(A, { name: 'Old', pid: PANEL, index: 2, apperanceType: 'switch', group: [0, 3] }),
  ];
  const { devices } = mergeUnits(known, unitsOf(panel('New')));
  expect(devices.map(({ name, group }) => [name, group])).toEqual([
    ['Table', [0, 1]],
    ['Wall', [0, 2]],
    ['New', [0, 3]],
  ]);
  expect(mergeUnits(known, unitsOf(panel())).devices[2].name).toBe('Old');
});
