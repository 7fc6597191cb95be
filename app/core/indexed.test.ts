/*
 * Puts one look-up through a series of lists, where places may be reused only while the keys stand
 * as before.
 */
import { indexed } from './indexed';

test('a look-up follows its list through changed, moved, renamed and removed items', () => {
  const item = (id: string, level = 0) => ({ id, level });
  let list = [item('a'), item('b'), item('b', 9)];
  const find = indexed(
    () => list,
    ({ id }) => id,
  );
  const levelsIn = (next: typeof list) => {
    list = next;
    return ['a', 'b', 'c'].map(id => find(id)?.level);
  };

  expect(levelsIn(list)).toEqual([0, 0, undefined]);
  // The keys are unchanged, so the old places serve and give the new item.
  expect(levelsIn([list[0], item('b', 1), list[2]])).toEqual([0, 1, undefined]);
  // The other b now comes first, so its 9 counts.
  expect(levelsIn([list[2], list[0], list[1]])).toEqual([0, 9, undefined]);
  expect(levelsIn([item('c', 2), list[1], list[2]])).toEqual([0, 1, 2]);
  expect(levelsIn(list.slice(0, 2))).toEqual([0, undefined, 2]);
});
