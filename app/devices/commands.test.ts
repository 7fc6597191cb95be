/*
 * Checks device messages byte by byte in both directions: what the helpers hand to the mesh, and
 * what their readers make of an answer. Sending tests share one array of recorded calls, where a
 * call is the method name followed by its arguments, and compare it with literal bytes. Reading
 * tests pass byte arrays straight to the readers and need no recorded call. The round trip joins
 * the two: it takes the bytes just sent, turns them into an answer and expects the same settings
 * back. The array and the device list are reset before each test, so tests don't depend on their
 * order.
 */
import { constant } from '../core/constant';
import { SyncStorage } from '../core/SyncStorage';
import { device } from '../mesh/testing';
import { VendorUmbrix } from '../mesh/vendor/VendorUmbrix';
import { recordCalls } from '../platform/mesh/testing';
import { CurtainUtil } from './CurtainUtil';
import { GateWayUtil } from './GateWayUtil';
import { readIpInfo } from './gatewayAddress';
import { LowPowerUtil } from './LowPowerUtil';
import { LightUtil } from './lamps/LightUtil';
import { PinUtil } from './lamps/PinUtil';
import { SensorUtil } from './SensorUtil';
import { SwitchUtil } from './SwitchUtil';

const A = 'AA:BB:CC:DD:EE:FF';
/**
 * The bytes of `A` in reverse order, as the recorded calls carry them. It shares no value with
 * `vAddr`, so an expected call also proves which of the two addresses a helper chose.
 */
const address = [0xff, 0xee, 0xdd, 0xcc, 0xbb, 0xaa];
const vAddr = [1, 2, 3, 4];

const calls = recordCalls();

beforeEach(() => {
  // Emptied in place, because the recorder keeps writing to this same array.
  calls.length = 0;
  // The device is in the report with a virtual address, so a helper that prefers that one sends to
  // `vAddr` and the others to `address`.
  constant.ALL_DEVICES = [device(A, 94, { vAddr })];
  // Stored as text, and restored here because a later test sets both to zero. The row 'place'
  // expects them as 32-bit floats, low byte first: -39.9 is 0xc21f999a, sent as 0x9a, 0x99, 0x1f,
  // 0xc2.
  SyncStorage.putValue('longitude', '116.40739');
  SyncStorage.putValue('latitude', '-39.9');
});

const vendor = (op: number, bytes: number[], to = address) => ['vendorSend', to, 0, op, bytes];
const brand = (bytes: number[], to = address) => vendor(5, bytes, to);
const red = [255, 0, 0] as const;
const blue = [0, 0, 255] as const;

