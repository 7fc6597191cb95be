import type { exportedFiles as phoneFiles } from './exportedFiles';

/** The browser may ask the user before it takes the file. */
const KEPT_MS = 60_000;

/** A browser has no folders for the app: a file is a download of the same name. */
export const exportedFiles: typeof phoneFiles = {
  placeOf: () => undefined,

  write(_folder, name, text) {
    const href = URL.createObjectURL(new Blob([text], { type: 'application/octet-stream' }));
    Object.assign(document.createElement('a'), { href, download: name }).click();
    setTimeout(() => URL.revokeObjectURL(href), KEPT_MS);
  },

  offer: async () => {},
};
