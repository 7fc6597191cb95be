/*
 * Runs the operations of MeshUtil against a recorder in place of the mesh and compares what it
 * noted with the calls expected. One table pairs an operation with its arguments and its call. It
 * is run case by case for a joined network, and once more as a whole in the demo, where the record
 * must stay empty. The later tests cover what a table row can't hold: several calls from one
 * operation, a fixed clock, and values that are missing or come as text. The tests share one
 * record and the global `constant`, so both are reset before each of them.
 */
import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import type { RhythmPoint } from '../../core/home/homeTypes';
import type { SunTimes } from '../../platform/mesh/contract';
import { recordCalls } from '../../platform/mesh/testing';
import { MeshUtil } from '../MeshUtil';
import { device, enterHome, entry } from '../testing';

const A = 'AA:BB:CC:DD:EE:FF';
/**
 * The bytes of A with the last one first, the order in which the calls expect a full address.
 * `sensor` is SENSOR turned round in the same way.
 */
const address = [0xff, 0xee, 0xdd, 0xcc, 0xbb, 0xaa];
/**
 * Unlike the bytes that device() would take from A, so an expected call shows which of the two
 * addresses an operation uses.
 */
const vAddr = [1, 2, 3, 4];
const SENSOR = '01:02:03:04:05:06';
const sensor = [6, 5, 4, 3, 2, 1];
const times: SunTimes = [447, 1021, 290, 1178, 458, 1010];

const calls = recordCalls();

beforeEach(() => {
  // Emptied in place, because the recorder goes on writing to this same array.
  calls.length = 0;
  constant.MESH_DEMO = 0;
  constant.ALL_DEVICES = [device(A, 69, { vAddr })];
});

/** Name of the operation, its arguments, and the call that it makes. */
type Case = {
  /**
   * Ties the arguments to the name, so a row with wrong arguments doesn't compile. Members that
   * aren't functions become never and drop out of the union.
   */
  [Name in keyof typeof MeshUtil]: (typeof MeshUtil)[Name] extends (...args: infer Args) => unknown
    ? [Name, Args, unknown[]]
    : never;
}[keyof typeof MeshUtil];

/**
 * The first byte differs for each operation. Numbers above a byte follow with the low byte first:
 * 300 is 0x012c and goes out as 0x2c, 1.
 */
const brand = (bytes: number[], to = address) => ['vendorSend', to, 0, 5, bytes];

/**
 * Percentages go out times 655: 30 becomes 19650, and 50 becomes 32750, the bytes 0xee, 0x7f. As
 * an upper bound of the lightness range, an unrestricted 100 becomes -1. With a driver the bound
 * is scaled: 50 % of its 62 % is 31, and 80 % at 350 of 700 mA is 40, sent as 26200.
 */