// The sends are wrapped in functions so that they run inside the test, after `beforeEach` has set
// the device and the position. Multi-byte numbers go low byte first: 25000 is 0x61a8, sent as
// 0xa8, 0x61, 0, 0. Clearing the name of key 5 uses area 5 % 4 = 1, 0xf1000, sent as 0, 0x10,
// 0x0f, 0. Text lengths count bytes, so 'é' has length 2, and a server type of -1 leaves the type
// out.
test.each<[what: string, send: () => unknown, call: unknown[]]>([
  ['switch vibration', () => SwitchUtil.setSwitchVibrate(A, false), brand([8, 0, 0])],
  ['switch motion', () => SwitchUtil.setSwitchMotion(A, true), brand([9, 1, 0])],
  ['orange keys', () => SwitchUtil.setSwitchColor(A, true), brand([33, 0, 1])],
  ['white keys', () => SwitchUtil.setSwitchColor(A, false), brand([33, 1, 0])],
  ['back-light', () => SwitchUtil.setSwitchBgRGB(A, [...red]), brand([90, 0, ...Array(8).fill(red).flat()])],
  ['two colours', () => SwitchUtil.setLCSwitchRGB(A, [...red], [...blue]), brand([126, ...red, ...blue])],
  ['child lock', () => SwitchUtil.setLockTime(A, 0, 0, 24, 0), brand([69, 0, 0, 24, 0])],
  ['state of the lock', () => SwitchUtil.getLock(A), brand([71])],
  ['names of the keys', () => SwitchUtil.refreshSwBtnName(A), vendor(24, [3])],
  ['no name', () => SwitchUtil.clearSwBtnName(A, 5), vendor(24, [0, 0, 0x10, 0x0f, 0])],
  ['a short name', () => SwitchUtil.setSwBtnName(A, 2, 'TV'), vendor(24, [1, 2, 0, 2, 84, 86])],
  ['groups of a sensor', () => VendorUmbrix.getZeltoGroup(A), brand([15])],
  ['battery', () => SwitchUtil.getBattery(A), ['getBattery', address]],

  ['sleep', () => LowPowerUtil.setLowPowerSleep(A), ['lowPowerGoSleep', address, 3]],
  ['counters', () => LowPowerUtil.getLowPowerOperatingStatus(A), brand([134])],

  ['stroke', () => CurtainUtil.clearCurtainStroke(A), brand([43])],
  ['roller curtain', () => CurtainUtil.stopRollerCurtainStroke(A), brand([85, 3, 3])],
  ['lower limit', () => CurtainUtil.setRollerCurtainStrokeDown(A), brand([85, 3, 9, 2])],
  ['angle', () => CurtainUtil.setCurtainAngle(A, 90), ['powerupStateSet', address, 1, [3, 0, 0xff, 0x7f], 0]],
  ['wiring', () => PinUtil.setPin(A, [1, 2, 3, 4, 5]), brand([66, 1, 2, 3, 4, 5])],

  ['frequency', () => LightUtil.setLightFreq(A, 25000), brand([82, 0xa8, 0x61, 0, 0])],
  ['power', () => LightUtil.setLightPower(A, [0, 18]), vendor(98257, [2, 3, 0, 1, 0, 0, 18, 0, ...Array(28).fill(0)])],
  ['no power', () => LightUtil.setLightPower(A, [0]), vendor(98257, [0, 3, 0, 1, ...Array(32).fill(0)])],
  ['a fine level', () => LightUtil.deepControl(false, A, 1, 200, 1), ['levelSet', address, 1, 200, 0, 0, 2]],
  ['that of a group', () => LightUtil.deepControl(true, '7', 0, 200, 0), ['levelSetGroup', 7, 200, 800, 0, 0]],
  ['clock', () => LightUtil.getLightTime(A, 1), ['timeGet', address, 1]],
  ['history', () => LightUtil.getStatusChangeHistory(A), ['getStatusChangeHistory', address]],
  ['place', () => LightUtil.setLightLocation(A), vendor(33, [1, 0x97, 0xd0, 0xe8, 0x42, 0x9a, 0x99, 0x1f, 0xc2])],
  ['sun chase', () => LightUtil.setChaseMode(A, true, 300), vendor(33, [4, 1, 0x2c, 1])],
  ['sun chase angle', () => LightUtil.setChaseHAngle(A, 300), vendor(33, [20, 0x2c, 1])],

  [
    'sensor times',
    () => SensorUtil.sensorSetTimeAndLevelNew(A, 1, 1, 30, 0, 60),
    ['sensorMotionStepSettingSet', address, 1, 1, 30, 0, 0, 0, 0, 10, 32750, 0, 60, 0],
  ],
  [
    'sensor steps',
    () => SensorUtil.sensorSetTimeAndLevel(A, 1, 1, 30, 4, 5, 6, 7, 60),
    ['sensorMotionStepSettingSet', vAddr, 1, 1, 30, 4, 5, 6, 7, 10, 32750, 0, 60, 1],
  ],
  ['radar', () => SensorUtil.getSeptumSensor(A), brand([111])],
  ['radar, the longer form', () => SensorUtil.getSeptumSensor(A, 0), brand([111, 0])],
  ['presence, the longer form', () => SensorUtil.getZelto24GSensor(A, 0), brand([114, 0])],
  ['sensor off', () => SensorUtil.sensorMotionSettingOnOff(A, 0, true), ['sensorSettingOnoffSet', vAddr, 0, 1, 0, 0]],
  ['learning', () => SensorUtil.setSensoSelf(A), brand([45], vAddr)],
  ['link', () => SensorUtil.getSensorSettingNew(A), vendor(32761, [0], vAddr)],
  ['climate', () => SensorUtil.getSensorTempHumidity(A), vendor(0, [0, 1, 3, 0, 0, 0, 9, 0x85, 0xcc])],

  ['Wi-Fi', () => GateWayUtil.setWifiGateway(A, 'é', ''), vendor(12, [0, 2, 0xc3, 0xa9, 0], vAddr)],
  ['server', () => GateWayUtil.setWifiServer(A, 'a', '18', -1), vendor(12, [6, 1, 97, 2, 49, 56], vAddr)],
  ['typed server', () => GateWayUtil.setWifiServer(A, 'a', '18', 2), vendor(12, [6, 1, 97, 2, 49, 56, 1, 2], vAddr)],
  ['firmware', () => GateWayUtil.updateBridge(A, 'ab'), vendor(12, [16, 97, 98])],
  ['restart', () => GateWayUtil.rebootBridge(A), vendor(-31289, [])],
  ['pairing', () => GateWayUtil.resetHomeKit(A), brand([38])],
])('%s', (_, send, call) => {
  send();
  // Comparing the whole array also fails when a helper sends a second message.
  expect(calls).toEqual([call]);
});

