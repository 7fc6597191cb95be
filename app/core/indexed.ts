/** A list's items by key; of items with the same key the first counts. */
export function byKey<Item, Key>(list: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item> {
  const table = new Map<Key, Item>();
  for (const item of list) {
    const key = keyOf(item);
    if (!table.has(key)) table.set(key, item);
  }
  return table;
}

/**
 * A look-up in a list that is replaced, never edited: the table is built at the first look-up, and again once another
 * list has taken its place.
 */
export function indexed<Item, Key>(current: () => readonly Item[], keyOf: (item: Item) => Key) {
  let list: readonly Item[] = [];
  let table = new Map<Key, Item>();
  return (key: Key): Item | undefined => {
    if (list !== current()) {
      list = current();
      table = byKey(list, keyOf);
    }
    return table.get(key);
  };
}
