/*
 * Runs RobotColorControl against simulated heads, and checks typedValue by itself. Several tests
 * send from one screen and then open another for the same head, so that the expected values come
 * from the simulated device and not from the state of the first screen.
 */
import { appEvents } from '../../../core/events';
import type { LampParams } from '../../../core/screen/routeTypes';
import { robotPreset } from '../../../core/stored';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { recordCalls } from '../../../platform/mesh/testing';
import { FINAL, MOVING } from '../../colour/lamp';
import { mount, settle } from '../../common/settings/testing';
import { inGallery, lampParams, replyOf } from '../testing';
import { type HeadValue, typedValue } from './headValues';
import { RobotColorControl } from './RobotColorControl';

async function open(name: string, more?: Partial<LampParams>) {
  await settle(3000);
  const screen = mount(RobotColorControl, lampParams(name, more));
  await settle();
  return screen;
}

/**
 * All lie within their ranges. All but the temperature differ from what a reset leaves, and the
 * temperature is the one that a reset keeps.
 */
const setting = { level: 70, temperature: 4400, focalLength: 22, robotLevel: 300, swing: -12 };

/**
 * Goes in the order of the setting, level first, because a temperature is ignored while the level
 * is unknown. FINAL is needed since motors ignore the other type.
 */
function setAll(screen: RobotColorControl) {
  for (const [name, value] of Object.entries(setting)) screen.set(name as HeadValue, value, FINAL);
}

inGallery();

// South head is opened with unit 1 on purpose: the control addresses the first unit all the same.
test('a head reports what was pasted from another, and its start after a reset', async () => {
  const north = await open('North head');
  setAll(north);
  north.copy();
  (await open('South head', { unitIndex: 1 })).paste();

  const south = await open('South head');
  expect(south.values).toEqual(setting);
  south.reset();
  // The temperature stays at 4400, as a reset sends level 0 together with the temperature that was
  // known.
  const start = { level: 0, temperature: 4400, focalLength: 15, robotLevel: 0, swing: 0 };
  expect(south.values).toEqual(start);
  expect((await open('South head')).values).toEqual(start);
  expect(north.values).toEqual(setting);
});

test('a room is told as one, and the caller gets its light', async () => {
  const callback = jest.fn();
  const room = await open('North head', { controlId: 1, isGroup: true, callback });
  expect(room.values.focalLength).toBe(15);
  setAll(room);
  room.end();
  // The caller gets the temperature on the raw scale that is kept in the state, not in kelvin.
  expect(callback).toHaveBeenCalledWith(expect.objectContaining({ controlId: 1, level: 70, temperature: 33760 }));
  expect((await open('South head')).values).toEqual(setting);
});

test('a motor is unknown until it reports, keeps its value then, and moves only at the release', async () => {
  simulation.silence('North head');
  const screen = await open('North head');
  appEvents.emit('get_robot_data', replyOf('North head', [0, 1, 90, 0]));
  appEvents.emit('get_robot_data', replyOf('North head', [0, 2, 45, 0]));
  expect(screen.values).toMatchObject({ robotLevel: 90, swing: 15 });
  expect(screen.values.focalLength).toBeUndefined();

  // The focal length is still unknown here, so the copy leaves it out and the paste has to leave
  // that motor alone.
  screen.copy();
  const calls = recordCalls();
  screen.set('swing', 20, MOVING);
  screen.paste();
  // The first call is the light, which paste sends before the motors. A message for the swing in
  // motion, or for the unknown focal length, would make the list longer.
  expect(calls.slice(1).map(call => call.at(-1))).toEqual([
    [3, 1, 90, 0],
    [3, 2, 45, 0],
  ]);
});

test('what is pasted stays in range', async () => {
  const screen = await open('North head');
  // The preset holds hundreds of kelvin: 10 means 1000 K and is raised to 2700.
  robotPreset.write({ level: 50, temperature: 10, focalLength: 0, robotLevel: 400, swing: 60 });
  screen.paste();
  expect(screen.values).toEqual({ level: 50, temperature: 2700, focalLength: 15, robotLevel: 360, swing: 30 });
});

// Number turns a blank text into 0, which would be a valid level, so the blank has to be refused
// before. Fractions are cut towards 0: -12.7 becomes -12.
test.each([
  ['temperature', '2799', 2700],
  ['temperature', '6001', undefined],
  ['swing', '-12.7', -12],
  ['level', ' ', undefined],
  ['level', '5x', undefined],
] as const)('%s typed as "%s" is %s', (name, text, value) => {
  expect(typedValue(name, text)).toBe(value);
});
