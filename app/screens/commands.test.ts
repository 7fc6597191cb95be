import { RemoteUtil } from '../cloud/RemoteUtil';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import type { Navigation } from '../core/screen/Screen';
import { mountScreen } from '../core/screen/testing';
import { MeshUtil } from '../mesh/MeshUtil';
import { scheduler } from '../platform/mesh/simulated/scheduler';
import { simulation } from '../platform/mesh/simulated/simulation';
import { mesh } from '../platform/mesh/simulated/testing';
import { ColorControl } from './colour/ColorControl';
import { FINAL } from './colour/lamp';
import { ColorPick } from './colour/pick/ColorPick';
import { VovirodColorControl } from './lamps/desk/VovirodColorControl';
import { CurtainControl } from './settings/curtains/CurtainControl';
import { SwitchChooseDetails } from './settings/SwitchChooseDetails';
import { joinFurnishedHome } from './testing';

/** What was commanded is shown until the devices tell what became of it. */

let home: ReturnType<typeof joinFurnishedHome>;
const callback = jest.fn();
const navigate = jest.fn();
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const lightOf = (name: string) => simulation.device(name).units[0].light;

jest.spyOn(console, 'log').mockImplementation();
beforeEach(async () => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
  await pass(5000);
});
afterEach(() => {
  home.end();
  jest.useRealTimers();
});

function openLamp(name: string, router = 'Page2') {
  const lamp = { controlId: mesh.addressOf(name), isGroup: false, unitIndex: 0, name, isHsl: false, router, callback };
  return mountScreen(ColorControl, lamp, { navigate } as unknown as Navigation);
}

test.each([
  ['Page2', 'the lamp has the last word', 80],
  ['TimerDetails', 'what is to be stored stays', 30],
])('after a level that never arrived, for %s %s', async (router, _, level) => {
  const screen = openLamp('Ceiling lamp', router);
  screen.setLevel(80, FINAL);
  await pass(3000);
  simulation.lose();
  screen.setLevel(30, FINAL);
  await pass(500);
  expect(screen.state.level).toBe(30);
  await pass(1000);
  expect(screen.state.level).toBe(level);
  screen.end();
  expect(callback.mock.lastCall[0]).toMatchObject({ level });
});

test('through the cloud a lamp has longer to answer', async () => {
  const isRemote = jest.spyOn(RemoteUtil, 'isRemote').mockReturnValue(true);
  const screen = openLamp('Ceiling lamp');
  simulation.lose();
  screen.setLevel(30, FINAL);
  await pass(2000);
  expect(screen.state.level).toBe(30);
  await pass(1000);
  expect(screen.state.level).toBe(80);
  screen.end();
  isRemote.mockRestore();
});

test.each([
  ['its last level', true, 40 * 655],
  ['full level', false, 65535],
])('a lamp that was just switched on is given a white at %s', async (_, isKnown, level) => {
  const first = openLamp('Ceiling lamp');
  first.setLevel(40, FINAL);
  await pass(3000);
  first.turn(false);
  await pass(3000);
  const screen = isKnown ? first : openLamp('Ceiling lamp');
  screen.turn(true);
  screen.setTemperature(50, FINAL);
  await pass(3000);
  expect(lightOf('Ceiling lamp')).toMatchObject({ on: true, level });
  first.end();
  screen.end();
});

test('the lights of a desk lamp come on at their own levels', async () => {
  const params = { controlId: mesh.addressOf('Reading lamp'), isGroup: false, unitIndex: 0, name: '', isHsl: false };
  const screen = mountScreen(VovirodColorControl, { ...params, router: 'Page2', callback }, {} as Navigation);
  screen.setLevel(40, FINAL);
  screen.chooseUnit(1);
  screen.turn(false);
  await pass(3000);
  screen.chooseUnit(0);
  await pass(1000);
  screen.chooseUnit(1);
  screen.turn(true);
  expect(screen.state.level).toBe(100);
  screen.end();
});

test('a key for a lamp that was just switched on will not leave it dark', async () => {
  const off = openLamp('Ceiling lamp');
  off.turn(false);
  off.end();
  await pass(3000);
  const lamp = { controlId: mesh.addressOf('Ceiling lamp'), index: 0, isGroup: false };
  const params = { chooseData: [lamp], apperanceType: 'light', key: '' } as unknown as SwitchChooseDetails['params'];
  const screen = mountScreen(SwitchChooseDetails, params, { goBackFrom() {} } as unknown as Navigation);
  const chosen = jest.fn();
  const subscription = appEvents.addListener('switch_choose_details', chosen);
  screen.list.switchLight(screen.list.rows.value[0]);
  screen.confirm();
  subscription.remove();
  screen.end();
  expect(chosen.mock.lastCall[0].data).toMatchObject([{ onOff: true, level: 100 }]);
});

describe('the camera', () => {
  function openCamera(lamp: ColorControl) {
    lamp.openColorPick(0);
    const camera = mountScreen(ColorPick, navigate.mock.lastCall[1] as ColorPick['params'], {} as Navigation);
    camera.camera = { takeColours: async () => () => '#FFFFFF' };
    camera.previewShown(390, 600);
    return camera;
  }

  test('matches a lamp that was just switched on at its last level', async () => {
    const lamp = openLamp('Ceiling lamp');
    lamp.setLevel(40, FINAL);
    lamp.turn(false);
    await pass(3000);
    const camera = openCamera(lamp);
    camera.turn(true);
    await camera.pick();
    expect(lightOf('Ceiling lamp')).toMatchObject({ on: true, level: 40 * 655 });
    camera.end();
    lamp.end();
  });

  test('sets what is to be stored, whatever was set before', async () => {
    const lamp = openLamp('Ceiling lamp', 'TimerDetails');
    lamp.setLevel(40, FINAL);
    const camera = openCamera(lamp);
    await camera.pick();
    camera.setLevel(70, FINAL);
    await pass(3000);
    camera.end();
    lamp.end();
    expect(callback.mock.lastCall[0]).toMatchObject({ level: 70, temperature: lightOf('Ceiling lamp').temperature });
  });
});

describe('a curtain that takes its time', () => {
  const listed = () => constant.ALL_DEVICES_UNITS.find(({ name }) => name === 'Blind')?.level;
  let screen: CurtainControl;

  beforeEach(() => {
    scheduler.pace = 1;
    const item = { controlId: mesh.addressOf('Blind'), index: 0, isGroup: false, name: 'Blind' };
    screen = mountScreen(CurtainControl, { item, tag: 'Page3', callback }, {} as Navigation);
  });

  test('counts as where it was sent until it is there', async () => {
    const before = listed();
    screen.move(before === 0 ? 100 : 0);
    for (let second = 0; second < 8; second++) {
      // Opening the home tab asks for the whole list.
      MeshUtil.getAllDevices();
      await pass(1000);
      expect([listed(), screen.state.level]).toEqual(Array(2).fill(before === 0 ? 100 : 0));
    }
    screen.end();
  });

  test.each([
    ['was stopped', false, 40],
    ['never heard of it', true, 0],
  ])('counts as where it stands when it %s', async (_, isLost, level) => {
    screen.move(0);
    await pass(8000);
    if (isLost) simulation.lose();
    screen.move(100);
    await pass(1600);
    if (!isLost) screen.stop();
    await pass(1400);
    screen.end();
    expect(callback.mock.lastCall[0]).toMatchObject({ level });
  });
});
