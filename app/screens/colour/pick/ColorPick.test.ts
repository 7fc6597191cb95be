/*
 * Checks that the camera screen sends a lamp what it sees, and sends it only when the user picks.
 * Each test opens ColorPick on a made-up picture, steps fake timers through the screen's pauses,
 * and compares the recorded mesh calls and the state. The record is emptied whenever it is read,
 * so an expectation covers just the calls since the one before.
 */
import { constant } from '../../../core/constant';
import type { Navigation } from '../../../core/screen/Screen';
import { recordCalls } from '../../../platform/mesh/testing';
import { address, furnish } from '../testing';
import { ColorPick } from './ColorPick';

let calls: ReturnType<typeof recordCalls>;
/**
 * splice(0) takes all calls out of the record, so nothing is counted twice. The second element of
 * each call is left out of the comparison.
 */
const sent = () => calls.splice(0).map(([name, , ...rest]) => [name, ...rest]);

/** Lets the camera's answer through. */
const settle = () => jest.advanceTimersByTimeAsync(0);

/** Opens the screen for the only lamp, in front of a picture that is `left` to the left of its middle. */
function open(pid: number, tabIndex: number, left: string, right = left) {
  // The lamp has to exist before the screen is made for it, and the camera has to be set before
  // any timer runs, as previewShown starts the wait for the first look.
  furnish({ pid });
  const target = { controlId: address(1), isGroup: false, unitIndex: 0 };
  const light = { onOff: false, level: 80, lastLevel: 80, temperature: 1, deltaUv: 3 };
  const screen = new ColorPick({ ...target, ...light, tabIndex, pid, cid: 32771 }, {} as Navigation);
  screen.mounted();
  // The preview is 390 wide, so the target starts at x 195. That is not below 195, and the first
  // look reads `right`.
  screen.camera = { takeColours: async () => x => (x < 195 ? left : right) };
  screen.previewShown(390, 600);
  // Throws away whatever opening the screen has sent.
  sent();
  return screen;
}

beforeEach(() => {
  // Has to come before a screen is opened, so that its pauses of 1000 and 3000 ms can be stepped
  // through at once.
  jest.useFakeTimers();
  calls = recordCalls();
  constant.JOIN_MESH = 1;
});
afterEach(() => jest.useRealTimers());

// White light has 5500 K.
test.each([
  { lamp: 'percent lamp', pid: 63, temperature: 655 * 75, deltaUv: 0 },
  { lamp: 'kelvin lamp', pid: 160, temperature: 48288, deltaUv: 0 },
  { lamp: 'desk lamp', pid: 129, temperature: 42973, deltaUv: 39321 },
])('a $lamp is sent the white that it sees, in its own numbers', async ({ pid, temperature, deltaUv }) => {
  // The middle of this picture is black. White is still found, because white matching goes by the
  // whole picture and not by the target.
  const screen = open(pid, 0, '#FFFFFF', '#000000');
  await screen.pick();
  // Level 80 goes out as 655 * 80, which is 52400. The lamp was opened as off, and counts as on
  // after the pick because its level is above 0.
  expect(sent()).toEqual([['ctlSet', 0, 655 * 80, temperature, deltaUv, 0, 0, constant.ACK_TYPE_ALL]]);
  expect(screen.state).toMatchObject({ isPicked: true, onOff: true });
});

test('reads the target again and again, and sends only what is picked', async () => {
  const screen = open(78, 1, '#FF0000', '#0000FF');
  // Just long enough for the first look, which reads blue at the middle: hue 240, level 50.
  await jest.advanceTimersByTimeAsync(1000);
  expect(screen.state).toMatchObject({ colour: '#0000FF', hue: 240, level: 50 });
  screen.aim({ x: 20, y: 20 });
  await settle();
  expect(screen.state).toMatchObject({ colour: '#FF0000', hue: 0 });
  expect(sent()).toEqual([]);

  // Picking sends the red under the target as hue 0. The hue of 1 degree after it becomes 182, cut
  // down from 182.04; level 50 is 32750 and -1 leaves the saturation as it is.
  await screen.pick();
  screen.setHue(1, 1);
  expect(sent()).toEqual([0, 182].map(hue => ['hslSet', 0, 32750, hue, -1, constant.ACK_TYPE_ALL]));

  screen.retry();
  // A preview of the same size keeps the chosen target; a new size would put it back in the
  // middle, at 195 and 300.
  screen.previewShown(390, 600);
  expect(screen.state.target).toEqual({ x: 20, y: 20 });
});

test('a colour that was picked before leaving is not sent after it', async () => {
  const screen = open(78, 1, '#00FF00');
  const picking = screen.pick();
  // The screen ends while the camera's answer is still pending, so the pick finds nobody waiting
  // for it.
  screen.end();
  await picking;
  expect(sent()).toEqual([]);
});

test('a picture that fails sends nothing, and the camera goes on', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const screen = open(78, 1, '#00FF00');
  const camera = screen.camera;
  screen.camera = { takeColours: () => Promise.reject(new Error('dark')) };
  await screen.pick();
  // A failed look clears canPick but still plans the next one, which the 3000 ms below let
  // through.
  expect([sent(), screen.state.isPicked, screen.state.canPick]).toEqual([[], false, false]);
  screen.camera = camera;
  await jest.advanceTimersByTimeAsync(3000);
  expect([screen.state.hue, screen.state.canPick]).toEqual([120, true]);
});
