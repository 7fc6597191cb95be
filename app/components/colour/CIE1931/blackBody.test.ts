/*
 * Checks the computed colours of glowing bodies against fixed values, then the search from an x
 * back to a temperature, and the rounding to the steps on offer.
 */
import { BlackBody_XY_Line, blackBodyAt, CCT_Match_Step, cct2color } from './blackBody';

// Five digits are what the tables of the observer allow.
test.each([
  [1000, 0.652750055750174, 0.34446222719737, '#ff2d00'],
  [2000, 0.526676280311873, 0.41329727450763, '#ff7b15'],
  [2700, 0.459857791746717, 0.410598847355503, '#ffa541'],
  [4000, 0.380438429420364, 0.376746069841299, '#ffdcb0'],
  [5000, 0.345100160725069, 0.35160700531884, '#f7f2ff'],
  [10000, 0.280632719756407, 0.288286029784579, '#728eff'],
])('%i K', (cct, x, y, colour) => {
  expect(blackBodyAt(cct).x).toBeCloseTo(x, 5);
  expect(blackBodyAt(cct).y).toBeCloseTo(y, 5);
  expect(cct2color(cct)).toBe(colour);
});

test('every colour temperature is found again by its place', () => {
  // The search knows only multiples of 10 K, so only those can come back exactly.
  for (let cct = 1000; cct <= 10000; cct += 10) expect(BlackBody_XY_Line(blackBodyAt(cct).x)).toBe(cct);
  // This x falls between two rows; the colder one is already less red than asked, so the warmer
  // one counts.
  expect(BlackBody_XY_Line(0.45)).toBe(2820);
});

test('beyond the ends of a lamp its last colour temperature counts', () => {
  expect([0.7, 0.2].map(x => BlackBody_XY_Line(x, 2700, 6500))).toEqual([2700, 6500]);
  expect([0.7, 0.2].map(x => BlackBody_XY_Line(x))).toEqual([1000, 10000]);
});

test('colour temperatures go to the nearest 50 K within the range', () => {
  // 6525 / 50 - 0.5 is exactly 130, hence 6500; 6526 gives 130.02, which goes up to 131, hence
  // 6550.
  expect([6525, 6526, 6575, 6576, 999, Number.NaN].map(cct => CCT_Match_Step(cct))).toEqual([
    6500, 6550, 6550, 6600, 1000, 6500,
  ]);
  expect([7000, 2000].map(cct => CCT_Match_Step(cct, 2700, 6500))).toEqual([6500, 2700]);
});
