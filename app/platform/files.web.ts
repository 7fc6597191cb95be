/*
 * Has the shape of the phone's files but keeps none: lookups find nothing, removing does nothing,
 * `write` throws at once, and the promised results reject.
 */
import type { files as phoneFiles } from './files';

const unavailable = () => {
  throw new Error('A browser keeps no files for the app');
};
const rejected = async () => unavailable();

export const files: typeof phoneFiles = {
  isAvailable: false,
  address: () => '',
  exists: () => false,
  readText: rejected,
  readBytes: rejected,
  write: unavailable,
  remove() {},
  download: rejected,
  unzip: rejected,
};

export const requestStorage = async () => false;
