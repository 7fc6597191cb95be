import type { TextKey } from '../i18n/en';
import { storeEvents } from '../platform/store/forgiving';
import { Cell } from './Cell';

/** What the user has yet to be told about the store. It may happen before anything is drawn. */
export const storeNotices = new Cell<readonly TextKey[]>([]);

export function tellOfStore(notice: TextKey) {
  if (!storeNotices.value.includes(notice)) storeNotices.set([...storeNotices.value, notice]);
}

storeEvents.addListener('refused', () => tellOfStore('store_refused'));
