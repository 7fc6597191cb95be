/*
 * Holds the lamp helpers to the exact bytes that they exchange with a device. One table runs
 * senders and compares the recorded mesh calls with the expected ones; another hands answers to
 * the readers and compares the values they give. The senders depend on the shared state in
 * `constant` and `DeviceFunctionUtil`, so a lamp in groups 0 and 7 is set up before each test.
 */
import { constant } from '../../core/constant';
import { DeviceFunctionUtil } from '../../mesh/DeviceFunctionUtil';
import { device, unitInfo } from '../../mesh/testing';
import { initALLDevicesData } from '../../mesh/units/units';
import { recordCalls } from '../../platform/mesh/testing';
import { EnergyUtil } from './EnergyUtil';
import { GorlaviUtil } from './GorlaviUtil';
import { OrvineUtil } from './OrvineUtil';
import { RobotUtil } from './RobotUtil';
import { VovirodUtil } from './VovirodUtil';

const A = 'AA:BB:CC:DD:EE:FF';
/**
 * The bytes of `A` from last to first, the order in which the calls carry an address.
 */
const address = [0xff, 0xee, 0xdd, 0xcc, 0xbb, 0xaa];
/**
 * Differs from `address`, so that a row shows which of the two a message goes to: the timer mode
 * goes here, the energy setting to `address`.
 */
const vAddr = [1, 2, 3, 4];
/**
 * Not in the device list. Setting a motor of it sends nothing, while asking for its remote scenes
 * still goes out, to these bytes in reverse.
 */
const unknown = '01:02:03:04:05:06';

beforeEach(() => {
  constant.ALL_DEVICES = [device(A, 94, { vAddr, unitInfoList: [unitInfo({ groupList: [0, 7] })] })];
  initALLDevicesData(constant.ALL_DEVICES);
  // The desk lamp test below turns this on, which would change the calls of tests that run after
  // it.
  DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS = false;
});

const zeros = (length: number) => Array<number>(length).fill(0);
const vendor = (op: number, bytes: number[], to = vAddr, unit = 0) => ['vendorSend', to, unit, op, bytes];
const group = (op: number, bytes: number[]) => ['vendorSendGroup', 7, op, bytes];
const targets = [
  { controlId: A, index: 2, isGroup: false },
  { controlId: 7, index: 0, isGroup: true },
];
/**
 * The byte before the lists counts all their bytes, and an entry begins with its own length. For
 * `targets` the count is 13: 9, then 2, six address bytes and 4, 0 for index 2; after that 2, then
 * 3 and the group number 7. With no targets the count is 0 and nothing follows.
 */
const binding = (...lists: number[]) => [1, 3, ...zeros(33), 5, 0x5c, 4, 2, 1, 1, ...zeros(9), lists.length, ...lists];

// A row without calls expects that nothing is sent. Wider numbers go low byte first: a rotation of
// 300 is 44, 1, and 6:30 is minute 390 or 0x186, sent as 0x86, 1. A level of 10 % is 6550, but 100
// % is the full 65535, seen as -1 in a signed short. An energy setting has 36 bytes, four before
// the powers and two for each of 16 units, so 30 zeros follow the first power.
test.each<[what: string, send: () => unknown, ...calls: unknown[][]]>([
  ['swing', () => RobotUtil.setData(A, 'swing', 15), vendor(98292, [3, 2, 45, 0], vAddr, 1)],
  ['focal length of a group', () => RobotUtil.setGroupData(7, 'focalLength', 22), group(98292, [3, 0, 40, 0])],
  ['rotation', () => RobotUtil.setData(A, 'robotLevel', 300), vendor(98292, [3, 1, 44, 1], vAddr, 1)],
  ['motor reset', () => RobotUtil.resetData(A, 'robotLevel'), vendor(5, [49, 0, 1], vAddr, 1)],
  ['a head that is gone', () => RobotUtil.setData(unknown, 'swing', 15)],
  ['scenes of a remote', () => RobotUtil.getRemoteSceneSetting(unknown), vendor(20, [0], [6, 5, 4, 3, 2, 1])],
  ['its new scenes', () => RobotUtil.setRemoteSceneSetting(A, [3, 255]), vendor(20, [1, 3, 255], address)],

  ['timer mode', () => OrvineUtil.setTimerMode(A, 1), vendor(14, [1, 1])],
  ['timer mode of a group', () => OrvineUtil.getGroupTimerMode(7), group(14, [0])],
  ['a day from 6:30 to 18:00', () => OrvineUtil.setDayTime(true, 7, 6, 18, 30, 0), group(14, [1, 0x86, 1, 0x38, 4])],
  [
    'motion steps',
    () => OrvineUtil.orvineSensorSetGroupTimeAndLevel(7, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10),
    ['sensorMotionStepSettingSetGroup', 7, 1, 2, 3, 4, 5, 6, 8, 9, 10, 7, 1],
  ],
  ['range', () => OrvineUtil.lightLevelRangeSetGroup(7, 10, 100), ['lightLevelRangeSetGroup', 7, 6550, -1, 0]],
  [
    'binding',
    () => OrvineUtil.bindOtherDevice(A, targets, 1),
    vendor(0x7ffa, binding(9, 2, ...address, 4, 0, 2, 3, 7)),
  ],
  ['no binding', () => OrvineUtil.bindOtherDevice(A, [], 1), vendor(0x7ffa, binding())],
  [
    'recording',
    () => OrvineUtil.setEnergySetting(A, true, 30, true, 40),
    vendor(98257, [1, 30, 0, 2, 40, 0, ...zeros(30)], address),
  ],
  [
    'rare recording',
    () => OrvineUtil.setEnergySetting(A, true, 90, true, 40),
    vendor(98257, [1, 90, 0, 3, 40, 0, ...zeros(30)], address),
  ],
  [
    'a group forgets its records',
    () => OrvineUtil.clearGroupEnergySetting(7, 30, false, 40),
    group(98257, [3, 30, 0, 1, 40, 0, ...zeros(30)]),
  ],
  [
    'recording by the gateway, everywhere',
    () => EnergyUtil.setSetting(constant.BROADCAST_ADDR, EnergyUtil.POWER_SELF),
    vendor(98257, [2, 3, 0, 1, 18, 0, ...zeros(30)], [-1, -1, -1, -1]),
  ],
  ['records', () => OrvineUtil.getEnergyData(A), vendor(98260, [184, 10])],

  ['lux limit', () => VovirodUtil.setFyrdalLux(A), vendor(5, [94], address)],
  [
    'desk lamp on motion',
    () => VovirodUtil.sensorSetTimeAndLevelByFyrdal(A, 1, true, 60, 4, 51, 100, 10, 5),
    ['sensorMotionStepSettingSet', address, 1, 1, 60, 4, 51 * 655, -1, 0, 10, 25 * 655, 6550, 5, 0],
  ],
  ['measured light', () => VovirodUtil.setFyrdallevel(A, 0, 1), ['levelSet', address, 0, 1, 100, 0, 2]],

  ['lamp mode', () => GorlaviUtil.gorlaviModeSet(A, 2, 1), vendor(5, [51, 1], address, 2)],
  ['rhythm mode of a group', () => GorlaviUtil.tempRhythmicModeGroupSet(7, 3), group(5, [87, 3])],
])('%s', (_, send, ...expected) => {
  const calls = recordCalls();
  send();
  // The whole list is compared, so an additional call or another order fails the row as well.
  expect(calls).toEqual(expected);
});

