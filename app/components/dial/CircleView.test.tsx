/*
 * Draws a ring with two handles, moves one by finger or key, and checks what is shown and what
 * `onRelease` gets: the value and the handle's place in `handles`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { CircleView } from './CircleView';

const handle = (name: string) => screen.getByRole('adjustable', { name });

/** A day in minutes, on a ring whose radius is 100. */
function drawDay() {
  const onRelease = jest.fn();
  render(
    <CircleView
      handles={[
        { label: 'Sunrise', value: 365, range: [240, 600] },
        { label: 'Bedtime', value: 1440, range: [1260, 1560] },
      ]}
      {...{ min: 0, max: 1440, step: 10, size: 236 }}
      format={String}
      colouring={() => () => '#ffffff'}
      onRelease={onRelease}
    />,
  );
  return onRelease;
}

const at = (x: number, y: number) => ({ nativeEvent: { pageX: x, pageY: y, locationX: 5, locationY: 40 } });

test('a handle follows the finger past the bottom as far as its range goes, and the others stay', () => {
  const onRelease = drawDay();
  const shown = () => ['Sunrise', 'Bedtime'].map(name => handle(name).props['aria-valuenow']);
  fireEvent(handle('Bedtime'), 'responderGrant', at(0, 0));
  // A degree is 4 minutes. From the bottom, where 1440 stands, 26 points to the left are about 15
  // degrees, so 60 minutes more.
  fireEvent(handle('Bedtime'), 'responderMove', at(-26, -3));
  expect([shown(), onRelease.mock.calls]).toEqual([[365, 1500], []]);
  // A quarter turn from the bottom would make 1800, but the range ends at 1560.
  fireEvent(handle('Bedtime'), 'responderRelease', at(-100, -100));
  expect(onRelease.mock.calls).toEqual([[1560, 1]]);
});

test('a tap leaves a handle between two steps where it is', () => {
  const onRelease = drawDay();
  fireEvent(handle('Sunrise'), 'responderGrant', at(0, 0));
  fireEvent(handle('Sunrise'), 'responderRelease', at(1, 1));
  expect(onRelease.mock.calls).toEqual([[365, 0]]);
});

// 365 lies between two steps, so the first one only reaches 370 or 360, and ten upwards end at
// 460. Home and End stop at the handle's own range, not at the ring's 0 and 1440.
test.each([
  ['ArrowRight', 370],
  ['ArrowLeft', 360],
  ['PageUp', 460],
  ['Home', 240],
  ['End', 600],
])('the key %s leads to %i', (key, value) => {
  const onRelease = drawDay();
  fireEvent(handle('Sunrise'), 'keyDown', { key, preventDefault() {} });
  expect(onRelease.mock.calls).toEqual([[value, 0]]);
});
