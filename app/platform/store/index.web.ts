import type { Store } from './remembered';

/** Another tab may change it, and the browser keeps it in memory by itself. */
export const store: Store = globalThis.localStorage;
