import 'expo-sqlite/localStorage/install';

/** The phone's synchronous key/value table; the browser brings its own under the same name. */
export const store: Storage = globalThis.localStorage;
