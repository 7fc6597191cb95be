/*
 * Feeds made-up device reports to MeshUtil and checks what becomes of them: the unit records, the
 * lists sent to the screens as events, and the lookups by address. A report goes through `build`,
 * which stores it and has the records made from it; the home's own entries are then edited in
 * where names, rooms or loads matter. Listeners put on once note the events in `emitted`. Home,
 * report and product catalogue are global: the first is made anew before each test, while a test
 * that replaces the catalogue has to put it back.
 */
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow, DeviceUnit } from '../../core/home/deviceTypes';
import { currentNet, editNet } from '../../core/home/homes';
import type { NetEntry } from '../../core/home/homeTypes';
import { getApperance, ProductConstant } from '../../core/products/catalogue';
import { APPERANCE } from '../../core/products/products';
import { recordCalls } from '../../platform/mesh/testing';
import { DeviceFunctionUtil } from '../DeviceFunctionUtil';
import { MeshUtil } from '../MeshUtil';
import { device, enterHome, entriesOf, entry, unitInfo } from '../testing';
import { knownUnits } from './units';

const A = 'AA:00:00:00:00:01';
const B = 'AA:00:00:00:00:02';
const C = 'AA:00:00:00:00:03';

const lists = ['all_devices', 'devices', 'gateWays', 'groups_info', 'rooms_info'] as const;
let emitted: [list: string, names: string[]][];
// Registered once for all tests. The listeners read the variable `emitted` when an event comes, so
// a test can start over by assigning a new array.
for (const name of lists) {
  appEvents.addListener(name, (rows: (ControlRow | DeviceUnit)[]) => {
    emitted.push([name, rows.map(row => row.name)]);
  });
}

beforeEach(() => {
  emitted = [];
  enterHome();
  // Counts as already looked into, so building a report doesn't ask for the storage check unless a
  // test sets this to false.
  constant.IS_CHECK_SUPPORT_STORAGE = true;
});

/**
 * The lookups read the report from `constant`, so it has to be stored there as well as handed
 * over. Without arguments this is an empty report.
 */
const build = (...devices: ReturnType<typeof device>[]) => {
  constant.ALL_DEVICES = devices;
  return MeshUtil.initALLDevicesData(devices);
};

