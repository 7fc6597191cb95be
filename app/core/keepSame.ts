import { byKey } from './indexed';

function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  return Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((item, index) => item === b[index]);
}

/** Whether two records have the same fields; lists in them are compared by their items. */
export function isSameRecord<Item extends object>(a: Item, b: Item): boolean {
  if (a === b) return true;
  const keys = Object.keys(a) as (keyof Item)[];
  return keys.length === Object.keys(b).length && keys.every(key => isSame(a[key], b[key]));
}

/**
 * The new list with the old records wherever nothing has changed, so that a view draws only the others again; the old
 * list itself when nothing has changed at all.
 */
export function keepSame<Item extends object>(
  before: readonly Item[],
  now: readonly Item[],
  keyOf: (item: Item) => string,
): readonly Item[] {
  let known: Map<string, Item> | undefined;
  function oldOf(key: string, place: number) {
    // Most items keep their places, and need no table.
    if (before[place] && keyOf(before[place]) === key) return before[place];
    known ??= byKey(before, keyOf);
    return known.get(key);
  }
  const next = now.map((item, place) => {
    const old = item === before[place] ? item : oldOf(keyOf(item), place);
    return old && isSameRecord(old, item) ? old : item;
  });
  return isSame(before, next) ? before : next;
}
