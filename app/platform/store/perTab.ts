import type { Store } from './remembered';

/**
 * All tabs of a browser share one table. Of some keys each tab keeps a value of its own, also over a reload; a new tab
 * begins with what was written last.
 */
export function perTab(shared: Store, tab: Store, keys: readonly string[]): Store {
  const own = new Map<string, string | null>();

  function keep(key: string, text: string | null) {
    own.set(key, text);
    if (text === null) tab.removeItem(key);
    else tab.setItem(key, text);
  }

  return {
    getItem(key) {
      if (!keys.includes(key)) return shared.getItem(key);
      if (!own.has(key)) keep(key, tab.getItem(key) ?? shared.getItem(key));
      return own.get(key) ?? null;
    },
    setItem(key, text) {
      if (keys.includes(key)) keep(key, text);
      shared.setItem(key, text);
    },
    removeItem(key) {
      if (keys.includes(key)) keep(key, null);
      shared.removeItem(key);
    },
  };
}