describe('records of a device', () => {
  // Lightness is a percentage times 655: 32750 is 50 % and the 64845 of `red` is 99 %. The two
  // differ so that the level shows which of them was read.
  const white = { temperature: 20000, lightness: 32750, deltaUv: 7 };
  const red = { hue: 100, saturation: 65535, lightness: 64845 };

  // Each unit is laid over the defaults of unitInfo: on, and dark. A level of 300 is less than
  // half a percent but must show as 1, not as off. A lamp that is on at level 0 shows what it
  // returns to: 1310 gives 2. A gateway doesn't, because its level is read from the present one
  // both times. For the colour lamp, functionId 4 takes the lightness from the white values and 5
  // from the colour.
  test.each<[what: string, productId: number, unit: object, record: Partial<DeviceUnit>]>([
    ['a dimmer', 62, { level: 32750 }, { level: 50, bright: 0, isLevel: true, isCtl: false, isSensor: true }],
    ['at full light', 62, { level: 65535 }, { level: 100 }],
    ['barely on', 62, { level: 300 }, { level: 1 }],
    ['off', 62, { level: 65535, onoff: false }, { level: 0, onOff: false }],
    ['on without light', 62, { restoreLevel: 1310 }, { level: 2 }],
    ['a white lamp', 63, { ctl: white }, { level: 50, bright: 32750, temperature: 20000, deltaUv: 7 }],
    ['returning to white', 63, { restoreCtl: white }, { level: 50, temperature: 20000, deltaUv: 7 }],
    ['a lamp in colour', 94, { functionId: 5, hsl: red, ctl: white }, { level: 99, hue: 100, temperature: 20000 }],
    ['the same in white', 94, { functionId: 4, hsl: red, ctl: white }, { level: 50, bright: 32750, hue: 100 }],
    ['returning to colour', 94, { functionId: 5, restoreHsl: red }, { level: 99, hue: 100, saturation: 65535 }],
    ['a gateway', 158, { level: 32750 }, { level: 50, apperanceType: 'gateway' }],
    ['a gateway without back-light', 158, { restoreLevel: 32750 }, { level: 0 }],
    ['a sensor', 61, {}, { apperanceType: 'sensor' }],
    ['a panel without loads', 82, {}, { apperanceType: 'switch', name: A }],
  ])('%s', (_, productId, unit, record) => {
    const rows = build(device(A, productId, { unitInfoList: [unitInfo(unit)] }));
    expect(rows).toHaveLength(1);
    expect(rows[0]).toMatchObject(record);
  });

  const summary = ({ name, apperanceType, index, group }: DeviceUnit) => [name, apperanceType, index, group];
  // Different groups, so that a record shows which unit it was made from.
  const two = [unitInfo({ groupList: [1] }), unitInfo({ groupList: [2] })];

  // The panel's own record takes the unit count as its index, here 2, just behind its loads. It is
  // in group 0 whatever groups the loads have.
  test('a panel with loads has a record for each and one for itself', () => {
    expect(build(device(A, 179, { deviceName: 'Hall', unitInfoList: two })).map(summary)).toEqual([
      ['Hall#0', 'light', 0, [1]],
      ['Hall#1', 'light', 1, [2]],
      ['Hall', 'switch', 2, [0]],
    ]);
    // The text 'null' counts as no name, and the address takes its place.
    expect(build(device(A, 179, { deviceName: 'null' })).map(({ name }) => name)).toEqual([`${A}#0`, A]);
  });

  // The same two units appear twice, with the same indexes: first as lights in their reported
  // groups, then as sensors in group 64. The lights have no #0 or #1 here, since only a product
  // listed as a switch names its relays so.
  test('a convertible panel that is a sensor now has lights, sensors and itself', () => {
    expect(build(device(A, 68, { deviceName: 'Hall', unitInfoList: two })).map(summary)).toEqual([
      ['Hall', 'light', 0, [1]],
      ['Hall', 'light', 1, [2]],
      ['Hall', 'sensor', 0, [64]],
      ['Hall', 'sensor', 1, [64]],
      ['Hall', 'switch', 2, [0]],
    ]);
  });

  test('some devices are one unit to people', () => {
    const unitInfoList = [unitInfo({ level: 65535 }), unitInfo({ level: 32750 })];
    // The second unit gets no record, but its level becomes the angle: 32750 gives 50. unitCount
    // still tells how many units the device reported.
    expect(build(device(A, 121, { unitInfoList }))).toMatchObject([{ level: 100, angle: 50, unitCount: 2 }]);
    expect(build(device(A, 63, { unitInfoList }))).toHaveLength(1);
    expect(build(device(A, 65, { unitInfoList }))).toHaveLength(2);

    // Without an entry in the catalogue the product would have no records at all, so one is made
    // up from an existing entry.
    ProductConstant.replace([{ ...APPERANCE[0], deviceType: '1984', companyId: 32782, productId: 1 }]);
    expect(build(device(A, 1, { companyId: 32782, unitInfoList }))).toHaveLength(1);
    // The catalogue outlives the test; the later ones need the full list.
    ProductConstant.replace(APPERANCE);
  });

  test('the units of a lamp can have functions of their own', () => {
    // The product's own functions hold for the first unit. The layout starts with the second, and
    // here the third loses isCtl.
    const rows = build(device(A, 199, { unitInfoList: [unitInfo(), unitInfo(), unitInfo()] }));
    expect(rows.map(row => [row.isCtl, row.isLevel])).toEqual([
      [true, true],
      [true, true],
      [false, true],
    ]);
  });
});

test('a product that the catalogue lacks is left out until a new catalogue has come', () => {
  ProductConstant.replace(APPERANCE.filter(({ productId }) => productId !== 94));
  // B is missing because its product is unknown, C because it was removed from the network. All
  // three share one appId, hence the single firmware entry below.
  const rows = build(device(A, 62), device(B, 94), device(C, 62, { deleted: true }));
  expect(rows.map(row => row.controlId)).toEqual([A]);
  expect(constant.OTA_DATA).toHaveLength(1);

  // No new report is built here: replacing the catalogue is enough to make the records again from
  // the stored one. C stays out, since it is still marked as deleted.
  ProductConstant.replace(APPERANCE);
  expect(getApperance(32771, 94)).toBe(1984);
  expect(constant.ALL_DEVICES_UNITS.map(unit => unit.controlId)).toEqual([A, B]);
});

test('an empty report empties the units and tells nobody', () => {
  // Gives the empty report something to clear. The events of this first build are dropped before
  // the second.
  build(device(A, 62));
  emitted = [];
  expect(build()).toEqual([]);
  expect(constant.ALL_DEVICES_UNITS).toEqual([]);
  expect(emitted).toEqual([]);
});

