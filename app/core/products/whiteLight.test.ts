/*
 * Checks that what people see and the lamp's 16 bits convert into each other, with one product id
 * for each kind of scale. Fixed pairs pin the raw values. Round trips then walk whole ranges, and
 * the last tests cover typed, reported and out-of-range input.
 */
import { duvScale, whiteScale } from './whiteLight';

const CID = 32771;

const kinds = {
  'percent lamp': 63,
  'kelvin lamp': 160,
  'lamp that counts quarters of a kelvin': 8195,
  'lamp with presets': 8194,
  'desk lamp 129': 129,
  'desk lamp 191': 191,
  'lamp with colour points': 120,
};

test.each([
  ['percent lamp', 50, 32750, '50%'],
  ['percent lamp', 100, 65535, '100%'],
  ['kelvin lamp', 4600, 32767, '4600K'],
  ['lamp that counts quarters of a kelvin', 2700, 6800, '2700K'],
  ['lamp with presets', 1800, 0, '1800K'],
  ['lamp with presets', 2700, 12549, '2700K'],
  ['desk lamp 129', 1, 0, '1600K'],
  ['desk lamp 129', 61, 65535, '12000K'],
  ['desk lamp 191', 2, 1092, '1700K'],
  ['desk lamp 191', 51, 54612, '7000K'],
  ['lamp with colour points', 2700, 6800, '2700K'],
] as const)('%s at %i', (kind, value, raw, text) => {
  const { toLamp, format } = whiteScale(kinds[kind], CID);
  expect([toLamp(value), format(value)]).toEqual([raw, text]);
});

test.each(Object.entries(kinds))('a %s reports what it was told', (_, pid) => {
  const { min, max, step, toLamp, fromLamp, toKelvin, fromKelvin } = whiteScale(pid, CID);
  for (let value = min; value <= max; value += step) {
    expect(fromLamp(toLamp(value))).toBe(value);
    // Percent lamps are left out because their `fromKelvin` truncates: a tiny floating-point loss
    // would cost a whole percent.
    if (pid !== kinds['percent lamp']) expect(fromKelvin(toKelvin(value))).toBe(value);
  }
  const duv = duvScale(pid, CID);
  if (!duv) return;
  // The mask makes a negative value the 16 bits that `fromLamp` expects: -200 becomes -400, then
  // 65136, and reads back as -200.
  for (let value = duv.min; value <= duv.max; value++) expect(duv.fromLamp(duv.toLamp(value) & 0xffff)).toBe(value);
});

test('the colour of a desk lamp can be typed in as it is shown, or as a step', () => {
  const { read } = whiteScale(129, CID);
  // 35 and 100 lie outside 1600 to 12000, so they pass through unchanged; 100 isn't limited to 61
  // here.
  expect([4600, 12000, 35, 100].map(typed => read?.(typed))).toEqual([31, 61, 35, 100]);
});

test('lamps with colour points report single kelvins, and never more than they can do', () => {
  const { fromLamp } = whiteScale(120, CID);
  // 6820 is 2705 K, which rounds to 2710.
  expect([6820, 0, 65535].map(fromLamp)).toEqual([2710, 1000, 10000]);
});

test('what the camera finds is taken to the nearest that a lamp can do', () => {
  const find = (pid: number, kelvins: number[]) => kelvins.map(whiteScale(pid, CID).fromKelvin);
  expect(find(63, [2000, 5400, 9000])).toEqual([0, 72, 100]);
  expect(find(160, [2000, 5400, 9000])).toEqual([2700, 5400, 6500]);
  // 6750 K divides the two step sizes: 6700 is held at step 50, 6800 rounds to 51.
  expect(find(129, [1000, 6700, 6800, 20000])).toEqual([1, 50, 51, 61]);
});
