/*
 * Drives the wheel with finger and key events under fake timers, and compares what it shows at
 * once with what its owner is told at intervals. The owner takes over each released value, as a
 * page would, so the wheel is given back what it sent.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ColourWheel, type WheelColour } from './ColourWheel';

const wheel = () => screen.getByRole('adjustable', { name: 'Colour' });
/**
 * The text is looked for under the native property first, then under the one for the web.
 */
const value = () => wheel().props.accessibilityValue?.text ?? wheel().props['aria-valuetext'];

/** The wheel is 200 wide and stands at (30, 500) on the page. */
const finger = (x: number, y: number) => ({
  nativeEvent: { locationX: x, locationY: y, pageX: 30 + x, pageY: 500 + y },
});

const moved = jest.fn();
const released = jest.fn();

function Owner() {
  const [colour, setColour] = useState<WheelColour>({ hue: 0, saturation: 0 });
  const release = (next: WheelColour) => {
    released(next);
    setColour(next);
  };
  return <ColourWheel label="Colour" value={colour} onMove={moved} onRelease={release} />;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  render(<Owner />);
  // No layout happens by itself in a test, and without a width the wheel can't place a finger. 200
  // puts the centre at 100 and the rim 84 from it.
  fireEvent(wheel(), 'layout', { nativeEvent: { layout: { width: 200 } } });
});
afterEach(() => jest.useRealTimers());

test('the marker follows every move, the lamp hears of one in 200 ms and of the last', () => {
  fireEvent(wheel(), 'responderGrant', finger(100, 0));
  expect(value()).toBe('90°, 100%');
  for (let ms = 0; ms < 1000; ms += 20) {
    jest.advanceTimersByTime(20);
    fireEvent(wheel(), 'responderMove', finger(ms / 10, 100));
  }
  // The last move was to (98, 100): 2 of 84 to the left of the centre, which is 2% at 180°.
  expect(value()).toBe('180°, 2%');
  expect(moved).toHaveBeenCalledTimes(4);
  expect(released).not.toHaveBeenCalled();

  // Outside the wheel its rim counts.
  fireEvent(wheel(), 'responderRelease', finger(300, 100));
  expect(released.mock.calls).toEqual([[{ hue: 0, saturation: 100 }]]);
  expect(value()).toBe('0°, 100%');
});

test('a key that is held down sends no more than a finger, and its last value too', () => {
  for (let press = 0; press < 20; press++) {
    jest.advanceTimersByTime(30);
    fireEvent(wheel(), 'keyDown', { key: 'ArrowRight', preventDefault: jest.fn() });
  }
  // Twenty presses of 5° each; the saturation stays as it was.
  expect(value()).toBe('100°, 0%');
  expect(released.mock.calls.length).toBeLessThanOrEqual(4);
  // The last press may still be waiting for its interval to end, so the clock has to run on.
  act(() => jest.advanceTimersByTime(200));
  expect(released).toHaveBeenLastCalledWith({ hue: 100, saturation: 0 });
});