test('the storage of the devices is looked into once after joining', () => {
  const asked = jest.fn();
  const subscription = appEvents.addListener('check_storage', asked);
  constant.IS_CHECK_SUPPORT_STORAGE = false;
  build(device(A, 62));
  // The first build has set the flag, so the second must not ask again.
  build(device(A, 62));
  expect(asked).toHaveBeenCalledTimes(1);
  subscription.remove();
});

describe('lists', () => {
  const report = () =>
    build(
      device(A, 94),
      device(B, 50, { unitInfoList: [unitInfo(), unitInfo()] }),
      device(C, 158),
      device('AA:00:00:00:00:04', 61),
      device('AA:00:00:00:00:05', 121),
    );

  test('each screen gets its kinds of unit, named as in the home', () => {
    const rows = report();
    // The home has no entries yet, so the two device lists aren't sent at all, and the gateway
    // goes by its address.
    expect(emitted).toEqual([
      ['gateWays', [C]],
      ['groups_info', []],
      ['rooms_info', ['All devices']],
    ]);
    editNet(net => {
      net.devices = entriesOf(rows);
      // This is the first unit of B. As a load it must vanish from both device lists, while B/1
      // stays. The sensor is in 'devices' but not in 'all_devices'.
      net.devices[1].isLoad = true;
    });
    emitted = [];
    MeshUtil.initDevicesData();
    expect(emitted).toEqual([
      ['all_devices', [`${A}/0`, `${B}/1`, 'AA:00:00:00:00:05/0']],
      ['devices', [`${A}/0`, `${B}/1`, 'AA:00:00:00:00:04/0', 'AA:00:00:00:00:05/0']],
      ['gateWays', [C]],
      ['groups_info', []],
      ['rooms_info', ['All devices']],
    ]);
  });

  test('a group is on when any of its units is', () => {
    editNet(net => {
      net.groups = [161, 162].map(groupId => ({ groupId, name: `Group ${groupId}`, sort: 0 }));
    });
    const lamp = (address: string, onoff: boolean, groupList: number[]) =>
      device(address, 62, { unitInfoList: [unitInfo({ onoff, groupList })] });
    const rows = build(lamp(A, false, [1, 161]), lamp(B, true, [2, 161]), lamp(C, false, [1, 162]));
    // Groups that are on come first. 161 has A, which is off, and B, which is on, so it is on with
    // two members; 1 has A and C, both off.
    expect(MeshUtil.groupsInfo(rows)).toEqual([
      { groupId: 2, onOff: true, memberCount: 1 },
      { groupId: 161, onOff: true, memberCount: 2 },
      { groupId: 1, onOff: false, memberCount: 2 },
      { groupId: 162, onOff: false, memberCount: 1 },
    ]);
    // One report feeds both lists: 161 and 162 go to the groups, 1 and 2 to the rooms.
    expect(emitted.slice(-2)).toEqual([
      ['groups_info', ['Group 161', 'Group 162']],
      ['rooms_info', ['Master bedroom', 'Living room']],
    ]);
  });

  test('a room shows its units, and the rooms of all devices show the rest too', () => {
    const lamp = device(A, 62, { unitInfoList: [unitInfo({ groupList: [0, 1] })] });
    const panel = device(B, 50, { unitInfoList: [unitInfo({ groupList: [1] }), unitInfo({ groupList: [1] })] });
    const curtain = device(C, 121, { unitInfoList: [unitInfo({ groupList: [33] })] });
    const rows = build(lamp, panel, curtain, device('AA:00:00:00:00:04', 61), device('AA:00:00:00:00:05', 158));
    editNet(net => {
      net.devices = [
        entry(A, { name: 'Desk' }),
        entry(B, { name: 'Load', isLoad: true }),
        entry(B, { name: 'Wall', index: 1 }),
        entry(B, { name: 'Panel', index: 2, apperanceType: 'switch', group: [0, 2] }),
      ];
    });
    const inRoom = (roomId: number) => MeshUtil.switchRoom(rows, roomId)?.map(row => row.name);
    // Load reports room 1 too, but is left out as a load.
    expect(inRoom(1)).toEqual(['Desk', 'Wall']);
    // The report puts the panel itself in group 0 only; room 2 is known from the home's entry.
    expect(inRoom(2)).toEqual(['Panel']);
    // Wall reports only room 1 and still shows here. In the same way room 32 shows a curtain of
    // group 33, and 64 a sensor without groups.
    expect(inRoom(0)).toEqual(['Desk', 'Wall', 'Panel']);
    expect(inRoom(32)).toEqual([C]);
    expect(inRoom(64)).toEqual(['AA:00:00:00:00:04']);

    editNet(net => {
      // The stored choice still names the old id, so no home is the current one and there is no
      // list, not even an empty one.
      net.netId = 'another';
    });
    expect(inRoom(0)).toBeUndefined();
  });

  // Shower and the first Motion share address and index and differ only in their kind. Hiding the
  // load must not hide the sensor. The groups 64 and 66 come from the home, as the record made
  // from the report has just 64.
  test('the sensors of a panel are not taken for its relays', () => {
    build(device(A, 68, { unitInfoList: [unitInfo({ groupList: [0, 2] }), unitInfo({ groupList: [0, 2] })] }));
    editNet(net => {
      net.devices = [
        entry(A, { name: 'Shower', group: [0, 2], isLoad: true }),
        entry(A, { name: 'Fan', index: 1, group: [0, 2] }),
        ...[0, 1].map(index => entry(A, { name: 'Motion', index, apperanceType: 'sensor', group: [64, 66] })),
      ];
    });
    expect(knownUnits(currentNet() as NetEntry).map(({ name, index, group }) => [name, index, group])).toEqual([
      ['Fan', 1, [0, 2]],
      ['Motion', 0, [64, 66]],
      ['Motion', 1, [64, 66]],
    ]);
  });
});

