/*
 * Checks, byte for byte, what is sent to a panel to program or query its buttons, and how such
 * bytes are read back into a setting. A test builds the expected message as hexadecimal text, runs
 * the call through `sentBytes` and compares the two; several then feed the same bytes to
 * `UmbrixSwitchBtnConfig.read`. The tests share the `calls` array and the global device list and
 * sync flag, which are set again before each test. Newer panels come first, then the 18-byte
 * messages of older ones, then the queries.
 */
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ButtonSetting, ButtonTarget } from '../../core/home/deviceTypes';
import type { DeviceBean } from '../../platform/mesh/contract';
import { recordCalls } from '../../platform/mesh/testing';
import { DeviceFunctionUtil } from '../DeviceFunctionUtil';
import { buttonSetting, getButtonSetting, getSwitchButtonSetting } from './buttons';
import { UmbrixSwitchBtnConfig } from './UmbrixSwitchBtnConfig';

const PANEL = 'A0:00:00:00:00:01';
/**
 * The bytes of `PANEL` in reverse order, which is how an address is passed on when sending.
 */
const panelAddress = [1, 0, 0, 0, 0, 0xa0];
const LAMP = 'AA:BB:CC:DD:EE:FF';

const lamp: ButtonTarget = { controlId: LAMP, index: 1, isGroup: false, apperanceType: 'light' };
const group: ButtonTarget = { controlId: 161, index: 0, isGroup: true, apperanceType: 'light' };
const curtain: ButtonTarget = { ...lamp, index: 0, apperanceType: 'curtain' };

/**
 * A unit is its reversed address and a little-endian u16 with one bit set for its index: index 1
 * gives 1 << 1 = 2, written `0200`.
 */
const lampUnit = (mask: string) => `ffeeddccbbaa${mask}`;
/**
 * 09 counts what follows it, the type byte 02 and the eight bytes of the unit.
 */
const lampList = `0902${lampUnit('0200')}`;

const calls = recordCalls();

/** The bytes of the one message that a call sent, as hexadecimal text without blanks. */
function sentBytes(send: () => unknown) {
  // Emptied in place, because the recorder keeps adding to this same array.
  calls.length = 0;
  send();
  // The bytes are the last argument of a recorded call. A refused button gives an empty list, so
  // comparing with `[]` proves that nothing was sent.
  return calls.map(call => BleUtil.byte2HexStr(call.at(-1) as number[]));
}

/**
 * Length byte first, then the action filled up with zeros to 14 bytes: `4a0301` becomes 03, 4a0301
 * and eleven zero bytes. An empty action is 15 zero bytes.
 */
const action = (bytes: string) => (bytes.length / 2).toString(16).padStart(2, '0') + bytes.padEnd(28, '0');
/**
 * Button 0 and mode 3, then the press action, which stays empty, the hold time, and the hold and
 * release actions. That makes 50 bytes before the target lists.
 */
const oneCommand = (holdTime: string, hold: string, release: string, targets: string) =>
  `0003${action('')}${holdTime}${action(hold)}00${action(release)}${targets}`;

beforeEach(() => {
  // The profile version matters: with 25 instead of 26 the opcode for a level step is another one.
  constant.ALL_DEVICES = [{ btAddrStr: LAMP, vAddr: [1, 2, 3, 4], profileVer: 26 } as DeviceBean];
  DeviceFunctionUtil.IS_SYNC_CONTROL = false;
});

const {
  BTN_FUNC_ON,
  BTN_FUNC_OFF,
  BTN_FUNC_ONOFF_TOGGLE,
  BTN_FUNC_CUSTOM,
  BTN_FUNC_LEVEL_TOGGLE,
  BTN_FUNC_SCENE,
  BTN_FUNC_CURTAIN_STOP,
  BTN_FUNC_TEMPERATURE_TOGGLE,
  BTN_FUNC_ASTRO_FAST_SET,
  BTN_FUNC_HUE_TOGGLE,
  BTN_FUNC_LEVEL,
  BTN_FUNC_TEMPERATURE,
  BTN_FUNC_CURTAIN_ANGLE,
  BTN_FUNC_RHYTHM_DEMO,
  BTN_FUNC_RHYTHM_MODE,
  BTN_FUNC_SCENE_TOGGLE,
} = constant;

/**
 * `holdTime` is a little-endian u16 in ms, so `d007` is 2000. `lists` starts with the length of
 * all entries together: 0a for one unit (10 bytes), 0d when a group's three bytes join it.
 */
