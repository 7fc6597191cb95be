export type Store = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;

/** A table whose texts are read only once: to a phone's database each reading is a query that copies the whole text. */
export function remembered(table: Store): Store {
  const texts = new Map<string, string | null>();
  return {
    getItem(key) {
      let text = texts.get(key);
      if (text === undefined) {
        text = table.getItem(key);
        texts.set(key, text);
      }
      return text;
    },
    setItem(key, text) {
      table.setItem(key, text);
      texts.set(key, text);
    },
    removeItem(key) {
      table.removeItem(key);
      texts.set(key, null);
    },
  };
}
