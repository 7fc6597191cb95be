/*
 * Drives an option list without drawing it: a small subclass takes its table from the parameters
 * and records the answers it is given. The tests call `pick`, `type`, `turned` and `finish` as the
 * view would, then compare the recorded answers and the number of steps back. All lists share one
 * `goBack` mock, so its count has to be cleared before each test.
 */
import type { Navigation } from '../../../core/screen/Screen';
import { said } from '../../testing';
import { OptionList } from './OptionList';
import { type Option, type OptionTable, optionsOf, timeWheels } from './optionTable';

class List extends OptionList<Partial<OptionTable>> {
  readonly answers: number[][] = [];

  /**
   * Runs while the base class sets up `state`, before `answers` exists, so it may read the
   * parameters only. They are spread last and win over the defaults.
   */
  protected describe() {
    return { title: 'Time', options: optionsOf([10, 20, 30], String), ...this.params };
  }

  protected answer(_: Option, all: Option[]) {
    this.answers.push(all.map(({ value }) => value));
  }

  /**
   * Opens the protected `arrived` to the tests.
   */
  hear = (value: number) => this.arrived(value);
}

const goBack = jest.fn();
const open = (table: Partial<OptionTable> = {}) => new List(table, { goBack } as unknown as Navigation);
/**
 * `[[[20]], 1]` reads as one answer with the single value 20, and one step back.
 */
const outcome = (list: List) => [list.answers, goBack.mock.calls.length];

const field = { kind: 'field', hint: 'A number, please', max: 180 } as const;
const wheels = { kind: 'wheels', wheels: timeWheels('minute'), text: String } as const;

beforeEach(() => goBack.mockClear());

// 45 is no option, so it starts in the custom row. 3725 seconds is beyond the 59:59, or 3599, of
// minute and second wheels, yet it is kept, since a range is checked for fields only.
test.each<[string, Partial<OptionTable>, number]>([
  ['a row', { value: 20 }, 20],
  ['a number in the field', { value: 45, custom: field }, 45],
  ['a time that the wheels cannot show', { value: 3725, custom: wheels }, 3725],
])('%s goes back as it came', (_, table, value) => {
  const list = open(table);
  list.finish();
  expect(outcome(list)).toEqual([[[value]], 1]);
});

// Without a custom row the 45 matches nothing and is dropped at the start, so there is no choice
// to hand on.
test('Done hands on nothing that nobody chose', () => {
  const list = open({ value: 45 });
  list.finish();
  expect([said(), ...outcome(list)]).toEqual(['Please choose', [], 0]);

  const optional = open({ optional: true });
  optional.finish();
  expect(outcome(optional)).toEqual([[], 1]);
});

// The field starts with 45, and typing replaces it. The first two texts parse to no number, the
// others miss the range by one; `min` is absent and counts as 0.
test.each(['', 'many', '-1', '181'])('"%s" is refused at its field', text => {
  const list = open({ value: 45, custom: field });
  list.type(text);
  list.finish();
  expect([list.state.fault, ...outcome(list)]).toEqual(['A number, please: 0 – 180', [], 0]);
});

// Typing clears the tick on 10, and '12.7' is cut to 12. The later pick empties the custom text,
// so 30 is answered alone. `stays` keeps `goBack` at 0 and lets one list answer twice.
test('of a row and the custom number the later one counts', () => {
  const list = open({ value: 10, custom: field, stays: true });
  list.type('12.7');
  list.finish();
  list.pick(30);
  list.finish();
  expect([list.state.custom, ...outcome(list)]).toEqual(['', [[12], [30]], 0]);
});

test('a value can be refused with a reason', () => {
  const list = open({ custom: wheels, faultOf: value => (value < 30 ? 'Too short' : undefined) });
  list.turned(29);
  list.finish();
  expect([list.state.fault, ...outcome(list)]).toEqual(['Too short', [], 0]);
});

test('a list may answer at the tap', () => {
  const list = open({ answers: 'tap' });
  list.pick(20);
  list.end();
  expect(outcome(list)).toEqual([[[20]], 1]);
});

// Here `finish` only goes back, and the answer is left to the unmounting; answering in both places
// would record 20 twice.
test('or once, however it closes', () => {
  const list = open({ answers: 'closing' });
  list.pick(20);
  list.finish();
  list.end();
  expect(outcome(list)).toEqual([[[20]], 1]);
});

// The ticks go from [20] to [20, 30], [20, 30, 10] and, as the second tap on 20 removes it, [30,
// 10]. The answer filters the options instead of copying the ticks, which gives [10, 30].
test('several ticks come in the order of the list', () => {
  const list = open({ several: [20] });
  for (const value of [30, 10, 20]) list.pick(value);
  list.finish();
  expect(list.answers).toEqual([[10, 30]]);
});

test('the value in force may come late, but not over a choice', () => {
  const list = open();
  list.hear(10);
  expect(list.state.ticked).toEqual([10]);
  list.pick(30);
  list.hear(20);
  expect(list.state.ticked).toEqual([30]);
});