type Case = [
  func: number,
  parameter: number,
  targets: ButtonTarget[],
  holdTime: string,
  hold: string,
  release: string,
  lists: string,
  /** What the panel's answer is read as. */
  read: Partial<ButtonSetting>,
];

// Parameter 3 is plain switching, and smaller ones start a loop, whose period 3000 shows as
// `b80b`. Levels come back as percentages: 32750 is sent as `ee7f` and read as 50. On with 70 and
// the rhythm demo with 3 differ only in the last byte of the release, 46 against 48, so reading
// must tell the function from that byte.
test.each<Case>([
  [BTN_FUNC_ON, 3, [lamp], '0000', '6d0396190000', '4a0301', `0a${lampList}`, { per: 3 }],
  [BTN_FUNC_ON, 3, [lamp, group], '0000', '6c0396190000', '490301', `0d${lampList}0203a1`, { per: 3 }],
  [BTN_FUNC_ON, 3, [curtain], 'd007', '039096190000', '430301', `0a0902${lampUnit('0100')}`, { per: 3 }],
  [BTN_FUNC_ON, 2, [group], '0000', '', '0580120102b80b', '030203a1', { per: 2 }],
  [BTN_FUNC_ON, 70, [group], '0000', '', '07060146', '030203a1', { per: 70 }],
  [BTN_FUNC_OFF, 3, [lamp], '0000', '6d036ae6ffff', '4a0300', `0a${lampList}`, { per: 0 }],
  [BTN_FUNC_ONOFF_TOGGLE, 3, [lamp], '0000', '6a0396190000', '4d03', `0a${lampList}`, { per: 3 }],
  [BTN_FUNC_ONOFF_TOGGLE, 0, [lamp], '0000', '', '0580120200b80b', `0a${lampList}`, { per: 0 }],
  [BTN_FUNC_ONOFF_TOGGLE, 67, [lamp], '0000', '', '07060243', `0a${lampList}`, { per: 67 }],
  [BTN_FUNC_LEVEL_TOGGLE, 32750, [lamp], '0000', '6a03ee7f200300000000', '6a03ee7f0000', `0a${lampList}`, { per: 50 }],
  [BTN_FUNC_CURTAIN_STOP, 3, [curtain], 'e803', '0390', '0390', `0a0902${lampUnit('0100')}`, {}],
  [
    BTN_FUNC_TEMPERATURE_TOGGLE,
    65535,
    [group],
    '0000',
    'a803ffff200300000000',
    'a803ffff0000',
    '030203a1',
    { per: 100 },
  ],
  [BTN_FUNC_ASTRO_FAST_SET, 3, [lamp], '0000', '', 'fa0401', `0a${lampList}`, { per: 3 }],
  [BTN_FUNC_HUE_TOGGLE, 6553, [lamp], '0000', 'e9039919200300000000', 'e90399190000', `0a${lampList}`, { per: 10 }],
  [BTN_FUNC_LEVEL, -6550, [group], '0000', '6c036ae6ffff200300000000', '6c036ae6ffff', '030203a1', { per: -10 }],
  [
    BTN_FUNC_TEMPERATURE,
    6550,
    [lamp],
    '0000',
    'a00396190000200300000000',
    'a00396190000',
    `0a${lampList}`,
    { per: 10 },
  ],
  [BTN_FUNC_RHYTHM_DEMO, 3, [lamp], '0000', '', '07060148', `0a${lampList}`, { per: 3 }],
  [BTN_FUNC_RHYTHM_MODE, 3, [group], '0000', '', '030501', '030203a1', { per: 3 }],
])('a button with function %i and parameter %i', (func, parameter, targets, holdTime, hold, release, lists, read) => {
  const config = oneCommand(holdTime, hold, release, lists);
  expect(sentBytes(() => buttonSetting(PANEL, targets, 0, func, parameter, true, false))).toEqual([config]);

  // Turns 0 to 255 into signed bytes, 0x96 into -106, so that reading is also tried with negative
  // values and has to mask them.
  const answer = BleUtil.str2Bytes(config)?.map(byte => (byte << 24) >> 24) ?? [];
  const controlData = targets.map(({ controlId, index, isGroup }) => ({ controlId, index, isGroup }));
  expect(UmbrixSwitchBtnConfig.read(answer)).toMatchObject({ key: 0, btn: 0, func, controlData, ...read });
});