test('periods that follow the clock need the right time', () => {
  const calls = recordCalls();
  OrvineUtil.setTimerMode(A, 0);
  // Mode 0 sends the time after the mode, whereas mode 1 in the table above sends the mode alone.
  // The arguments are left out of the comparison.
  expect(calls.map(([name]) => name)).toEqual(['vendorSend', 'timeSet']);
});

test('a desk lamp takes its groups along', () => {
  DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS = true;
  const calls = recordCalls();
  VovirodUtil.setFyrdallevel(A, 0, 0);
  // With the flag on, the same level goes out under another name and with the lamp's groups at the
  // end, two bytes each: 0, 0 is group 0 and 7, 0 is group 7.
  expect(calls).toEqual([['levelSetWithGroups', address, 0, 0, 100, 0, 2, [0, 0, 7, 0]]]);
});

// These readers run while the table is built, before any `beforeEach`, so they can't rely on the
// device list. Bytes may come signed: -56 stands for 200. A motor takes four bytes, and reading
// goes on after a leading 3 but ends after a leading 0, which is why the second row gives the
// rotation alone.
test.each([
  [
    'all motors',
    RobotUtil.readMotors([3, 0, 40, 0, 3, 1, 44, 1, 0, 2, 45, 0]),
    { focalLength: 22, robotLevel: 300, swing: 15 },
  ],
  ['only the first', RobotUtil.readMotors([0, 1, -56, 0, 0, 2, 45, 0]), { robotLevel: 200 }],
  ['a ping', RobotUtil.readMotors([3, 1, 120, 0, 0, 3, 0, 0], 1), { focalLength: 36, swing: -30 }],
  ['a remote', RobotUtil.readRemoteScenes([2, 3, -1, ...zeros(8)]), [3, 255, ...zeros(8)]],
  ['timer mode', OrvineUtil.readTimerMode([3, 0]), true],
  ['no timer mode', OrvineUtil.readTimerMode([2, 0, 0]), undefined],
  [
    'recording',
    OrvineUtil.readEnergySetting([1, 30, 0, 2, -56, ...zeros(31)]),
    { isOn: true, minutes: 30, countsMotion: true, power: 200 },
  ],
  ['nothing recorded', OrvineUtil.readEnergyData(zeros(8)), { kind: 'start', isEmpty: true }],
  ['a part', OrvineUtil.readEnergyData([1, 9, 9, 9, 5, 6]), { kind: 'data', record: [5, 6] }],
  [
    'the end',
    OrvineUtil.readEnergyData([2, -1, -1, -1, -1, 7, 8, ...zeros(5)]),
    { kind: 'end', crc: 0xffffffff, trailer: [7, 8] },
  ],
  ['lux limit', VovirodUtil.readFyrdalLux([95, -2, 0, 0, 0x2c, 1]), 300],
  ['no lux limit', VovirodUtil.readFyrdalLux([95, 1, 0, 0, 0x2c, 1]), undefined],
])('the answer about %s', (_, read, expected) => {
  expect(read).toEqual(expected);
});
