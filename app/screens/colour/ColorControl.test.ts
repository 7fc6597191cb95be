import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { toast } from '../../core/screen/ToastUtil';
import { fyrdalModeNames } from '../../core/stored';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents } from '../../platform/mesh';
import { recordCalls } from '../../platform/mesh/testing';
import type { ColorControl } from './ColorControl';
import { FINAL, MOVING } from './lamp';
import { address, furnish, navigate, open, white } from './testing';

const [PERCENT, KELVIN, PRESETS, DESK, DESK_191, POINTS, ALL_LOOPS, SUN] = [63, 160, 8194, 129, 191, 120, 78, 178];

let calls: ReturnType<typeof recordCalls>;
/** Operations with what follows the address. */
const sent = () => calls.splice(0).map(([name, , ...rest]) => [name, ...rest]);
const callback = jest.fn();

function handsBack(screen: ColorControl) {
  screen.end();
  return callback.mock.lastCall?.[0];
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  calls = recordCalls();
  Object.assign(constant, { THEME_UID: '2', JOIN_MESH: 1, MESH_DEMO: 0 });
});
afterEach(() => jest.useRealTimers());

const setTemperature = (value: number) => (screen: ColorControl) => screen.setTemperature(value, FINAL);

test.each([
  { kind: 'a percent lamp', pid: PERCENT, act: setTemperature(100), temperature: 65535, deltaUv: 0 },
  { kind: 'a kelvin lamp', pid: KELVIN, act: setTemperature(4600), temperature: 32767, deltaUv: 0 },
  { kind: 'a lamp with presets', pid: PRESETS, act: setTemperature(6500), temperature: 65535, deltaUv: 0 },
  { kind: 'a desk lamp, whose delta-uv stays', pid: DESK, act: setTemperature(61), temperature: 65535, deltaUv: 39321 },
  { kind: 'the other desk lamp', pid: DESK_191, act: setTemperature(2), temperature: 1092, deltaUv: 32770 },
  { kind: 'a lamp with colour points', pid: POINTS, act: setTemperature(2700), temperature: 6800, deltaUv: 0 },
  {
    kind: 'a lamp with colour points, by one of them',
    pid: POINTS,
    act: (screen: ColorControl) => screen.choosePoint(3),
    temperature: 8000,
    deltaUv: 20006,
  },
  {
    kind: 'a lamp with colour points, beside the line',
    pid: POINTS,
    act: (screen: ColorControl) => screen.setDeltaUv(-200, FINAL),
    temperature: 8000,
    deltaUv: -400,
  },
  {
    kind: 'a lamp with a sun dial at noon',
    pid: SUN,
    act: (screen: ColorControl) => screen.setSunSlot(72, FINAL),
    temperature: 655 * 97,
    deltaUv: 0,
  },
])('$kind is sent its own numbers, and they go back to the caller', ({ pid, act, temperature, deltaUv }) => {
  furnish({ pid, state: white(pid === POINTS ? 8000 : 32767, { [DESK]: 39321, [DESK_191]: 32770 }[pid]) });
  const screen = open({ callback });
  sent();
  act(screen);
  expect(sent()).toEqual([['ctlSet', 0, -1, temperature, deltaUv, 0, 0, constant.ACK_TYPE_ALL]]);
  const light = { level: 100, hue: -1, temperature, deltaUv: deltaUv & 0xffff };
  expect(handsBack(screen)).toMatchObject({ ...light, isTouched: true });
});

test('what a lamp shows goes back as it is, and a visit knows nothing of the one before', () => {
  furnish({ pid: ALL_LOOPS, state: { functionId: 5, hsl: { hue: 21845, saturation: 65535, lightness: 32750 } } });
  const light = { level: 50, hue: 21845, saturation: 65535, temperature: -1 };
  expect(handsBack(open({ callback }))).toMatchObject(light);

  const unreachable = { controlId: address(9), isGroup: false, index: 0 };
  const member = { transitionTime: 0, delayTime: 1500, fyrdalSceneMode: 0, isTouched: false };
  expect(handsBack(open({ callback, controlId: address(9), delayTime: 1500 }))).toEqual({ ...unreachable, ...member });
});