const cases: Case[] = [
  ['sensorControlSet', [A, 0, [...sensor, 1], 1], ['clientControlTargetSet', address, 0, 1, [...sensor, 1], 1]],
  ['setZeltoGroup', [A, [1, 161]], brand([16, 1, 161])],
  ['sensorLinkScene', [A, 300, 1], brand([24, 1, 0x2c, 1])],
  [
    'sensorSetTimeAndLevel',
    [A, 1, 30, 4, 65535, 100, 200, 60],
    ['sensorMotionStepSettingSet', address, 1, 1, 30, 4, 65535, 100, 200, 10, 32750, 0, 60, 1],
  ],
  [
    'sensorSetGroupTimeAndLevel',
    ['161', 30, 4, 65535, 100, 200, 60],
    ['sensorMotionStepSettingSetGroup', 161, 1, 30, 4, 65535, 100, 200, 10, 32750, 0, 60, 1],
  ],
  [
    'zeltoSensorSetTimeAndLevel',
    [A, 1, 30, 4, 0, 0, 0, 60, 5, 655],
    ['sensorMotionStepSettingSet', address, 1, 1, 30, 4, 0, 0, 0, 5, 655, 0, 60, 1],
  ],
  [
    'zeltoSensorSetGroupTimeAndLevel',
    [161, 30, 4, 0, 0, 0, 60, 5, 655],
    ['sensorMotionStepSettingSetGroup', 161, 1, 30, 4, 0, 0, 0, 5, 655, 0, 60, 1],
  ],
  ['sensorSetSensitivity', [A, 0, 2, 6550], ['sensorSettingSensitivitySet', address, 0, 2, 6550, 1]],
  ['zeltoSensorSetSensitivity', [A, 0, 6550, 2], ['sensorSettingSensitivitySet', address, 0, 2, 6550, 1]],
  ['zeltoSensorSetGroupSensitivity', [161, 6550, 2], ['sensorSettingSensitivitySetGroup', 161, 2, 6550, 0]],
  ['sensorOnOff', [A, 0, 1, false], ['sensorSettingOnoffSet', address, 0, 1, 0, 0]],
  ['sensorGroupOnOff', [161, 1, true], ['sensorSettingOnoffSetGroup', 161, 1, 1, 0]],
  ['zeltoSensorOnOff', [A, 0, true], ['onoffSet', address, 0, true, 0, 0, 2]],
  ['getCurrentLux', [A, 0], ['sensorDataGet', address, 0, 2]],
  [
    'sensorMotionActiveLimitAdd',
    [A, 1, 0x11, 80, SENSOR, 22, 30, 6, 0],
    ['sensorMotionActiveLimitAdd', address, 1, 0x11, 80, sensor, 22, 30, 6, 0, 1],
  ],
  [
    'sensorMotionActiveLimitGroupAdd',
    [161, 1, 80, SENSOR, 22, 30, 6, 0],
    ['sensorMotionActiveLimitAddGroup', 161, 1, 80, sensor, 22, 30, 6, 0, 1],
  ],
  ['sensorMotionActiveLimitDel', [A, 1, SENSOR, 0x10], ['sensorMotionActiveLimitDel', address, 1, sensor, 0x10, 1]],
  ['sensorMotionActiveLimitGroupDel', [161, SENSOR, 0], ['sensorMotionActiveLimitDelGroup', 161, sensor, 0, 1]],
  ['sensorMotionActiveLimitTime', [A, 0, ...times], ['dynamicDayNightSet', address, 0, ...times, 1]],
  ['sensorMotionActiveLimitGroupTime', [161, ...times], ['dynamicDayNightSetGroup', 161, ...times, 1]],
  ['setUmbrixY3BgLevelTime', [A, 300], brand([9, 0x2c, 1])],
  ['getHomeKitServerConfig', [A], brand([26], vAddr)],
  ['setIndicatorLed', [A, true], brand([41, 1])],

  ['rhythmSet', [A, 0, 1, ...times], ['dynamicSet', address, 0, false, 1, 1, ...times, 1]],
  ['rhythmGroupSet', [161, 0, ...times], ['dynamicSetGroup', 161, true, 0, 1, ...times, 1]],
  ['dynamicGet', [A, 0], ['dynamicGet', vAddr, 0]],
  ['dynamicFastSet', [A, 0, 1], ['dynamicFastSet', address, 0, 1, 1]],
  ['dynamicFastGroupSet', [161, 0], ['dynamicFastSetGroup', 161, 0, 0]],
  ['astroRegSet', [A, 0, ['{}']], ['astroRegSet', address, 0, ['{}'], 1]],
  ['astroRegGroupSet', [161, ['{}']], ['astroRegSetGroup', 161, ['{}'], 0]],
  ['astroRegGet', [A, 0], ['astroRegGet', address, 0, 255]],

  // A driver gives 62 % at 100 mA, and at a current that its list lacks as much as the current allows
  ['lightnessRangeSet', [A, 0, 1, 100, 0, 0, 0, 0], ['lightLevelRangeSet', address, 0, 655, -1, 0]],
  ['lightnessRangeSet', [A, 0, 1, 100, 69, 700, 700, 32771], ['lightLevelRangeSet', address, 0, 655, -1, 0]],
  ['lightnessRangeSet', [A, 0, 1, 50, 69, 100, 700, 32771], ['lightLevelRangeSet', address, 0, 655, 31 * 655, 0]],
  ['lightnessRangeSet', [A, 0, 0, 80, 69, 350, 700, 32771], ['lightLevelRangeSet', address, 0, 0, 26200, 0]],
  ['lightnessTimeSet', [A, 0, 3000], ['lightDefaultTransitionTimeSet', address, 0, 3000, 0]],
  ['lightnessTimeGroupSet', [161, 3000], ['lightDefaultTransitionTimeSetGroup', 161, 3000, 0]],

  ['setSwitchBgLedTime', [A, 22, 30, 6, 0], brand([13, 22, 30, 6, 0])],
  ['setUmbrixY3BgLevel', [A, 50], brand([7, 0xee, 0x7f, 0xff, 0xff])],

  ['getIpInfo', [A], ['getIpInfo', address]],
  ['setIpAuto', [A, 1], ['setIpDHCP', vAddr, 1]],
  ['setIpManual', [A, [10, 0, 0, 2], 0], ['setIpStatic', vAddr, [10, 0, 0, 2], 0]],
  ['getHomeKitKey', [A], brand([20], vAddr)],
  ['setPwm5Pid', [A, 300], brand([30, 0x2c, 1])],
  ['setCurrent', [A, 700], brand([36, 0xbc, 2])],
  ['sendDeviceConfigChanged', [A], ['sendDeviceConfigChanged', address]],
  ['gatewaySetBgLevel', [A, 0, 30, 0], ['levelSet', address, 0, 19650, 800, 0, 0]],
  ['gatewaySetBgLevel', [A, 0, 30, 1], ['levelSet', address, 0, 19650, 800, 0, 2]],
];

