/*
 * Checks the shapes on a table of addresses with lists of units, built to use most kinds of field
 * at once. Input that is right must come back as the same object, while a single flaw makes the
 * shapes take it apart, mend what they can and drop the entries that they can't.
 */
import * as v from 'valibot';
import {
  addressText,
  flag,
  goodEntries,
  ifGood,
  listOf,
  maybe,
  number,
  numbers,
  orElse,
  orUsual,
  record,
  text,
  wholeList,
} from './shapes';

const unit = record({
  index: number,
  groups: numbers,
  level: orElse(number, 0),
  isOn: orUsual(flag, false),
  name: maybe(text),
  angle: ifGood(number),
  keys: listOf(text),
  // Valibot's own shapes have no glance.
  mode: ifGood(v.picklist(['day', 'night'])),
});
const report = goodEntries(addressText, wholeList(unit));

const [A, B] = ['C2:00:00:00:00:0A', 'C2:00:00:00:00:0B'];
/**
 * The unknown field has to survive, and mode is left out because a picklist has no glance: any
 * value there would force a copy.
 */
const right = { index: 0, groups: [0, 3], level: 5, isOn: true, keys: ['Up'], novelty: 1 };

test('a report that is right as it stands is handed on itself', () => {
  const input = { [A]: [right], [B]: [right, { ...right, name: 'Desk', angle: 30 }] };
  // Identity is the point here, since an equal copy would mean that the glance had failed.
  expect(v.parse(report, input)).toBe(input);
});

test.each([
  [{ index: '1' }, { index: 1 }],
  [{ groups: [0, '3'] }, {}],
  [{ level: undefined }, { level: 0 }],
  [{ level: null }, { level: 0 }],
  [{ isOn: 1 }, {}],
  [{ isOn: 'maybe' }, { isOn: false }],
  [{ name: null }, {}],
  [{ name: 7 }, { name: '7' }],
  [{ name: 'Desk\ud83d' }, { name: 'Desk\ufffd' }],
  [{ angle: 'wide' }, {}],
  [{ keys: ['Up', null] }, {}],
  [{ keys: undefined }, { keys: [] }],
  [{ mode: 'dusk' }, {}],
])('among right ones, %p is still mended', (given, mended) => {
  const input = { [A]: [right], [B]: [right, { ...right, ...given }] };
  expect(v.parse(report, input)).toEqual({ [A]: [right], [B]: [right, { ...right, ...mended }] });
});

test.each([
  ['a missing field', { [B]: [{ ...right, index: undefined }] }],
  ['a spoilt list', { [B]: [{ ...right, groups: [0, null] }] }],
  ['a list for a record', { [B]: [Object.assign([], right)] }],
  ['a key that is no address', { lamp: [right] }],
])('among right ones, an entry with %s is still left out', (_, bad) => {
  // The list of units is taken whole or not at all, so one bad unit costs its address the entire
  // entry.
  expect(v.parse(report, { [A]: [right], ...bad })).toEqual({ [A]: [right] });
});

test('no record carries a prototype for its copies', () => {
  // JSON.parse makes __proto__ a field of its own, whereas in an object literal it would set the
  // prototype.
  const input = JSON.parse(JSON.stringify(right).replace('{', '{"__proto__":{"angle":"wide"},'));
  expect(Object.assign({}, v.parse(unit, input)).angle).toBeUndefined();
});
