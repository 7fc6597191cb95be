/*
 * Drives the desk lamp's colour control against a simulated mesh under fake timers. Each test
 * mounts the screen through open, and then checks the screen's units or state, the recorded mesh
 * calls or the simulated lamp itself. Waits with settle let the simulated lamp catch up before its
 * lights are read. Percentages travel as multiples of 655, so 60 is sent as 39300.
 */
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { recordCalls } from '../../../platform/mesh/testing';
import { FINAL } from '../../colour/lamp';
import { handedOn, mount, settle } from '../../common/settings/testing';
import { joinFurnishedHome } from '../../testing';
import { lampParams } from '../testing';
import { VovirodColorControl } from './VovirodColorControl';

const { UNIT_MASK_ALL } = constant;

/**
 * Starts with all units as the target, which a strip replaces by its first unit.
 */
const open = (name: string, pid: number) =>
  mount(VovirodColorControl, lampParams(name, { unitIndex: UNIT_MASK_ALL, item: { pid, cid: 32771 } as ControlRow }));

let home: ReturnType<typeof joinFurnishedHome>;
beforeEach(() => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
});
afterEach(() => {
  home.end();
  jest.useRealTimers();
});

test.each([
  [159, ['Full control', 'Up light', 'Down light']],
  [197, ['CW', 'RGB']],
  [199, ['Up the light', 'Under the light', 'Ambient lighting']],
])('product %i offers %j, and opens on the first', (pid, names) => {
  const { units } = open('Reading lamp', pid);
  expect(units.map(({ name }) => name)).toEqual(names);
  expect(units.findIndex(({ isChecked }) => isChecked)).toBe(0);
});

test('the strip called "CW" gets white light, and the one called "RGB" colours', () => {
  // The strip belongs to another network, so the home from beforeEach is ended before its
  // replacement is joined.
  home.end();
  home = joinFurnishedHome(NETWORKS.showroom);
  const screen = open('Bar strip', 197);
  expect(screen.state).toMatchObject({ isCtl: true, isHsl: false });
  screen.chooseUnit(1);
  expect(screen.state).toMatchObject({ isCtl: false, isHsl: true });
});

test('a unit is set by itself, and all together show the brighter one', async () => {
  const screen = open('Reading lamp', 159);
  screen.setLevel(60, FINAL);
  await settle(3000);
  screen.chooseUnit(1);
  screen.setLevel(30, FINAL);
  screen.chooseUnit(0);
  expect(screen.state.level).toBe(60);
  await settle(3000);
  expect(simulation.device('Reading lamp').units.map(({ light }) => light.level / 655)).toEqual([60, 30]);

  screen.chooseUnit(1);
  expect(screen.state.level).toBe(30);
  screen.chooseUnit(UNIT_MASK_ALL);
  expect(screen.state).toMatchObject({ level: 60, onOff: true });

  screen.openSensing();
  // Plays the part of the sensor screen, which hands back the unit it was given when it closes;
  // here that is all units together.
  handedOn().callback(handedOn().unitIndex);
  expect(screen.units[0].isChecked).toBe(true);
});

test('a colour temperature travels with the level that was just set', () => {
  const screen = open('Reading lamp', 159);
  const calls = recordCalls();
  screen.setLevel(40, FINAL);
  screen.setTemperature(50, FINAL);
  // The level is sent along as 26200, and 50 becomes 32750.
  expect(calls.at(-1)?.slice(2, 6)).toEqual([UNIT_MASK_ALL, 40 * 655, 32750, 0]);
});

test('a step of colour temperature and a preset read back as themselves', async () => {
  const screen = open('Drawing lamp', 191);
  screen.setLevel(60, FINAL);
  screen.setTemperature(2, FINAL);
  screen.chooseDeltaUv(4);
  screen.end();
  await settle(3000);
  // A fresh screen has no memory of the first, so 2 and 4 must survive outside it.
  expect(open('Drawing lamp', 191)).toMatchObject({ temperature: 2, deltaUv: 4 });
});