/**
 * The compiler can't tell that name and arguments of a case belong together, hence the cast to a
 * function that takes anything.
 */
const run = ([name, args]: Case) => (MeshUtil[name] as (...args: unknown[]) => unknown)(...args);

test.each(cases)('%s %j', (...operation) => {
  run(operation as Case);
  // Compared with a list of one, so an operation that sends nothing, or a second call, fails too.
  expect(calls).toEqual([operation[2]]);
});

test('the demo home sends nothing into the network that is still joined', () => {
  enterHome({ devices: [entry(A, { apperanceType: constant.GATE_WAY })] });
  // Has to follow enterHome, which sets the flag back to 0. The device is still in the report, so
  // a lookup of its address would succeed.
  constant.MESH_DEMO = 1;
  for (const operation of cases) run(operation);
  expect(calls).toEqual([]);
  // The entry starts without a level. The 30 comes from the gatewaySetBgLevel rows, which end the
  // table and in the demo change the stored home instead.
  expect(currentNet()?.devices[0].level).toBe(30);
});

test('a sensor is asked for all that it drives, also while the report lacks it', () => {
  // With no report there is no device to look up, so the address has to be made from the text
  // itself.
  constant.ALL_DEVICES = [];
  MeshUtil.getSensorSetting(SENSOR, 1);
  expect(calls).toEqual([
    ['vendorSend', sensor, 0, 32761, [0]],
    ['sensorSettingGet', sensor, 1, 1],
    ['clientControlTargetGet', sensor, 1],
  ]);
});

describe('at a certain time', () => {
  // Months count from 0, so the 2 is March and goes out as 3.
  beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 2, 3, 9, 5, 30) }));
  afterEach(() => jest.useRealTimers());

  test('all clocks are set to the phone’s', () => {
    // The offset counts minutes behind UTC: -330 is 5.5 hours ahead of it. Without this the result
    // would depend on the machine's time zone.
    jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-330);
    MeshUtil.syncTime();
    const everybody = [-1, -1, -1, -1];
    expect(calls).toEqual([['timeSet', everybody, -2147418113, 2024, 3, 3, 9, 5, 30, 0, 5.5, 0]]);
  });

  test('the module learns what light a rhythm gives', () => {
    const point: RhythmPoint = { key: 0, level: 100, temp: 20, time: '', flag: false };
    // Six equal points give the same light at whatever time: level 100 goes out as -1, and
    // temperature 20 as 20 * 655 = 13100.
    const points = Array.from({ length: 6 }, () => point);
    MeshUtil.syncRhythm('116.4', '39.9', A, 1, points);
    MeshUtil.syncRhythm('', '39.9', A, 1, points);
    expect(calls).toEqual([['setDeviceCtl', A, 1, -1, 13100, 0]]);
  });
});

describe('what comes from a field or a server', () => {
  // The type never fits any parameter, so the compiler lets these wrong values through.
  const missing = undefined as never;
  const asText = (value: number) => String(value) as never;

  test('is not sent when it is missing', () => {
    MeshUtil.onOffGroup(missing, true);
    MeshUtil.hSLGroup(missing, 50, 0, 0, 1);
    MeshUtil.deleteGroup(missing);
    MeshUtil.addDeviceGroup(missing, A, 0);
    MeshUtil.deleteScene(missing);
    // One missing bound holds back the whole range; the valid lower bound isn't sent alone.
    MeshUtil.lightnessRangeSet(A, 0, 1, missing, 0, 0, 0, 0);
    MeshUtil.sensorMotionActiveLimitAdd(A, 0, 0, 80, missing, 0, 0, 0, 0);
    expect(calls).toEqual([]);
  });

  // toEqual tells '22' from 22, so a text passed on as it came would fail. The last argument of
  // addScene is also divided by 100: 1500 arrives as 15.
  test('goes out as a number when it is a text', () => {
    MeshUtil.lightnessTimeSet(A, 0, asText(3000));
    MeshUtil.addScene(A, asText(1), '5', asText(800), asText(1500));
    MeshUtil.setSwitchBgLedTime(A, asText(22), asText(30), 6, 0);
    expect(calls).toEqual([
      ['lightDefaultTransitionTimeSet', address, 0, 3000, 0],
      ['sceneAdd', vAddr, 1, 5, 800, 15, 1],
      brand([13, 22, 30, 6, 0]),
    ]);
  });
});