/** The same settings, written and read back with the status in between. */
const answer = (data: number[], status = 254) => [data[0] + 1, status, ...data.slice(1)].map(b => (b << 24) >> 24);
/**
 * The bytes are the fifth item of a `vendorSend` call. Only the first call is looked at, so a test
 * that sends again must empty `calls` before it.
 */
const sent = () => calls[0][4] as number[];

test('a battery sensor that is in the report is still addressed by its public address', () => {
  // Product 58 takes the battery branch of `sensorAddress`. With product 94 the same learning
  // command goes to `vAddr`, as the row 'learning' shows.
  constant.ALL_DEVICES = [device(A, 58, { vAddr })];
  SensorUtil.setSensoSelf(A);
  SensorUtil.setSensorBySelf(A, 3);
  expect(calls.map(([, to]) => to)).toEqual([address, address]);
});

test('a long name of a key travels in two pieces', () => {
  SwitchUtil.setSwBtnName(A, 1, 'Hall');
  // 'Hall' has four characters, more than the two of a first piece, so 'Ha' goes as sequence 0 and
  // 'll' as sequence 1. Both carry the full count of 4. 'TV' in the table above just fits into one
  // piece.
  expect(calls).toEqual([vendor(24, [1, 1, 0, 4, 72, 97]), vendor(24, [1, 1, 1, 4, 108, 108])]);
});

test('settings read back as they were written', () => {
  const radar = {
    sensitivity: 7,
    detectionRange: 400,
    shieldingDistance: 200,
    filterTime: 1000,
    departureDelay: 1500,
    admissionSensitivity: 9,
    entryIndentation: 60,
  };
  SensorUtil.setSeptumSensor(A, radar);
  // Two-byte fields go low byte first: 400 is 0x190, sent as 0x90, 1, and 1500 is 0x5dc, sent as
  // 0xdc, 5. The sensitivities take one byte, so a change of width would shift what follows.
  expect(sent()).toEqual([112, 7, 0x90, 1, 200, 0, 0xe8, 3, 0xdc, 5, 9, 60, 0]);
  expect(SensorUtil.readSeptumSensor(answer(sent()))).toEqual(radar);
  // An answer that ends after its second byte gives undefined, not settings with empty fields.
  expect(SensorUtil.readSeptumSensor([113, 0])).toBeUndefined();

  // Without this, `sent` would still return the radar message.
  calls.length = 0;
  const presence = { detectionRange: 100, delayTime: 300, presence: 1, motion: 0, isHigh: 1 };
  SensorUtil.setZelto24GSensor(A, presence);
  expect(sent()).toEqual([115, 100, 0x2c, 1, 1, 0, 1]);
  expect(SensorUtil.readZelto24GSensor(answer(sent()))).toEqual(presence);
});

