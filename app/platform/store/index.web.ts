export const store: Storage = globalThis.localStorage;
