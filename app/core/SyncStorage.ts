import { store } from '../platform/store';

/** What a key without a record reads as. */
export const ABSENT = 0;

/**
 * Everything that survives a restart, as texts by key. There is no delete: a value is withdrawn by writing "0".
 */
export const SyncStorage = {
  getValue: (key: string): string | typeof ABSENT => store.getItem(key) ?? ABSENT,

  /** The text of a key, "" when it is absent or withdrawn ("0" and the empty text mean the same). */
  getText(key: string): string {
    const value = SyncStorage.getValue(key);
    return Number(value) === 0 ? '' : String(value);
  },

  putValue: (key: string, value: string) => store.setItem(key, value),
};
