/*
 * Checks a sensor's configuration in both directions. `written` runs a sender and gives the bytes
 * it sent as hexadecimal text; `read` turns such text into signed bytes and parses it back into
 * targets and a mode. Most tests use one text for both, so writer and reader are held to the same
 * layout.
 */
import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import type { ButtonTarget } from '../core/home/deviceTypes';
import { DeviceFunctionUtil } from '../mesh/DeviceFunctionUtil';
import { recordCalls } from '../platform/mesh/testing';
import { SensorUtil } from './SensorUtil';
import { groupModeSensor, initSensorSetting, multiCmdDevicesGroup, SensorModeConstant } from './sensorLink';

const SENSOR = '01:02:03:04:05:06';
const LAMP = 'AA:BB:CC:DD:EE:FF';
const { SENSOR_MODE_EXIT, SENSOR_MODE_NO_ONE } = SensorModeConstant;

const calls = recordCalls();

/** The configuration that a call writes, as hexadecimal text. */
function written(send: () => boolean) {
  calls.length = 0;
  // `send()` runs before `calls.length` is looked at, so its result must be true exactly when one
  // message went out. A refused configuration gives false and an empty list.
  expect(send()).toBe(calls.length === 1);
  return calls.map(call => {
    expect(call.slice(0, 4)).toEqual(['vendorSend', [6, 5, 4, 3, 2, 1], 0, 32762]);
    return BleUtil.byte2HexStr(call[4] as number[]);
  });
}

/** A device answers with what was written, in signed bytes. */
const read = (hex: string) => initSensorSetting({ data: (BleUtil.str2Bytes(hex) ?? []).map(b => (b << 24) >> 24) });

beforeEach(() => {
  // One test below turns this on, and it changes the second byte of a configuration.
  DeviceFunctionUtil.IS_SYNC_CONTROL = false;
});

const lamp: ButtonTarget = { controlId: LAMP, index: 2, isGroup: false };
const group: ButtonTarget = { controlId: 161, index: 0, isGroup: true };
/**
 * Fits both colour and white. The temperature decides: 3000 gives the white function, and -1 with
 * a `deltaUv` of 0 gives the colour one.
 */
const white = { isHsl: true, isCtl: true, isLevel: true, onOff: true, level: 100, temperature: 3000, deltaUv: 0 };
const unit = 'ffeeddccbbaa0400';
/**
 * Three numbers, low byte first: 30 for the first step, then the dimmed step with 10 and the level
 * 32750, which is 50 %.
 */
const times = '1e000a00ee7f';

// An entry begins with the count of the bytes after it. For white that is 0x17 or 23: one for the
// kind, eight for the unit, two for the function, six for its values and six for the times.
// Reading goes by the stored function, so `isHsl` comes back false for white.
test.each<[what: string, target: ButtonTarget, entry: string, target: object]>([
  ['white', { ...lamp, ...white }, `1704${unit}6e04ffffb80b0000${times}`, { isHsl: false, temperature: 3000, hue: -1 }],
  [
    'colour',
    { ...lamp, ...white, temperature: -1, hue: 0x1234, saturation: 65535 },
    `1704${unit}6f04ffff3412ffff${times}`,
    { isHsl: true, hue: 0x1234, saturation: 65535, temperature: -1, level: 100 },
  ],
  ['a level', { ...lamp, isLevel: true, level: 50 }, `1304${unit}6d04ee7f${times}`, { isLevel: true, level: 50 }],
  ['on', { ...group, onOff: true }, `0b05a16c0401${times}`, { isLevel: false, onOff: true }],
  ['off', { ...group, onOff: false }, `0b05a16c0400${times}`, { isLevel: false, onOff: false }],
])('a sensor can drive a target to %s', (_, target, entry, expected) => {
  const config = `0004${entry}`;
  expect(written(() => SensorUtil.sensorLinkDeviceNew(SENSOR, [target], SENSOR_MODE_EXIT, 30))).toEqual([config]);
  const { controlId, index, isGroup } = target;
  expect(read(config)).toEqual({
    mode: SENSOR_MODE_EXIT,
    controlData: [
      expect.objectContaining({ controlId, index, isGroup, name: String(controlId), step1Time: 30, ...expected }),
    ],
  });
});

test('without anybody there the targets only go out', () => {
  // The lamp is written before the group although it is given after it. Synchronous control turns
  // the second byte from 04 into 84, and the reader still recognises the mode.
  const config = `00840d04${unit}71041e000605a171041e00`;
  DeviceFunctionUtil.IS_SYNC_CONTROL = true;
  expect(written(() => SensorUtil.sensorLinkDeviceNew(SENSOR, [group, lamp], SENSOR_MODE_NO_ONE, 30))).toEqual([
    config,
  ]);
  const { mode, controlData } = read(config);
  expect(mode).toBe(SENSOR_MODE_NO_ONE);
  expect(controlData.map(({ controlId, onOff, step1Time }) => [controlId, onOff, step1Time])).toEqual([
    [LAMP, false, 30],
    [161, false, 30],
  ]);
});

test('no targets, and targets that don’t fit', () => {
  const colours = (count: number) => Array.from({ length: count }, () => ({ ...lamp, ...white }));
  expect(multiCmdDevicesGroup([], SENSOR_MODE_NO_ONE, 30)).toEqual([0, 255, 0]);
  expect(read('00ff00')).toEqual({ controlData: [], mode: SENSOR_MODE_EXIT });
  // A white entry takes 24 bytes with its length, so twelve and the two leading bytes make 290. A
  // thirteenth would make 314, and then nothing is sent.
  expect(multiCmdDevicesGroup(colours(12), SENSOR_MODE_EXIT, 30)).toHaveLength(290);
  expect(written(() => SensorUtil.sensorLinkDeviceNew(SENSOR, colours(13), SENSOR_MODE_EXIT, 30))).toEqual([]);
});

test('of two entries for one lamp the later one holds', () => {
  const level = (percent: number) => ({ ...lamp, isLevel: true, level: percent });
  const data = multiCmdDevicesGroup([level(10), level(20)], SENSOR_MODE_EXIT, 30) ?? [];
  // Both entries are in the data; the reader keeps one for each pair of id and index.
  expect(initSensorSetting({ data }).controlData.map(target => target.level)).toEqual([20]);
});

test('a scene', () => {
  const config = '00041204ffffffffffffffff7004051e000a00ee7f';
  expect(written(() => SensorUtil.sensorLinkSceneNew(SENSOR, 5, 30))).toEqual([config]);
  expect(read(config).controlData).toEqual([
    expect.objectContaining({ controlId: 5, index: 0, apperanceType: constant.SCENE_TYPE, step1Time: 30 }),
  ]);
  // A scene has a single byte in the message, so 255 is the highest number.
  expect(written(() => SensorUtil.sensorLinkSceneNew(SENSOR, 256, 30))).toEqual([]);
});

test('its own room', () => {
  const config = groupModeSensor(7);
  expect(config).toHaveLength(59);
  expect(BleUtil.byte2HexStr(config)).toBe(
    `0001020107${'00'.repeat(6)}055c04020101${'00'.repeat(9)}${'00'.repeat(18)}055c04020100${'00'.repeat(9)}`,
  );
  // Another control mode than that of target lists, so the reader finds no targets and falls back
  // to the default mode.
  expect(initSensorSetting({ data: config })).toEqual({ controlData: [], mode: SENSOR_MODE_EXIT });
});