test('after the camera the light counts as set, though it may be the same', () => {
  furnish({ pid: PERCENT, state: white(0) });
  const screen = open({ callback });
  screen.openColorPick(0);
  expect(handsBack(screen)).toMatchObject({ level: 100, isTouched: true });
});

test('the dial of the sun moves its light gently', () => {
  furnish({ pid: SUN, state: white(0) });
  const screen = open();
  sent();
  for (const type of [MOVING, FINAL]) screen.setSunSlot(72, type);
  expect(sent().map(([, , , , , transition]) => transition)).toEqual([800, 0]);
});

test('a lamp of the demo home keeps the colour that it is given', () => {
  MeshUtil.saveDemo();
  const { btAddr = '' } = currentNet()?.devices.find(({ name }) => name === 'Light3') ?? {};
  const screen = open({ controlId: btAddr });
  expect(screen.state).toMatchObject({ level: 30, isColoured: false });
  screen.setColour({ h: 30000, s: 20000, l: 655 * 80 }, FINAL);
  jest.advanceTimersByTime(2000);
  expect(screen.state).toMatchObject({ level: 80, isColoured: true, hsl: { h: 30000, s: 20000 } });
  // The lists that come with a switch tell less of the colour.
  screen.turn(false);
  expect(screen.state).toMatchObject({ level: 0, isColoured: true, hsl: { h: 30000, s: 20000 } });
  screen.turn(true);
  expect(screen.state.level).toBe(30);
  screen.end();
  expect(open({ controlId: btAddr }).state).toMatchObject({ isColoured: true, hsl: { h: 30000, s: 65535 } });
});

test('a repeated report draws nothing', () => {
  furnish({ pid: POINTS, state: white(8000, 20006) });
  const screen = open();
  expect(screen).toMatchObject({ temperature: 3000, deltaUv: 0, state: { point: 3 } });
  const draw = jest.fn();
  screen.watch(draw);
  furnish({ pid: POINTS, state: white(8000, 20006) });
  expect(draw).not.toHaveBeenCalled();
});

test('a colour of full level reaches the lamp as such', () => {
  furnish({ pid: ALL_LOOPS, state: white(0) });
  const screen = open({ callback });
  sent();
  screen.setColour({ h: 32767.5, s: 65535, l: -1 }, FINAL);
  expect(sent()).toEqual([['hslSet', 0, 65535, 32767, 65535, constant.ACK_TYPE_ALL]]);
  expect(screen.state).toMatchObject({ level: 100, isColoured: true });
  expect(handsBack(screen)).toMatchObject({ level: 100, hue: 32767, temperature: -1 });
});

describe('a room', () => {
  const room = { controlId: 1, isGroup: true, callback };

  test('shows its brightest lamp, and of several kinds only what all understand', () => {
    const dim = { ...white(20000), ctl: { temperature: 20000, lightness: 19650, deltaUv: 0 } };
    furnish({ pid: POINTS, state: { ...white(30000), onoff: false } }, { pid: ALL_LOOPS, state: dim });
    const screen = open(room);
    expect(screen.state).toMatchObject({ pid: 0, onOff: true, level: 30 });
    sent();
    screen.setTemperature(50, FINAL);
    expect(calls).toEqual([['ctlSetGroup', 1, 655 * 30, 32750, 0, 0, 0, constant.ACK_TYPE_NONE]]);
  });

  test('of lamps with colour points is one of them', () => {
    furnish({ pid: POINTS, state: white(8000) }, { pid: 94, state: white(4000) });
    expect(open(room)).toMatchObject({ temperature: 3000, state: { pid: POINTS } });
  });
});

