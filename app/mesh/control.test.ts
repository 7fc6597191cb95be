/*
 * Sends the commands of MeshUtil and compares what reaches the mesh module, call by call, with
 * rows of expected names and arguments. Three tables share one runner and differ in the state set
 * up before it: plain sending, devices that switch by themselves, and one command for all lights.
 * The other tests look at state that outlives a command: a report with missing devices, the moving
 * slider and the way through the cloud. Report, products and recorder are made once, while the
 * settings that the tables change are put back before each row.
 */
import { RemoteUtil } from '../cloud/RemoteUtil';
import { constant } from '../core/constant';
import { ProductConstant } from '../core/products/catalogue';
import { APPERANCE } from '../core/products/products';
import { SyncStorage } from '../core/SyncStorage';
import { recordCalls } from '../platform/mesh/testing';
import { DeviceFunctionUtil } from './DeviceFunctionUtil';
import { MeshUtil } from './MeshUtil';
import { device, unitInfo } from './testing';

const LAMP = 'AA:BB:CC:00:00:01';
/**
 * Addresses go out with their bytes reversed: AA:BB:CC:00:00:01 becomes 1, 0, 0, cc, bb, aa.
 */
const lamp = [1, 0, 0, 0xcc, 0xbb, 0xaa];
/**
 * The virtual address, which the loops of a single lamp are sent to. It is not reversed: here it
 * equals the last four bytes of the lamp's address in their written order.
 */
const vAddr = [0xcc, 0, 0, 1];
const CURTAIN = 'AA:BB:CC:00:00:02';
const curtain = [2, 0, 0, 0xcc, 0xbb, 0xaa];
/**
 * In the report this device has the appId 61931. Its units 1 and 2 are expected to get vendor
 * messages, while unit 0 is switched by the ordinary command.
 */
const CHANNELS = 'AA:BB:CC:00:00:03';
const channels = [3, 0, 0, 0xcc, 0xbb, 0xaa];
const W7 = 'AA:BB:CC:00:00:04';

/**
 * Both units are in group 170, so the pairs expected for that group draw on the groups of both: 2
 * and 34 from the first, 3 and 35 from the second.
 */
const unitInfoList = [unitInfo({ groupList: [2, 34, 170] }), unitInfo({ groupList: [3, 35, 170] })];
const report = [
  device(LAMP, 65, { unitInfoList }),
  device(CURTAIN, 118, { unitInfoList: [unitInfo({ groupList: [34] })] }),
  device(CHANNELS, 62, { appId: 61931 }),
  device(W7, 1, { companyId: 32769, unitInfoList: [unitInfo({ groupList: [180] })] }),
  device('AA:BB:CC:00:00:05', 62, { unitInfoList: [unitInfo({ groupList: [180] })] }),
];

/**
 * These are called without MeshUtil in front, so they must not depend on `this`.
 */
const {
  changeCurtainDir,
  curtainGroupStop,
  curtainStop,
  hSL,
  hSLByVestrel,
  hSLGroup,
  hSLGroupByVestrel,
  level,
  levelGroup,
  levelGroupCurtain,
  onOff,
  onOffGroup,
  setGroupOnOff,
  temperature,
  temperatureFyrDal,
  temperatureGroup,
  temperatureGroupFyrDal,
  temperatureGroupVestrel,
  temperatureVestrel,
  umbrixLoop,
  umbrixLoop2,
  umbrixLoopGroup,
  umbrixLoopGroup2,
} = MeshUtil;

const calls = recordCalls();
/**
 * After the title and the command come the calls in the order they must arrive, each as a function
 * name followed by its arguments. A row without such a call demands that nothing is sent.
 */
type Case = [what: string, send: () => void, ...expected: unknown[][]];

const run = (_: string, send: () => void, ...expected: unknown[][]) => {
  // Emptied in place, because the recorder goes on filling this same array. Calls left over from
  // an earlier row would otherwise count.
  calls.length = 0;
  send();
  expect(calls).toEqual(expected);
};

// Keeps the known products and adds a copy of the first one under company 32769, the company that
// W7 has in the report.
ProductConstant.replace([...APPERANCE, { ...APPERANCE[0], deviceType: '1984', companyId: 32769, productId: 1 }]);

beforeEach(() => {
  // A text and not a boolean, since the commands compare the stored value with 'true'.
  SyncStorage.putValue('auto', 'false');
  constant.ALL_DEVICES = report;
  // With as many devices as the report holds none is missing, which is why the group rows expect 0
  // as their acknowledgement.
  constant.ALL_DEVICES_NUM = report.length;
  MeshUtil.initALLDevicesData(report);
  DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS = false;
});

