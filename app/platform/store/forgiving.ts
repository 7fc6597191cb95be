import { Emitter } from '../Emitter';
import type { Store } from './remembered';

/** `refused` comes when the store begins to refuse, and again only after it has taken everything in between. */
export const storeEvents = new Emitter<{ refused: undefined }>();

export type ForgivingStore = Omit<Store, 'setItem'> & {
  /** False when the text won't survive a restart. */
  setItem(key: string, text: string): boolean;
};

/**
 * A table that may be full or locked. What it refuses holds for as long as the app runs, and is offered to it again
 * after every write that it takes.
 */
export function forgiving(table: Store): ForgivingStore {
  const unsaved = new Map<string, string>();

  function write(key: string, text: string) {
    try {
      table.setItem(key, text);
      unsaved.delete(key);
      return true;
    } catch {
      unsaved.set(key, text);
      return false;
    }
  }

  return {
    getItem: key => unsaved.get(key) ?? table.getItem(key),
    setItem(key, text) {
      const wasWorking = unsaved.size === 0;
      const isTaken = write(key, text);
      if (isTaken) for (const waiting of [...unsaved]) write(...waiting);
      else if (wasWorking) storeEvents.emit('refused', undefined);
      return isTaken;
    },
    removeItem(key) {
      unsaved.delete(key);
      table.removeItem(key);
    },
  };
}
