/** A list's items by key; of items with the same key the first counts. */
export function byKey<Item, Key>(list: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item> {
  const table = new Map<Key, Item>();
  for (const item of list) {
    const key = keyOf(item);
    if (!table.has(key)) table.set(key, item);
  }
  return table;
}

/** A list's items by a key that several may have. */
export function grouped<Item, Key>(list: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const table = new Map<Key, Item[]>();
  for (const item of list) {
    const group = table.get(keyOf(item));
    if (group) group.push(item);
    else table.set(keyOf(item), [item]);
  }
  return table;
}

/**
 * A look-up in a list that is replaced, never edited: the table is built at the first look-up, and again once a list
 * with other keys has taken its place. A change of state replaces a few items and moves none, so it costs no table.
 */
export function indexed<Item, Key>(current: () => readonly Item[], keyOf: (item: Item) => Key) {
  let list: readonly Item[] = [];
  let places = new Map<Key, number>();
  const isInPlace = (item: Item, place: number) => item === list[place] || keyOf(item) === keyOf(list[place]);
  return (key: Key): Item | undefined => {
    const now = current();
    if (now !== list && !(now.length === list.length && now.every(isInPlace))) {
      places = byKey([...now.keys()], place => keyOf(now[place]));
    }
    list = now;
    const place = places.get(key);
    return place === undefined ? undefined : list[place];
  };
}
