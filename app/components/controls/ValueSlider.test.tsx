/*
 * Plays touches, presses and screen reader steps to a slider under a fake clock. Where positions
 * count, `layOut` must come first, since the slider turns a finger's place into a value by the
 * width it was told there. `drag` then plays the touch and its moves and hands back the release,
 * so that a test can check what was told before the finger lifts.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { constant } from '../../core/constant';
import { ValueSlider } from './ValueSlider';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const slider = () => screen.getByRole('adjustable', { name: 'Light' });
const shown = () => slider().props['aria-valuenow'];

/** The thumb travels 200 points. */
const layOut = () => fireEvent(slider(), 'layout', { nativeEvent: { layout: { width: 224 } } });

/** Points of the travel, each with its ms after the touch. */
function drag(places: [x: number, ms: number][]) {
  const start = Date.now();
  // The left edge comes out at 100 and half the thumb takes 12 more, so the share of the travel is
  // x / 200: 80 gives 40 on a scale to 100.
  const at = (x: number) => ({ nativeEvent: { pageX: 112 + x, pageY: 0, locationX: 12 + x } });
  const last = at(places[places.length - 1][0]);
  // Must precede the grant: its handler stores the left edge from which the values are measured.
  fireEvent(slider(), 'startShouldSetResponderCapture', at(places[0][0]));
  fireEvent(slider(), 'responderGrant', at(places[0][0]));
  for (const [x, ms] of places) {
    jest.setSystemTime(start + ms);
    fireEvent(slider(), 'responderMove', at(x));
  }
  return () => fireEvent(slider(), 'responderRelease', last);
}

test('a drag tells a value at most every 200 ms, and always the last one', () => {
  const [onMove, onRelease] = [jest.fn(), jest.fn()];
  render(<ValueSlider label="Light" value={40} onMove={onMove} onRelease={onRelease} />);
  layOut();
  const release = drag([
    [80, 0],
    [90, 150],
    [100, 201],
    [110, 350],
    [120, 402],
    [130, 410],
  ]);
  // The grant starts the clock, so 45 at 150 ms is too early, 50 goes out at 201 ms and 60 another
  // 201 ms later; 65 is left to the release.
  expect(onMove.mock.calls).toEqual([[50], [60]]);
  release();
  expect(onRelease.mock.calls).toEqual([[65]]);
});

test('a finger that scrolls the page leaves the value alone; a mouse sets it by a press', () => {
  render(<ValueSlider label="Light" value={40} onRelease={() => {}} />);
  layOut();
  const at = (type: string, x: number, y: number) => ({
    nativeEvent: { type, pageX: 112 + x, pageY: y, locationX: x },
  });
  const takes = (phase: 'start' | 'move', event: ReturnType<typeof at>) =>
    fireEvent(slider(), `${phase}ShouldSetResponderCapture`, event);
  expect(takes('start', at('mousedown', 100, 0))).toBe(true);
  expect(takes('start', at('touchstart', 100, 0))).toBe(false);
  // The way sideways must exceed both 4 points and twice the way up: 2 is too short, 10 against 30
  // fails, 10 against 3 passes.
  expect(takes('move', at('touchmove', 102, -1))).toBe(false);
  expect(takes('move', at('touchmove', 110, -30))).toBe(false);
  expect(takes('move', at('touchmove', 110, -3))).toBe(true);
});

test('the thumb stays where it was let go until the lamp tells another level than before', () => {
  const draw = (value: number) => <ValueSlider label="Light" value={value} onRelease={() => {}} />;
  render(draw(40));
  layOut();
  drag([[140, 0]])();
  screen.rerender(draw(40));
  expect(shown()).toBe(70);
  screen.rerender(draw(68));
  expect(shown()).toBe(68);
  // The 68 has cleared the held 70 for good; otherwise the return of 40, over which it was let go,
  // would bring it back.
  screen.rerender(draw(40));
  expect(shown()).toBe(40);
});

test.each([
  { name: 'the left end of a mirrored slider is its highest value', x: -20, value: 6400 },
  { name: 'a drag past the right end gives the lowest', x: 900, value: 1800 },
  { name: 'values between lie on the steps', x: 99, value: 4100 },
])('$name', ({ x, value }) => {
  // At x = 99 the mirrored share is 0.505, which is 2323 of 4600 and rounds to 23 steps above
  // 1800.
  const onRelease = jest.fn();
  const kelvin = { min: 1800, max: 6400, step: 100, mirrored: true };
  render(<ValueSlider label="Light" value={3000} {...kelvin} onRelease={onRelease} />);
  layOut();
  drag([[x, 0]])();
  expect(onRelease).toHaveBeenCalledWith(value);
});

test('a screen reader changes it step by step, but not past its end', () => {
  const onRelease = jest.fn();
  render(<ValueSlider label="Light" value={99} onRelease={onRelease} />);
  const raise = () => fireEvent(slider(), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  raise();
  // No time has passed since the first step, so this one, cut from 101 to 100, waits for a timer.
  raise();
  jest.runAllTimers();
  expect(shown()).toBe(100);
  expect(onRelease).toHaveBeenLastCalledWith(100);
});

test.each([
  ['is taken away', () => fireEvent(slider(), 'responderTerminate', { nativeEvent: { pageX: 192, pageY: 90 } })],
  ['loses its row', () => screen.unmount()],
])('after a drag that %s the lamps are heard again', (_, end) => {
  const send = () => Object.assign(constant, { SLIDER_IS_MOVE: true });
  render(<ValueSlider label="Light" value={40} onMove={send} onRelease={() => {}} />);
  layOut();
  // The second place is needed: the flag is only cleared after a drag that has told a value.
  drag([
    [80, 0],
    [100, 201],
  ]);
  expect(constant.SLIDER_IS_MOVE).toBe(true);
  end();
  expect(constant.SLIDER_IS_MOVE).toBe(false);
});
