import { keepSame } from './keepSame';

const row = (id: string, level = 0) => ({ id, level, group: [0, 1] });
const before = [row('a'), row('b'), row('c')];

/** Where in the old list each record of the new one stood; -1 for one that has to be drawn again. */
const placesOf = (now: typeof before) => keepSame(before, now, ({ id }) => id).map(kept => before.indexOf(kept));

test('a list in which nothing has changed stays the same list', () => {
  expect(keepSame(before, [before[0], row('b'), row('c')], ({ id }) => id)).toBe(before);
});

test.each([
  ['changes', [row('a'), row('b', 5), row('c')], [0, -1, 2]],
  ['moves', [row('c'), row('a'), row('b')], [2, 0, 1]],
  ['comes', [row('new'), row('a'), row('b'), row('c')], [-1, 0, 1, 2]],
  ['goes', [row('b'), row('c')], [1, 2]],
])('when a row %s the others stay the same records', (_, now, places) => {
  expect(placesOf(now)).toEqual(places);
});
