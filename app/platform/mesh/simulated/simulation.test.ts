/*
 * Has simulated people press keys, pass sensors and let minutes go by, and checks what the lamps
 * then do. A test writes a configuration through ZiRuzUdi, sets it off through `simulation`, and
 * compares a device's record or the answers that reach the app. The expectations rest on the rooms
 * and starting settings of the joined home.
 */
import { ZiRuzUdi } from '..';
import type { Bytes } from '../contract';
import { passMinute } from './acting/surroundings';
import { addressBytes, u16, u32, zeros } from './bytes';
import { simulation } from './simulation';
import { mesh } from './testing';

beforeEach(async () => {
  mesh.start();
  await mesh.joinHome();
});

const bytesOf = (name: string) => addressBytes(mesh.addressOf(name));
const lightOf = (name: string, unit = 0) => simulation.device(mesh.addressOf(name)).units[unit].light;

/** Writes what the key of a panel, or a sensor, has others do. */
const configure = (name: string, bytes: Bytes) => ZiRuzUdi.vendorSend(bytesOf(name), 0, 32762, bytes);

/** One action on release, and the lists of those who carry it out. */
const oneAction = (action: Bytes, receivers: Bytes) => [
  ...[0, 131, ...zeros(33), action.length, ...action, ...zeros(14 - action.length)],
  ...[receivers.length, ...receivers],
];
/**
 * Eight numbers, which the lengths in the records count on: 9 is the type 2 and one unit, 17 is
 * the type 4, a unit and four u16 values.
 */
const unit = (name: string) => [...bytesOf(name), 1, 0];

it('a key switches its own load until it is configured', async () => {
  simulation.press(mesh.addressOf('Kitchen panel'), 2);
  expect(lightOf('Kitchen panel', 2).on).toBe(true);
  expect((await mesh.answers()).map(([name]) => name)).toEqual(['onOnoffStatus', 'onAutoOn']);
});

// Each configuration is for key 0. Group 1 is the living room, where the lamp is. The dimming step
// starts from the full level set below: 65535 - 6550 = 58985.
it.each<[string, () => Bytes, object]>([
  ['switches a unit', () => oneAction([...u16(842), 1], [9, 2, ...unit('Spotlights')]), { on: true }],
  ['toggles a group', () => oneAction(u16(844), [2, 3, 1]), { on: true }],
  ['dims by a step', () => oneAction([...u16(877), ...u32(-6550)], [2, 3, 1]), { on: true, level: 58985 }],
  ['turns the colour', () => oneAction([...u16(1000), ...u32(6550)], [2, 3, 1]), { functionId: 5, hue: 6550 }],
  ['starts a scene', () => oneAction([...u16(784), 9], [9, 2, ...Array(8).fill(255)]), { on: true, level: 655 }],
  [
    'gives everybody an own command',
    () => [0, 132, 17, 4, ...unit('Spotlights'), ...[914, 32750, 4000, 0].flatMap(u16)],
    { on: true, level: 32750, temperature: 4000 },
  ],
])('a configured key %s', async (_, configuration, light) => {
  const lamp = bytesOf('Spotlights');
  ZiRuzUdi.levelSet(lamp, 0, 655, 0, 0, 2);
  // Keeps the light at 655 as scene 9. The level has to change after this, or starting the scene
  // would prove nothing.
  ZiRuzUdi.sceneAdd(lamp, 0, 9, 0, 0, 1);
  ZiRuzUdi.levelSet(lamp, 0, 65535, 0, 0, 2);
  ZiRuzUdi.onoffSetGroup(1, 0, 0, 0, 2);
  configure('Living room panel', configuration());
  simulation.press(mesh.addressOf('Living room panel'));
  expect(lightOf('Spotlights')).toMatchObject(light);
});

it('a key that a panel lacks is refused, and leaves its record whole', () => {
  // `device` hands out the live record, so its text is kept for the comparison.
  const before = JSON.stringify(simulation.device('Kitchen panel'));
  expect(() => simulation.press('Kitchen panel', 9)).toThrow('no key 9');
  expect(JSON.stringify(simulation.device('Kitchen panel'))).toBe(before);
});

it('a key of an old panel does what its record says', () => {
  ZiRuzUdi.vendorSend(bytesOf('Old panel'), 0, 5, [0, 1, 7, 0, 1, 1, 2, ...zeros(5), ...zeros(6)]);
  simulation.press(mesh.addressOf('Old panel'), 1);
  expect(lightOf('Bedroom lamp').on).toBe(true);
});

it('a triggered sensor lights up what it is linked to', async () => {
  // The action, level and temperature, a 0, 30 seconds of light, then 10 seconds at 32750. These
  // 14 bytes, the type 4 and the unit make the length 23 below.
  const values = [1134, 32750, 4000, 0, 30, 10, 32750].flatMap(u16);
  configure('Motion sensor', [0, 132, 23, 4, ...unit('Spotlights'), ...values]);
  // Collects what the configuration caused, so that the exact list below holds only the answers to
  // the trigger.
  await mesh.answers();
  simulation.trigger(mesh.addressOf('Motion sensor'));
  expect(lightOf('Spotlights')).toMatchObject({ on: true, level: 32750, temperature: 4000 });
  expect(await mesh.answers()).toEqual([
    ['onSensorDataReceived', { srcType: 2, addr: bytesOf('Motion sensor'), sensorProperty: 1, data: [1] }],
    ['onCTLStatus', expect.anything()],
    ['onAutoOn', { countrolType: 1, target: [...bytesOf('Spotlights'), 0] }],
  ]);
});

it('a sensor without a link has its target do what that was told for motion', () => {
  ZiRuzUdi.clientControlTargetSet(bytesOf('Motion sensor'), 0, 2, [1, 2, 0, 0, 0, 0, 0], 1);
  // The lamp starts out with 70 % on motion, a level of 45850, so the 6550 below shows that this
  // setting has replaced it.
  ZiRuzUdi.sensorMotionStepSettingSet(bytesOf('Wardrobe lamp'), 0, 1, 60, 3, 6550, 0, 0, 10, 32750, 0, 5, 1);
  simulation.trigger(mesh.addressOf('Motion sensor'));
  expect(lightOf('Wardrobe lamp')).toMatchObject({ on: true, level: 6550 });
  expect(lightOf('Spotlights').on).toBe(false);
});

it('a timer switches at its minute, and one that counts once only once', () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(new Date(2030, 0, 7, 7, 30).getTime());
  ZiRuzUdi.scheduleSet([-1, -1, -1, -1], 0, 0, 1, 1, 0, 7, 30, 2, [1, 2, 0, 0, 0, 0, 0], 1, 0, 0, 1);
  passMinute();
  expect(lightOf('Bedroom lamp').on).toBe(true);
  // Puts the bedroom out by hand, while the clock still says 07:30; a second run of the timer
  // would light it again.
  ZiRuzUdi.onoffSetGroup(2, 0, 0, 0, 0);
  passMinute();
  expect(lightOf('Bedroom lamp').on).toBe(false);
  clock.mockRestore();
});