// The reads run while the table is built, before `beforeEach`, so they can't rely on the device
// list or the storage. Bytes come signed, and -1, 0, -128 must read as 255, 0, 128. In the climate
// row 1, -12 is 500 tenths, or 50 percent, and -1, -50 is 0xffce, which is -50 tenths, or -5
// degrees. The counters end in two spare bytes, too few for another count, which are dropped.
test.each<[what: string, read: unknown, value: unknown]>([
  ['key colour', SwitchUtil.readSwitchColor([34, 0, 1]), true],
  ['back-light', SwitchUtil.readSwitchBgRGB([91, -2, 0, ...Array(8).fill([-1, 0, -128]).flat()]), [255, 0, 128]],
  ['back-light of other panels', SwitchUtil.readSwitchBgRGB([91, -2, 0, 1, 2, 3]), undefined],
  ['two colours', SwitchUtil.readLCSwitchRGB([127, -2, ...red, 0, 0, -1]), { keys: red, backLight: blue }],
  ['child lock', SwitchUtil.readLockTime([70, -2, 22, 30, 6, 0]), [22, 30, 6, 0]],
  ['cut-off child lock', SwitchUtil.readLockTime([70, -2, 22]), undefined],
  [
    'counters',
    LowPowerUtil.readOperatingStatus([135, -56, 0, 0, 0, 16, 14, 0, 0, 5, 0, 0, 0, 6, 1]),
    { awake: 200, total: 3600, presses: [5] },
  ],
  ['angle', CurtainUtil.readCurtainAngle([3, 0, -1, 127]), 90],
  ['wiring', PinUtil.readPin([67, -2, 1, 2, 2, 1]), [1, 2, 2, 1]],
  ['frequency', LightUtil.readLightFreq([83, -2, -88, 97, 0, 0]), 25000],
  ['power', LightUtil.readLightPower([2, 3, 0, 1, 0, 0, 18, 0], 1), 18],
  ['no power', LightUtil.readLightPower([0, 3, 0, 1, 0, 0, 18, 0], 1), 0],
  [
    'climate',
    SensorUtil.readTempHumidity([0, 1, 3, 18, 1, -12, -1, -50, ...Array(10).fill(0), 0, 0, 1, 44]),
    {
      humidity: 50,
      temperature: -5,
      lux: 300,
    },
  ],
  ['sun chase', LightUtil.readChaseMode([5, -2, 1, 44, 1]), { isOn: true, speed: 300 }],
  ['an error', LightUtil.readChaseMode([5, 3]), undefined],
  [
    'angles',
    LightUtil.readRunStatus([7, -2, 0, -23, 7, 3, 1, 12, 0, 0, 0, 0, -76, 66, 0, 0, 52, 66]),
    { horizontal: 90, pitch: 45 },
  ],
  [
    'run plan',
    LightUtil.readRunPlan([9, -2, 5, 0, -23, 7, 3, 1, 12, 30, 0, 0, -76, 66, 0, 0, 52, 66, 13]),
    [{ hour: 12, minute: 30, horizontal: 90, pitch: 45 }],
  ],
  ['server', GateWayUtil.readWifiServer([9, 1, 97, 2, 49, 56]), { host: 'a', port: '18', type: -1 }],
  ['typed server', GateWayUtil.readWifiServer([9, 1, 97, 2, 49, 56, 1, 2]), { host: 'a', port: '18', type: 2 }],
  ['version', GateWayUtil.readWifiVersion([15, 1, -15, 2, 7]), { appId: 0xf101, versionMajor: 2, versionMinor: 7 }],
])('reads %s', (_, read, value) => expect(read).toEqual(value));

/**
 * 90 as a 32-bit float, low byte first, in signed bytes: 0x42b40000.
 */
const ninety = [0, 0, -76, 66];

// Passes the readers themselves, not their results, since one test calls its reader again for
// every shorter length.
test.each<[what: string, read: (data: number[]) => unknown, whole: number[]]>([
  ['key colour', SwitchUtil.readSwitchColor, [34, 0, 1]],
  ['back-light', SwitchUtil.readSwitchBgRGB, [91, -2, 0, ...Array(8).fill(red).flat()]],
  ['two colours', SwitchUtil.readLCSwitchRGB, [127, -2, ...red, ...blue]],
  ['child lock', SwitchUtil.readLockTime, [70, -2, 22, 30, 6, 0]],
  ['radar', SensorUtil.readSeptumSensor, [113, -2, 7, 1, 0, 2, 0, 3, 0, 4, 0, 5, 6, 0]],
  ['presence', SensorUtil.readZelto24GSensor, [116, -2, 100, 1, 0, 1, 0, 1]],
  ['frequency', LightUtil.readLightFreq, [83, -2, -88, 97, 0, 0]],
  ['sun chase', LightUtil.readChaseMode, [5, -2, 1, 44, 1]],
  ['angles', LightUtil.readRunStatus, [7, -2, ...Array(8).fill(0), ...ninety, ...ninety]],
  ['server', GateWayUtil.readWifiServer, [9, 1, 97, 2, 49, 56]],
  ['version', GateWayUtil.readWifiVersion, [15, 1, -15, 2, 7]],
  ['address', readIpInfo, [10, 0, 0, 2]],
])('an answer about the %s that is cut off is none', (_, read, whole) => {
  // Needed first: a reader that always gave undefined would pass the loop below.
  expect(read(whole)).toBeDefined();
  // The keys run from 0 to one less than the length, so this covers the empty answer up to the one
  // that lacks just its last byte.
  for (const end of whole.keys()) expect(read(whole.slice(0, end))).toBeUndefined();
});

