/*
 * Checks how a touch becomes a value, and how that value is brought into the range of a handle.
 */
import { dialValue, nearestIn } from './dial';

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
  const dial = { min: 10, max: 70, angle: 60 };
  // Both points lie about 11 degrees from the bottom, inside the 30 that the gap takes on each
  // side.
  expect([-0.2, 0.2].map(x => dialValue(x, 1, dial))).toEqual([10, 70]);
  expect(dialValue(0, -1, dial)).toBe(40);
});

test.each([
  ['above a range', [24, 60], 72, 60],
  ['below it', [24, 60], 3, 24],
  ['before the bottom of a range that passes it', [126, 156], 140, 140],
  ['at the bottom, from the left', [126, 156], 0, 144],
  ['past the bottom', [126, 156], 6, 150],
  ['beyond its end', [126, 156], 36, 156],
  ['as far from both ends', [126, 156], 69, 126],
] as const)('a handle keeps to its range: %s', (_, range, touched, value) => {
  // In the last case 69 and its next turn, 213, are both 57 away, and the tie keeps 69, which
  // gives 126.
  expect(nearestIn(range, touched, { min: 0, max: 144 })).toBe(value);
});