// A level is 655 per percent, cut to a whole number: 37.5 gives 24562.5 and goes out as 24562. The
// ends differ: a brightness of 1 percent goes out as 1, though a warmth of 1 percent is 655, and
// 100 percent goes out as -1, which is 65535 in 16 signed bits. A moving level has the transition
// 800 and the acknowledgement 0, a unit's last value 0 and 2. The time of a loop has its low byte
// first: 3000 is 0x0bb8, so b8 comes before 0b.
test.each<Case>([
  ['a unit on', () => onOff(LAMP, 1, true), ['onoffSet', lamp, 1, true, 0, 0, 2]],
  [
    'a unit that is not in the report',
    () => onOff('01:02:03:04:05:06', 0, false),
    ['onoffSet', [6, 5, 4, 3, 2, 1], 0, false, 0, 0, 2],
  ],
  ['no address', () => onOff('170', 0, true)],
  ['a group off', () => onOffGroup('170', false), ['onoffSetGroup', 170, false, 0, 0, 0]],
  [
    'the first unit of a driver with channels',
    () => onOff(CHANNELS, 0, true),
    ['onoffSet', channels, 0, true, 0, 0, 2],
  ],
  ['its channel 1 on', () => onOff(CHANNELS, 1, true), ['vendorSend', channels, 0, 26, [11, 1, 1]]],
  ['its channel 2 at full light', () => level(CHANNELS, 2, 100, 1), ['vendorSend', channels, 0, 26, [5, 2, 255, 255]]],

  ['the lowest light', () => level(LAMP, 0, 1, 1), ['levelSet', lamp, 0, 1, 0, 0, 2]],
  ['half', () => level(LAMP, 0, 50, 1), ['levelSet', lamp, 0, 32750, 0, 0, 2]],
  ['a fraction', () => level(LAMP, 0, 37.5, 1), ['levelSet', lamp, 0, 24562, 0, 0, 2]],
  ['all', () => level(LAMP, 0, 100, 1), ['levelSet', lamp, 0, -1, 0, 0, 2]],
  ['a moving slider', () => level(LAMP, 0, 0, 0), ['levelSet', lamp, 0, 0, 800, 0, 0]],
  ['a group', () => levelGroup(170, 50, 1), ['levelSetGroup', 170, 32750, 0, 0, 0]],
  ['a group, moving', () => levelGroup(170, 50, 0), ['levelSetGroup', 170, 32750, 800, 0, 0]],

  ['curtains of a group', () => levelGroupCurtain(34, 50, 1), ['levelSetGroup', 34, 32750, 800, 0, 0]],
  ['closing them by slider', () => levelGroupCurtain(34, 0, 0), ['levelSetGroup', 34, 0, 800, 0, 0]],
  ['closing them for good', () => levelGroupCurtain(34, 0, 1), ['onoffSetGroup', 34, false, 0, 0, 0]],
  ['stopping a curtain', () => curtainStop(CURTAIN), ['vendorSend', curtain, 0, 4099, []]],
  ['stopping a group', () => curtainGroupStop(34), ['vendorSendGroup', 34, 4099, [0]]],
  ['turning a motor round', () => changeCurtainDir(CURTAIN), ['vendorSend', curtain, 0, 4100, []]],
  ['a group that a sensor switched', () => setGroupOnOff(170, 1), ['setGroupOnoff', 170, 1]],

  ['white', () => temperature(LAMP, 0, 1, 1, 1), ['ctlSet', lamp, 0, 1, 655, 0, 0, 0, 2]],
  ['white, moving', () => temperature(LAMP, 0, 50, 100, 0), ['ctlSet', lamp, 0, 32750, -1, 0, 800, 0, 0]],
  ['white for a group', () => temperatureGroup(170, 50, 10, 0), ['ctlSetGroup', 170, 32750, 6550, 0, 800, 0, 0]],
  [
    'own values',
    () => temperatureFyrDal(LAMP, 0, 50, 2148.9, 26214, 0),
    ['ctlSet', lamp, 0, 32750, 2148, 26214, 0, 0, 0],
  ],
  [
    'own values for a group',
    () => temperatureGroupFyrDal(170, 50, 2148, 0, 1),
    ['ctlSetGroup', 170, 32750, 2148, 0, 0, 0, 0],
  ],
  ['kelvin', () => temperatureVestrel(LAMP, 0, 50, 2700, 150, 1), ['ctlSet', lamp, 0, 32750, 6800, 300, 0, 0, 2]],
  [
    'a colour point',
    () => temperatureVestrel(LAMP, 0, 50, 2700, 250, 1),
    ['ctlSet', lamp, 0, 32750, 6800, 250, 0, 0, 2],
  ],
  [
    'kelvin for a group',
    () => temperatureGroupVestrel(170, 50, 2700, 200, 1),
    ['ctlSetGroup', 170, 32750, 6800, 400, 0, 0, 0],
  ],
  ['colour', () => hSL(LAMP, 0, 50, 100.7, -1, 1), ['hslSet', lamp, 0, 32750, 100, -1, 2]],
  ['colour for a group', () => hSLGroup(170, 1, 100, 200, 0), ['hslSetGroup', 170, 1, 100, 200, 0]],
  ['16-bit lightness', () => hSLByVestrel(LAMP, 0, 655, 100, 200, 0), ['hslSet', lamp, 0, 655, 100, 200, 0]],
  ['16-bit lightness for a group', () => hSLGroupByVestrel(170, 1, 100, 200, 1), ['hslSetGroup', 170, 1, 100, 200, 0]],

  ['a loop', () => umbrixLoop(LAMP, 1, 2, 3000), ['vendorSend', vAddr, 0, 5, [18, 1, 2, 0xb8, 0x0b]]],
  ['a loop of a lamp that is not in the report', () => umbrixLoop('01:02:03:04:05:06', 1, 2, 3000)],
  ['the only loop', () => umbrixLoop2(LAMP), ['vendorSend', vAddr, 0, 0, [127, 180, 1, 8]]],
  [
    'a loop of a group',
    () => umbrixLoopGroup(170, 1, 0, 3000),
    ['useSyncCmd', true],
    ['vendorSendGroup', 170, 5, [18, 1, 0, 0xb8, 0x0b]],
    ['useSyncCmd', false],
  ],
  [
    'the only loop of a group',
    () => umbrixLoopGroup2(170),
    ['useSyncCmd', true],
    ['vendorSendGroup', 170, 0, [127, 180, 1, 8]],
    ['useSyncCmd', false],
  ],
])('%s', run);