test('an angle that a light does not know is not a number', () => {
  // Four bytes of -1 are 0xffffffff, which is NaN as a float. The reader must turn it into
  // undefined and still deliver the other angle.
  const status = [7, -2, ...Array(8).fill(0), ...ninety, -1, -1, -1, -1];
  expect(LightUtil.readRunStatus(status)).toEqual({ horizontal: 90, pitch: undefined });
});

test('a text that is too long for a gateway is refused', () => {
  // 128 characters, but 256 bytes in UTF-8, one more than a length byte can hold. A check that
  // counted characters would let it through.
  expect(GateWayUtil.setWifiGateway(A, 'home', 'é'.repeat(128))).toBe(false);
  expect(GateWayUtil.setWifiServer(A, 'h'.repeat(256), '1883', 2)).toBe(false);
  expect(calls).toEqual([]);
});

test('without a position the sun can’t be followed', () => {
  // Zero for both coordinates counts as no position, so nothing is sent.
  SyncStorage.putValue('longitude', '0');
  SyncStorage.putValue('latitude', '0');
  LightUtil.setLightLocation(A);
  expect(calls).toEqual([]);
});

test('a light program goes out in pages of five steps', () => {
  LightUtil.startSunRiseSetLight(A, 178, 32771);
  const pages = calls.filter(([name]) => name === 'lightModeConfigSet');
  // Slicing the calls from here on proves that the pages go out before anything else, followed by
  // exactly two calls.
  const last = pages.length;
  expect(pages[0].slice(0, 4)).toEqual(['lightModeConfigSet', address, 1, 0]);
  expect(pages[0][4]).toHaveLength(5);
  // Compares the keys as a list, so their order in the JSON text matters too.
  expect(Object.keys(JSON.parse((pages[0][4] as string[])[0]))).toEqual([
    'func',
    'value',
    'transitionTime',
    'waitTime',
  ]);
  // The first call after the pages lists them by number from 1, each followed by 0: three pages
  // would give 1, 0, 2, 0, 3, 0. The control call has to come last.
  expect(calls.slice(last)).toEqual([
    ['lightModeConfigMixSet', address, 0, 255, pages.flatMap((_, i) => [i + 1, 0]), 1],
    ['lightModeControl', address, 1, 0, 1],
  ]);
});

describe('the usual keys of a new battery panel', () => {
  // Not zero, so that the last byte of a message can tell a room from none.
  const ROOM = 7;
  // Programs one key and returns the part of the message that says what the key does, or undefined
  // when the panel has no usual function for it. It also checks that the returned boolean agrees
  // with what was sent.
  const release = (pid: number, key: number) => {
    calls.length = 0;
    const isSent = LowPowerUtil.sendButtonSetting(A, key, ROOM, pid, 32771);
    expect(calls).toHaveLength(isSent ? 1 : 0);
    if (!isSent) return undefined;
    const config = sent();
    // The remainder by 128 ignores the top bit of the second byte. When it is 3, the message must
    // end with the room, otherwise with 0.
    expect([config[0], config.at(-1)]).toEqual([key, config[1] % 128 === 3 ? ROOM : 0]);
    // In the first form byte 35 holds the length of the part that starts at byte 36. In the other
    // form everything after the first two bytes is returned.
    return config[1] % 128 === 3 ? config.slice(36, 36 + config[35]) : config.slice(2);
  };

  test('with eleven keys', () => {
    expect(release(123, 2)).toEqual([0x6c, 3, 0x96, 0x19, 0, 0]);
    // Key 4 is missing from the table of eleven keys, so `sendBinding` returns false before it
    // builds a message.
    expect(release(123, 4)).toBeUndefined();
  });

  test('with six keys', () => {
    // The room is inside the command here. 0xee, 0x7f is 32750, made from level 50, and 0xff, 0x7f
    // is the temperature 32767. The leading 10 counts the bytes after it.
    expect(release(127, 0)).toEqual([10, 5, ROOM, 0x92, 3, 0xee, 0x7f, 0xff, 0x7f, 0, 0]);
    expect(release(127, 4)).toEqual([3, 5, 1]);
    expect(release(127, 10)).toBeUndefined();
    // The refused key 10 has left `calls` empty, so the next two sends are its only entries.
    LowPowerUtil.sendButtonSetting(A, 6, ROOM, 127, 32771);
    LowPowerUtil.sendUmbrixButtonSetting(A, 6, ROOM);
    // Comparing both with the first demands two identical calls: this panel and the fixed six-key
    // layout give key 6 the same function.
    expect(calls).toEqual([calls[0], calls[0]]);
  });
});
