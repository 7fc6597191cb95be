/*
 * Checks the names of units 0 to 3 for three listed products and one other, including units past
 * the end of a list.
 */
import { deviceUnitName } from './deviceUnitName';

test.each([
  [197, ['CW', 'RGB', 'RGB', 'RGB']],
  [198, ['RGB', 'Luminescence', 'Warm light', 'Up light']],
  [199, ['Up the light', 'Under the light', 'Ambient lighting', 'Up light']],
  [45, ['Up light', 'Down light', 'Up light', 'Up light']],
])('the units of product %d', (pid, names) => {
  expect([0, 1, 2, 3].map(unit => deviceUnitName(pid, 32771, unit))).toEqual(names);
});
