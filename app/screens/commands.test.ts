import { constant } from '../core/constant';
import type { Navigation } from '../core/screen/Screen';
import { mountScreen } from '../core/screen/testing';
import { scheduler } from '../platform/mesh/simulated/scheduler';
import { simulation } from '../platform/mesh/simulated/simulation';
import { mesh } from '../platform/mesh/simulated/testing';
import { ColorControl } from './colour/ColorControl';
import { FINAL } from './colour/lamp';
import { CurtainControl } from './settings/curtains/CurtainControl';
import { joinFurnishedHome } from './testing';

/** What was commanded is shown until the devices tell what became of it. */

let home: ReturnType<typeof joinFurnishedHome>;
const callback = jest.fn();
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
  return mountScreen(ColorControl, lamp, {} as Navigation);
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