test('the oldest firmware of each kind is noted', () => {
  const version = (appId: number, versionMajor: number, versionMinor: number) =>
    device(A, 62, { appId, versionMajor, versionMinor });
  // Versions are compared as numbers, major first: 1.9 is older than 1.10, which a comparison of
  // texts would turn round.
  MeshUtil.getOtaData([version(5, 2, 1), version(6, 1, 0), version(5, 1, 9), version(5, 1, 10), version(5, 2, 0)]);
  expect(constant.OTA_DATA).toEqual([
    { appId: 5, versionMajor: 1, versionMinor: 9 },
    { appId: 6, versionMajor: 1, versionMinor: 0 },
  ]);
});

test('a short cut of the mesh is taken only when every device knows it', () => {
  const flags = () => [
    DeviceFunctionUtil.IS_SYNC_CONTROL,
    DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES,
    DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS,
  ];
  const [lamp, sensor] = build(device(A, 62), device(B, 61));
  const features = ['oneCmdMultiDevices', 'syncControl'];
  // The sensor lacks oneCmdMultiDevices, which turns off the flag for all devices but not the one
  // for lights alone.
  MeshUtil.initSyncControl([
    { ...lamp, deviceFunction: features },
    { ...sensor, deviceFunction: ['syncControl'] },
  ]);
  expect(flags()).toEqual([true, false, true]);
  MeshUtil.initSyncControl([{ ...lamp, deviceFunction: [] }]);
  expect(flags()).toEqual([false, false, false]);
  // With no devices there is none that lacks a feature, so all three are on.
  MeshUtil.initSyncControl([]);
  expect(flags()).toEqual([true, true, true]);
});

test('devices are found by address text, virtual address and unit', () => {
  build(device(A, 62), device(B, 50, { unitInfoList: [unitInfo(), unitInfo({ functionId: 3 })] }));
  // device() takes the last four bytes of the address text as virtual address, so B has 0, 0, 0,
  // 2. What isn't found gives an empty list here, and "", 0 or -1 in the lookups below.
  expect([MeshUtil.getvAddr(B), MeshUtil.getvAddr(C)]).toEqual([[0, 0, 0, 2], []]);
  expect([MeshUtil.getBtAddr([0, 0, 0, 2]), MeshUtil.getBtAddr([0, 0, 0, 9])]).toEqual([B, '']);
  expect([MeshUtil.getFuncId(B, 1), MeshUtil.getFuncId(B, 5)]).toEqual([3, 0]);
  expect([MeshUtil.getDevicePid(A), MeshUtil.getDeviceCid(A), MeshUtil.getDevicePid(C)]).toEqual([62, 32771, -1]);

  const calls = recordCalls();
  // A new array without A: the lookup has to follow the replaced report and not answer from the
  // former one.
  constant.ALL_DEVICES = constant.ALL_DEVICES.slice(1);
  MeshUtil.getAllDevices();
  expect(calls.at(-1)).toEqual(['allDevices']);
  expect(MeshUtil.getvAddr(A)).toEqual([]);
});