// The target has index 0, yet the expected list carries the mask `0200`, the bit of index 1.
// Opening the same curtain uses `0100`.
test('a curtain’s angle is set on its second unit', () => {
  expect(sentBytes(() => buttonSetting(PANEL, [curtain], 0, BTN_FUNC_CURTAIN_ANGLE, 65535, true, false))).toEqual([
    oneCommand('d007', '6a03ffff200300000000', '6a03ffff0000', `0a${lampList}`),
  ]);
});

test('older lamps get the older level step', () => {
  constant.ALL_DEVICES = [{ btAddrStr: LAMP, profileVer: 25 } as DeviceBean];
  // The hold action starts at 2 + 15 + 2 = 19 with its length byte, so its opcode is at 20 and 21.
  expect(UmbrixSwitchBtnConfig.oneCmdDevicesGroups(0, [lamp], BTN_FUNC_OFF, 3)?.slice(20, 22)).toEqual([0x67, 0x03]);
});

// An automatic scene is recalled on hold and has a different opcode on release; otherwise the
// release recalls it and hold stays empty.
test.each([
  [true, '0c0305', '100305', { scene: 5, sceneAuto: true }],
  [false, '', '0c0305', { scene: 5, sceneAuto: false }],
])('a scene button, automatic %s', (isAuto, hold, release, read) => {
  const config = oneCommand('e803', hold, release, '0a0902ffffffffffffffff');
  expect(sentBytes(() => buttonSetting(PANEL, [], 0, BTN_FUNC_SCENE_TOGGLE, 5, true, isAuto))).toEqual([config]);
  // Both scene functions are sent in the same form, so a toggle is read back as the plain scene
  // function.
  expect(UmbrixSwitchBtnConfig.read(BleUtil.str2Bytes(config) ?? [])).toMatchObject({ func: BTN_FUNC_SCENE, ...read });
});

test.each([
  ['on, with a fade behind it', '4a030120030000', { func: BTN_FUNC_ON, per: 3 }],
  ['a scene, with a fade behind it', '0c0309002003', { func: BTN_FUNC_SCENE, scene: 9 }],
  ['the opcode after that which stops a curtain', '0490', { func: 0 }],
])('reads a release of %s', (_, release, setting) => {
  // Without lists the text ends after exactly 50 bytes, a length that `isCutOff` accepts as
  // complete.
  const config = BleUtil.str2Bytes(oneCommand('0000', '', release, '')) ?? [];
  expect(UmbrixSwitchBtnConfig.read(config)).toMatchObject(setting);
});

test('reads the scene of a button for a single unit, and nothing from an empty answer', () => {
  // Drops the button and mode bytes, so that the same actions can follow a header with mode 0, the
  // unit length 8 and eight address bytes.
  const [, , ...slots] = BleUtil.str2Bytes(oneCommand('0000', '', '0c0309002003', '')) ?? [];
  expect(UmbrixSwitchBtnConfig.read([0, 0, 8, ...Array(8).fill(1), ...slots])).toMatchObject({ scene: 9 });
  expect(UmbrixSwitchBtnConfig.read([])).toBeUndefined();
});

test('a button can give every target its own state', () => {
  // -1 means that the lamp has no such value: with hue -1 the temperature 4000 is sent (`a00f`),
  // with temperature -1 the hue 0x1234 (`3412`).
  const white = { isHsl: true, isCtl: true, isLevel: true, onOff: true, level: 100, temperature: 4000, hue: -1 };
  const targets: ButtonTarget[] = [
    { ...group, isLevel: true, onOff: true, level: 50 },
    { ...lamp, ...white },
    { ...lamp, index: 3, ...white, temperature: -1, hue: 0x1234 },
    { ...lamp, index: 0, onOff: true },
  ];
  // The group was passed first but comes last, since units are written before groups. The mode
  // byte 84 is 4 plus the 128 that marks synchronised control.
  const config = [
    '0084',
    `1104${lampUnit('0200')}9203ffffa00f0000`,
    `1104${lampUnit('0800')}d203ffff34120000`,
    `1104${lampUnit('0100')}4203010000000000`,
    '0a05a16203ee7f00000000',
  ].join('');
  DeviceFunctionUtil.IS_SYNC_CONTROL = true;
  expect(sentBytes(() => buttonSetting(PANEL, targets, 0, BTN_FUNC_CUSTOM, 3, true, false))).toEqual([config]);
  expect(UmbrixSwitchBtnConfig.read(BleUtil.str2Bytes(config) ?? [])).toMatchObject({
    func: BTN_FUNC_CUSTOM,
    controlData: [
      { controlId: LAMP, index: 1, isGroup: false, isHsl: false, isCtl: true, level: 100, temperature: 4000, hue: -1 },
      { controlId: LAMP, index: 3, isHsl: true, level: 100, temperature: -1, hue: 0x1234 },
      { controlId: LAMP, index: 0, isLevel: false, onOff: true },
      { controlId: 161, index: 0, isGroup: true, isCtl: false, isLevel: true, level: 50, onOff: true },
    ],
  });
});