describe('in the editor of a lamp sensor', () => {
  const reply = (from: number, level: number) =>
    meshEvents.emit('onSensorMotionStepSettingChanged', {
      ...{ srcType: 2, addr: [from, 0, 0, 0, 0, 0xaa], unitIndex: 0 },
      ...{ enable: 1, step1Time: 10, funcion: 4, step1Level: level, step1Para1: 32767, step1Para2: 0 },
      ...{ step2Time: 0, step2Level: 0, finalLevel: 0, offDuration: 0 },
    });
  const sensor = { router: 'EditW7Sensor', callback };

  test('the sensor tells the light, and no other one does', () => {
    furnish({ pid: KELVIN, state: white(0) }, { pid: KELVIN });
    const screen = open(sensor);
    expect(sent().at(-1)).toEqual(['sensorMotionStepSettingGet', 0]);
    reply(2, 6550);
    expect(screen.state.level).toBeUndefined();
    reply(1, 32750);
    expect(screen).toMatchObject({ temperature: 4600, state: { level: 50 } });
    expect(handsBack(screen)).toMatchObject({ level: 50, temperature: 32767, hue: -1 });
  });

  test('a later answer does not undo what the user has chosen', () => {
    furnish({ pid: KELVIN, state: white(0) });
    const screen = open(sensor);
    screen.setLevel(80, FINAL);
    jest.advanceTimersByTime(1000);
    reply(1, 32750);
    expect(handsBack(screen)).toMatchObject({ level: 80 });
  });
});

test.each([
  { profileVer: 5, call: ['vendorSend', 0, 5, [18, 1, 2, 184, 11]] },
  { profileVer: 6, call: ['lightModeControl', 1, 71, 0] },
])('a lamp of profile version $profileVer starts its colours its own way', ({ profileVer, call }) => {
  furnish({ pid: ALL_LOOPS, more: { profileVer } });
  const screen = open();
  sent();
  screen.startLoop({ text: 'rgb_temperature', mode: 71, kind: 2 });
  expect(sent()[0]).toEqual(call);
});

test('a desk lamp plays its modes: lights, and programs of its own', () => {
  furnish({ pid: DESK });
  const screen = open();
  sent();
  screen.playMode(4);
  screen.playMode(8);
  expect(sent()).toEqual([
    ['ctlSet', 0, 13100, 1074, 0, 0, 0, constant.ACK_TYPE_ALL],
    ['vendorSend', 0, 5, [92, 2]],
  ]);

  // For a scene the lights are tried out, and the programs only noted.
  const choose = (value: number) => {
    screen.chooseSceneMode();
    navigate.mock.lastCall[1].callback({ name: '', value });
    return sent().length;
  };
  expect([choose(5), choose(9)]).toEqual([1, 0]);
  expect(screen.state.sceneMode).toBe(9);
});

test('named modes light the lamp at once and can be named anew', () => {
  constant.THEME_UID = '17';
  furnish({ pid: DESK, state: white(0) });
  const screen = open({ callback });
  sent();
  screen.playNamedMode(17);
  expect(sent()).toEqual([['ctlSet', 0, -1, 18263, 39321, 0, 0, constant.ACK_TYPE_ALL]]);
  expect(screen).toMatchObject({ temperature: 17, deltaUv: 3, state: { level: 100 } });

  for (const name of ['Lunch', 'Dinner']) {
    screen.setState({ renamed: screen.state.namedModes[4] });
    screen.rename(name);
  }
  expect(screen.state.namedModes[4]).toEqual({ key: 5, name: 'Dinner' });
  expect(fyrdalModeNames.read()).toEqual({ data: [{ key: 5, name: 'Dinner' }] });
});

test('a device that was turned into another product is controlled as that', () => {
  furnish({ pid: POINTS, state: white(65535) });
  const screen = open();
  expect(screen).toMatchObject({ temperature: 10000, state: { pid: POINTS } });
  appEvents.emit('get_pwm_pid', { addr: [1, 0, 0, 0, 0, 0xaa], srcType: 2, pid: 137 });
  expect(screen).toMatchObject({ temperature: 100, state: { pid: 137 } });
});

test('colour points wait for the network', () => {
  constant.JOIN_MESH = 0;
  furnish({ pid: POINTS, state: white(8000) });
  const screen = open();
  sent();
  screen.choosePoint(1);
  expect([sent(), toast.value?.text]).toEqual([[], 'Please join the network first']);
});
