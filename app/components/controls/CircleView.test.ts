/*
 * Checks how points around a dial become values, on a closed ring and on one with a gap.
 */
import { dialValue } from './CircleView';

const day = { min: 0, max: 143 };

test.each([
  ['left', -1, 0, 36],
  ['top, half way between two steps', 0, -1, 71],
  ['right', 1, 0, 107],
  ['just left of the bottom', -0.001, 1, 0],
  ['just right of the bottom', 0.001, 1, 143],
  ['centre', 0, 0, 0],
])('a closed ring: %s', (_, x, y, value) => {
  expect(dialValue(x, y, day)).toBe(value);
});

test('a gap belongs to the nearer end', () => {
  // Both points lie about 11° from the bottom, within the gap's 30° on either side.
  const dial = { min: 10, max: 70, angle: 60 };
  expect([-0.2, 0.2].map(x => dialValue(x, 1, dial))).toEqual([10, 70]);
  expect(dialValue(0, -1, dial)).toBe(40);
});
