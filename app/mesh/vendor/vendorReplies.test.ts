/*
 * Feeds replies to `MeshUtil.onVendorDataReceived` and checks what comes of them: events for the
 * screens, calls to the mesh, toasts and changes to the home. `events` and `calls` keep the order
 * in which things happen, so comparing them whole also checks that order. They are shared by the
 * tests and emptied before each one, as are the toast, the device report and the home. Input bytes
 * may be signed, as -2 for 254, while the expected ones are 0 to 255.
 */
import { HttpUtils } from '../../cloud/HttpUtils';
import { constant } from '../../core/constant';
import { type AppEvents, appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { toast } from '../../core/screen/ToastUtil';
import { recordCalls } from '../../platform/mesh/testing';
import { MeshUtil } from '../MeshUtil';
import { device, enterHome, entry } from '../testing';

const A = 'AA:BB:CC:DD:EE:FF';
/**
 * The bytes of `A` from last to first and signed: -1 is 0xFF, -86 is 0xAA.
 */
const addr = [-1, -18, -35, -52, -69, -86];
const vAddr = [1, 2, 3, 4];
/**
 * As an unsigned 16-bit number this is 32773, the opcode under which the brand's replies are
 * looked up.
 */
const BRAND = -32763;

const calls = recordCalls();
const events: [name: string, payload: unknown][] = [];
const emit = appEvents.emit.bind(appEvents);
// Records the event and still passes it on, so listeners run as usual. The real `emit` was bound
// before the spy took its place; calling `appEvents.emit` in here would never end.
jest.spyOn(appEvents, 'emit').mockImplementation((name, payload) => {
  events.push([name, payload]);
  emit(name, payload);
});

beforeEach(() => {
  constant.ALL_DEVICES = [device(A, 69, { vAddr })];
  enterHome();
  toast.set(undefined);
  calls.length = 0;
  events.length = 0;
});

const receive = (opcode: number, data: number[], source = { addr, srcType: 2 }) =>
  MeshUtil.onVendorDataReceived({ ...source, opcode, data });

test.each<[opcode: number, names: (keyof AppEvents)[]]>([
  [0x8000, ['sensor_temp_humidity_setting']],
  [0x800c, ['gate_way_setting']],
  [0x800e, ['get_orvine_timer_mode']],
  [0x8014, ['robot_setting']],
  [0x8021, ['light_chase_setting']],
  [0xffd3, ['get_orvine_energy_setting', 'light_power_setting']],
  [0xffd5, ['get_orvine_energy_data']],
  [0xfff5, ['get_robot_data']],
  [0x9999, ['get_orvine_sensor']],
])('replies of opcode %i are passed on', (opcode, names) => {
  // The shifts make the opcode a signed 16-bit number, as 0x8000 becomes -32768, so the lookup has
  // to mask it. 0x9999 has no handler of its own and shows where unknown opcodes go.
  receive((opcode << 16) >> 16, [1, -2]);
  expect(events).toEqual(names.map(name => [name, expect.objectContaining({ addr, srcType: 2, data: [1, 254] })]));
});

const from = { addr, srcType: 2 };

// Numbers of two bytes have the low byte first: -68, 2 is 188 + 2 * 256 = 700, and 44, 1 is 300.
// The back-light's -18, 127 is 32750, told as 50 percent. An empty list means that the reply must
// stay silent, as with a bare status or an unknown first byte.
test.each<[what: string, data: number[], emitted: [keyof AppEvents, unknown][]]>([
  [
    'panel settings',
    [11, -18, 127, 0, 0, 1, 0, 44, 1],
    [
      ['bg_normal_level', { ...from, level: 50 }],
      ['motion_duration', { ...from, duration: 300 }],
      ['switch_vibrate', { ...from, level: 1 }],
    ],
  ],
  [
    'a back-light window',
    [14, 0, 22, 30, 6, 0],
    [['bg_time', { ...from, startHour: 22, startMinute: 30, endHour: 6, endMinute: 0 }]],
  ],
  ['a linked scene', [25, -2, 1, -56, 0], [['get_link_scene', { ...from, status: 254, mode: 1, sceneId: 200 }]]],
  ['a product id', [31, -2, 0x34, 0x12], [['get_pwm_pid', { ...from, pid: 0x1234 }]]],
  ['a current', [37, -2, -68, 2], [['get_current', { ...from, current: 700 }]]],
  ['an accepted current', [37, 0], []],
  ['an indicator', [42, -2, 1], [['get_indicator_led', { ...from, status: 254, onOff: 1 }]]],
  ['a child lock', [73, 0], [['switch_lock_state', expect.objectContaining({ ...from, data: [73, 0] })]]],
  ['low power counters', [-121, 1], [['low_power_operating_status', expect.objectContaining({ data: [135, 1] })]]],
  ['what nobody knows', [200, 1], []],
])('the brand’s reply with %s', (_, data, emitted) => {
  receive(BRAND, data);
  expect(events).toEqual(emitted);
});

const lampWithLight = [17, 4, ...addr, 1, 0, 0x6e, 4, 5, 0, 10, 0, 0, 1];

// `shortest` is the first length tried. A configuration cut to one byte would count as the status
// of a write and rightly emit something, so those cases start later; the group's case tries only
// 51 to 53 of its 54 bytes.
test.each<[what: string, opcode: number, whole: number[], shortest?: number]>([
  ['panel settings', BRAND, [11, -18, 127, 0, 0, 1, 0, 44, 1]],
  ['a back-light window', BRAND, [14, -2, 22, 30, 6, 0]],
  ['a product id', BRAND, [31, -2, 0x34, 0x12]],
  ['a current', BRAND, [37, -2, -68, 2]],
  ['an indicator', BRAND, [42, -2, 1]],
  ['the link of a sensor', -5, [0, 132, ...lampWithLight], 3],
  ['a button for a group', -5, [1, 131, ...Array(48).fill(0), 3, 2, 3, 7], 51],
])('a reply with %s that is cut off tells nothing', (_, opcode, whole, shortest = 1) => {
  // No cut reply may leave an event behind, so one check after the loop covers them all. The whole
  // reply then has to emit something, which proves that the silence came from the cutting.
  for (let end = shortest; end < whole.length; end++) receive(opcode, whole.slice(0, end));
  expect(events).toEqual([]);
  receive(opcode, whole);
  expect(events).not.toEqual([]);
});

// The handler doesn't look at the status here; the four missing bytes of the window are what keeps
// the event back.
test('a refused question about the back-light window is no window', () => {
  receive(BRAND, [14, 1]);
  expect(events).toEqual([]);
});

test('a changed product is read anew', () => {
  // With this `srcType` only the first four bytes count. They are looked up in the device report,
  // which gives `A`; the two 9s must not matter.
  receive(BRAND, [31, 0], { addr: [...vAddr, 9, 9], srcType: 4 });
  expect(constant.CHANGE_PID_MAC).toBe(A);
  expect(calls).toEqual([
    ['ping', vAddr],
    ['sendDeviceConfigChanged', [0xff, 0xee, 0xdd, 0xcc, 0xbb, 0xaa]],
  ]);
});

describe('a gateway’s key', () => {
  const ask = jest.spyOn(HttpUtils, 'postJson').mockResolvedValue({ result: true, body: { publicKey: '0A0B' } });
  beforeEach(() => ask.mockClear());
  const keys = () => currentNet()?.devices.map(({ isPublicKey }) => isPublicKey);

  test('is fetched and written when the gateway lacks it, and noted once it has it', async () => {
    enterHome({ devices: [entry(A), entry(A, { apperanceType: constant.GATE_WAY })] });
    constant.UUID = 'home';
    receive(BRAND, [22, -2, 1]);
    // The mocked request answers through a promise, so the key is sent only after pending
    // callbacks have run. Without these waits `calls` would still be empty.
    await Promise.resolve();
    await Promise.resolve();
    expect(ask).toHaveBeenCalledWith(
      `${constant.BASE_URL}api/serverECC/v1`,
      {
        gwBtAddr: 'AABBCCDDEEFF',
        homeUid: 'home',
        meshId: '11121314',
      },
      expect.anything(),
    );
    expect(calls).toEqual([['vendorSend', vAddr, 0, 5, [21, 10, 11]]]);
    // Sending the key isn't enough to note it: the mark waits for the gateway's own answer. Both
    // entries share one address, and only the one of the gateway kind may get it.
    expect(keys()).toEqual([undefined, undefined]);

    receive(BRAND, [22, 0]);
    expect(keys()).toEqual([undefined, true]);
  });

  // The address is known here, but its entry is no gateway, so neither a wanted key nor one
  // already held has any effect.
  test('is for gateways of this home only', () => {
    enterHome({ devices: [entry(A)] });
    receive(BRAND, [22, -2, 1]);
    receive(BRAND, [22, -2, 0]);
    expect(ask).not.toHaveBeenCalled();
    expect(keys()).toEqual([undefined]);
  });
});

describe('an older panel', () => {
  const mac = [-1, -18, -35, -52, -69, -86];
  // Four records of 16 bytes, one for each button: a device's unit, two groups, an empty record
  // and a scene.
  const records = [
    [7, 1, 0, ...mac, 8, 0, 0, 106, -26, -1, -1],
    [9, 0, 1, 2, -95, 162, 0, 0, 0, 0, 0, 0, 0x95, 0x19, 0, 0],
    [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0],
    [20, 0, 1, 0, 0, 0, 0, 0, 0, 0, 5, 0, 0, 0, 0, 0],
  ];
  // Only the listed properties are compared. The empty record still gives a setting, with `btn`
  // -1, so the list keeps four entries.
  const settings = [
    { key: 0, btn: 0, func: 7, per: -10, controlData: [{ controlId: A, index: 3, isGroup: false }] },
    {
      key: 1,
      btn: 1,
      func: 9,
      per: 9,
      controlData: [
        { controlId: 161, index: 0, isGroup: true },
        { controlId: 162, index: 0, isGroup: true },
      ],
    },
    { key: 2, btn: -1, controlData: [] },
    { key: 3, btn: 3, func: 20, scene: 5, controlData: [] },
  ].map(setting => expect.objectContaining({ ...setting, opcode: constant.UMBRIX_SUBOP_RET_BTNFUNC }));

  test('tells what its buttons do', () => {
    receive(BRAND, [2, 0, ...records.flat()]);
    expect(events).toEqual([['get_button_settings', { ...from, buttonSettings: settings }]]);
  });

  test('tells it unasked as well, which nobody may take for an answer', () => {
    // -28670 is opcode 36866. Its records start at the first byte, whereas the asked answer has
    // two bytes before them.
    receive(-28670, records.flat());
    expect(events).toEqual([['get_button_setting', { addr: [], srcType: 0, buttonSetting: settings }]]);
  });

  test('is not understood when a record is cut off', () => {
    // Twenty bytes end inside the second record. The 48 below are three whole records, which is
    // still too few, since the unasked message must describe four buttons.
    receive(BRAND, [2, 0, ...records.flat().slice(0, 20)]);
    receive(-28670, records.flat().slice(0, 48));
    expect(events).toEqual([]);
  });
});

describe('a newer panel', () => {
  test('answers with a configuration', () => {
    receive(-5, [3, -1, 0]);
    expect(events.map(([name]) => name)).toEqual(['get_orvine_sensor', 'get_sensor_setting', 'get_button_setting']);
    expect(events[2][1]).toEqual({ ...from, buttonSetting: [] });
  });

  // Short answers aren't taken for cut-off ones. An answer without a button's setting still emits
  // an empty list, so whoever asked isn't left waiting.
  test.each([
    ['a key that has no lamp', [3, 0, 0], [expect.objectContaining({ key: 3, func: 0, scene: -1, per: 0 })]],
    ['a sensor that drives its room', [0, 1, 2, 1, 5], []],
  ])('answers shortly for %s', (_, data, buttonSetting) => {
    receive(-5, data);
    expect(events.at(-1)).toEqual(['get_button_setting', { ...from, buttonSetting }]);
  });

  test('tells which buttons have one', () => {
    receive(-4, [0, -1]);
    expect(events).toEqual([['get_button_config', { ...from, config: [0, 255] }]]);
  });

  // In theme '9' a success shows no toast but a failure does. -6 appears as 250, since the status
  // is made unsigned first.
  test.each([
    [0, '2', 'Successful operation'],
    [0, '9', undefined],
    [9, '2', 'Configuration failed, please try again! Error code: 9'],
    [-6, '9', 'Error:250'],
  ])('tells how a write ended: %i in theme %s', (status, theme, text) => {
    constant.THEME_UID = theme;
    receive(-5, [status]);
    // Put back before the checks, so that a failing one can't leave the theme to later tests.
    constant.THEME_UID = constant.DEFAULT_THEME_UID;
    expect(toast.value?.text).toBe(text);
    expect(events.at(-1)).toEqual(['button_setting_status', { ...from, status: status & 0xff }]);
  });
});
