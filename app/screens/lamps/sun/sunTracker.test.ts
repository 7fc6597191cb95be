/*
 * Checks the status screen and the manual screen of a sun tracker against a simulated light. Some
 * tests let that light answer by itself while fake time passes; others send raw answers through
 * appEvents, to try errors, other senders and values out of range.
 */
import { appEvents } from '../../../core/events';
import { SyncStorage } from '../../../core/SyncStorage';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { mount, settle } from '../../common/settings/testing';
import { said } from '../../testing';
import { inGallery, lampParams, replyOf } from '../testing';
import { ChaseManualSetting } from './ChaseManualSetting';
import { ChaseSetting } from './ChaseSetting';

const LIGHT = 'Sun tracker';

const openStatus = () => mount(ChaseSetting, lampParams(LIGHT));
const openManual = () => mount(ChaseManualSetting, { btAddr: mesh.addressOf(LIGHT) });
const answer = (data: number[], sender = LIGHT) => appEvents.emit('light_chase_setting', replyOf(sender, data));

inGallery();

// Longitude comes first, and 139.76712345678901 is shortened to 139.7671, while -35.5 gets no
// zeros added.
test('the place is shown as exactly as the light is told it', () => {
  SyncStorage.putValue('longitude', '139.76712345678901');
  SyncStorage.putValue('latitude', '-35.5');
  expect(openStatus().place).toBe('139.7671, -35.5');
});

test('the demonstration starts and stops, and its ring goes round in the quick motion of the day', async () => {
  const screen = openStatus();
  await settle();
  screen.toggleDemo();
  expect(screen.state.isDemo).toBe(false);
  // The day from 6 to 18 o'clock has 43200 seconds; at 1600 of them to the second and in 100
  // steps, one percent takes 270 ms.
  await settle(50 * 270);
  expect(screen.state).toMatchObject({ isDemo: true, progress: 50 });
  expect(screen.state.plan.map(({ minuteOfDay }) => minuteOfDay / 60)).toEqual([6, 12, 18]);
  // Fifty steps lead from 50 to 100, and the one after that begins the day again at 0.
  await settle(51 * 270);
  expect(screen.state.progress).toBe(0);

  screen.toggleDemo();
  await settle();
  expect(screen.state).toMatchObject({ isDemo: false, progress: undefined });
});

test('without a whole plan the ring rests; errors are told, and other lights are not heard', async () => {
  simulation.silence(LIGHT);
  const screen = openStatus();
  screen.toggleDemo();
  answer([9, 254, ...Array(6).fill(0), 6, 5, ...Array(8).fill(0), 12]);
  answer([5, 254, 1, 5, 0], 'North head');
  await settle();
  // The 6 and 5 of the answer make 6 × 60 + 5 = 365 minutes. With one point there is no sunset, so
  // a step has no length and the ring stays at 0.
  expect(screen.state).toEqual({ isDemo: false, progress: 0, plan: [{ minuteOfDay: 365, horizontal: 0, pitch: 0 }] });
  answer([5, 7]);
  expect(said()).toBe('Error:7');
});

test('what was set by hand is there at the next visit', async () => {
  const screen = openManual();
  screen.setManual(true);
  screen.turn('horizontal', 150);
  screen.turn('pitch', 45);
  screen.setSpeed(7);
  // The screen ends before any fake time has passed, so the values have to outlast it.
  screen.end();
  await settle();
  const again = openManual();
  await settle();
  expect(again.values.now).toEqual({ isManual: true, horizontal: 150, pitch: 45, speed: 7 });
});

test('a motor that is stopped tells where it stands, and what is out of range shows at its end', () => {
  const calls = recordCalls();
  const screen = openManual();
  screen.turn('pitch', 90);
  screen.stop('pitch');
  // Four requests go out on opening; then come the turn, the stop, and request 24 once more to
  // learn where the motor stands.
  expect(calls.map(call => call.at(-1))).toEqual([[15], [21], [24], [28], [23, 90, 0], [26, 1], [24]]);
  expect(screen.values.now.pitch).toBe(90);

  answer([25, 254, 33, 0]);
  // The angle has its low byte first: 144 + 256 is 400, which shows as 300.
  answer([22, 254, 144, 1]);
  answer([29, 254, 40, 0]);
  expect(screen.values.now).toEqual({ pitch: 33, horizontal: 300, speed: 40 });
  // The speed itself stays 40 as told; the wheel gets the nearest one it can show.
  expect(screen.nearestSpeed).toBe(20);
});
