/**
 * A look-up by key in a list that is replaced, never edited. The table is built at the first look-up and again once
 * another list has taken its place; of items with the same key the first counts.
 */
export function indexed<Item, Key>(current: () => readonly Item[], keyOf: (item: Item) => Key) {
  let list: readonly Item[] | undefined;
  let table = new Map<Key, Item>();
  return (key: Key): Item | undefined => {
    if (list !== current()) {
      list = current();
      table = new Map();
      for (const item of list) {
        if (!table.has(keyOf(item))) table.set(keyOf(item), item);
      }
    }
    return table.get(key);
  };
}