test('what doesn’t fit into a button is refused whole', () => {
  const many = (count: number) => Array.from({ length: count }, () => lamp);
  // Returns a function, so that the call runs inside `sentBytes`, after the recorder has been
  // emptied.
  const program = (targets: ButtonTarget[], func: number, parameter: number) => () =>
    expect(buttonSetting(PANEL, targets, 0, func, parameter, true, true)).toBe(false);
  expect(sentBytes(program(many(31), BTN_FUNC_ON, 3))).toEqual([]);
  expect(sentBytes(program(many(17), BTN_FUNC_CUSTOM, 3))).toEqual([]);
  expect(sentBytes(program([], BTN_FUNC_SCENE, 256))).toEqual([]);
  // 30 lamps take 50 + 1 + 2 + 30 × 8 = 293 bytes; one more would make 301, above the limit of
  // 300.
  expect(UmbrixSwitchBtnConfig.oneCmdDevicesGroups(0, many(30), BTN_FUNC_ON, 3)).toHaveLength(293);
});

// Sub-opcode, button, function code, acknowledged, kind of target, seven target bytes and six
// parameter bytes. A curtain adds 13 to the function, so on becomes 0e. Scene ids above 9999 get
// code 13 instead of 14, and groups are preceded by their number, as in `02a1a2`.
test.each([
  ['a lamp on', [lamp], BTN_FUNC_ON, 3, '0000070100ffeeddccbbaa02000000000000'],
  ['a loop', [lamp], BTN_FUNC_ON, 1, '0000150100ffeeddccbbaa020100b80b0000'],
  ['a curtain to open', [curtain], BTN_FUNC_ON, 3, '00000e0100ffeeddccbbaa01000000000000'],
  [
    'groups to a level',
    [group, { ...group, controlId: '162' }],
    BTN_FUNC_LEVEL,
    -6550,
    '00000b000102a1a20000000000006ae6ffff',
  ],
  ['a temperature', [lamp], BTN_FUNC_TEMPERATURE_TOGGLE, 32767, '00000d0100ffeeddccbbaa020000ff7f0000'],
  ['a scene', [], BTN_FUNC_SCENE, 5, '0000140001ff000000000000050000000000'],
  ['a scene of the cloud', [], BTN_FUNC_SCENE, 12000, '0000130001ff000000000000e02e00000000'],
])('an older panel’s button for %s', (_, targets, func, parameter, config) => {
  expect(sentBytes(() => buttonSetting(PANEL, targets, 0, func, parameter, false, false))).toEqual([config]);
});

// One target byte is the number of groups, which leaves room for six. A unit fills all seven, so
// it must be alone.
test.each([
  ['seven groups', Array<typeof group>(7).fill(group)],
  ['two units', [lamp, lamp]],
  ['a unit beside a group', [group, lamp]],
])('an older panel’s button doesn’t hold %s', (_, targets) => {
  expect(sentBytes(() => buttonSetting(PANEL, targets, 0, BTN_FUNC_CUSTOM, 3, false, false))).toEqual([]);
});

test('panels are asked in the way that they know', () => {
  const panel = { btAddrStr: PANEL, vAddr: [9, 9, 9, 9], companyId: 32771 };
  const ask = (appId: number, productId: number) => {
    constant.ALL_DEVICES = [{ ...panel, appId, productId } as DeviceBean];
    calls.length = 0;
    getButtonSetting(PANEL);
    // A copy, because the next call of `ask` empties the shared array.
    return [...calls];
  };
  const readSettings = ['vendorSend', panelAddress, 0, 5, [10]];
  // The order counts: the buttons are asked for first, then the settings, and those only for a
  // product with background brightness.
  expect(ask(61699, 50)).toEqual([['getUmbrixSwConfig', panelAddress], readSettings]);
  expect(ask(61725, 127)).toEqual([['vendorSend', panelAddress, 0, 5, [1]]]);

  calls.length = 0;
  getSwitchButtonSetting(PANEL, 2);
  expect(calls).toEqual([['vendorSend', panelAddress, 0, 32761, [2]]]);
});