test.each<Case>([
  ['a unit', () => onOff(LAMP, 0, true), ['onoffSetWithAuto', lamp, 0, true, 0, 0, 2]],
  ['a group', () => onOffGroup(170, true), ['onoffSetWithAutoGroup', 170, true, 0, 0, 0]],
])('switching for good while devices switch by themselves: %s', (...args) => {
  // Has to follow beforeEach, which has just stored 'false'; the same hook undoes it for the next
  // test.
  SyncStorage.putValue('auto', 'true');
  run(...args);
});

/**
 * Group ids alternate with their on flag, in the order of the lamp's units. Group 170 is listed
 * once although both units are in it.
 */
const both = (on: number) => [2, on, 34, on, 170, on, 3, on, 35, on];

// The pairs go out with switching and with a slider's last value, not while it moves and not for a
// curtain. A last level of 0 gives the flag 0. An unknown unit is still switched, with an empty
// list. The `false` before the pairs is the setting for devices that switch by themselves.
test.each<Case>([
  [
    'a unit on',
    () => onOff(LAMP, 0, true),
    ['onoffSetWithGroups', lamp, 0, true, 0, 0, 2, false, [2, 1, 34, 1, 170, 1]],
  ],
  ['an unknown unit', () => onOff(LAMP, 7, true), ['onoffSetWithGroups', lamp, 7, true, 0, 0, 2, false, []]],
  ['a group on', () => onOffGroup(170, true), ['onoffSetGroupWithGroups', 170, true, 0, 0, 0, false, both(1)]],
  [
    'a group with a lamp that takes no part',
    () => onOffGroup(180, true),
    ['onoffSetGroupWithGroups', 180, true, 0, 0, 0, false, []],
  ],
  ['a moving slider', () => level(LAMP, 0, 50, 0), ['levelSet', lamp, 0, 32750, 800, 0, 0]],
  ['its last value', () => level(LAMP, 0, 0, 1), ['levelSetWithGroups', lamp, 0, 0, 0, 0, 2, [2, 0, 34, 0, 170, 0]]],
  ['a curtain', () => level(CURTAIN, 0, 50, 1), ['levelSet', curtain, 0, 32750, 0, 0, 2]],
  ['a group, moving', () => levelGroup(170, 50, 0), ['levelSetGroup', 170, 32750, 800, 0, 0]],
  ['a group', () => levelGroup(170, 50, 1), ['levelSetGroupWithGroups', 170, 32750, 0, 0, 0, both(1)]],
])('one command for all lights: %s', (...args) => {
  DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES_LIGHTS = true;
  run(...args);
});

test('a group has to answer while devices are still missing from the report', () => {
  // Reads the last argument of the newest call, so earlier calls needn't be cleared.
  const ack = () => {
    levelGroup(170, 50, 1);
    return calls.at(-1)?.at(-1);
  };
  constant.ALL_DEVICES_NUM = report.length + 1;
  constant.PING_STATUS = 0;
  expect(ack()).toBe(1);
  // The count still says that one device is missing; the finished ping alone brings the
  // acknowledgement back to 0.
  constant.PING_STATUS = constant.PING_FINISH;
  expect(ack()).toBe(0);
});

test('status reports wait while a slider moves', () => {
  level(LAMP, 0, 50, 0);
  expect(constant.SLIDER_IS_MOVE).toBe(true);
  // Another command than the one that began the movement ends it, so the flag has to be shared
  // between them.
  hSL(LAMP, 0, 50, 0, 0, 1);
  expect(constant.SLIDER_IS_MOVE).toBe(false);
});

test('through the cloud a slider sends only its last level', () => {
  // beforeEach doesn't restore this switch, so the test sets it back itself at its end.
  RemoteUtil.setDataTransmitByBLE(false);
  const sent = recordCalls();
  for (const type of [0, 1]) {
    MeshUtil.level(LAMP, 0, 40, type);
    MeshUtil.levelGroup(2, 40, type);
  }
  // Two commands with two types are four attempts, and the two with type 0 must be dropped.
  expect(sent).toHaveLength(2);
  RemoteUtil.setDataTransmitByBLE(true);
});
