/*
 * Keeps downloads in a map in memory, under the paths that `exists`, `readBytes` and `remove` then
 * look up. Writing, reading as text and unzipping fail.
 */
import type { files as phoneFiles } from './index';

const unavailable = () => {
  throw new Error('A browser keeps no files for the app');
};
/**
 * Fails as a rejected promise, where `unavailable` throws during the call itself.
 */
const rejected = async () => unavailable();

/** Kept until the page is closed. */
const downloads = new Map<string, Uint8Array>();

export const files: typeof phoneFiles = {
  isAvailable: false,
  address: () => '',
  systemPath: folder => `/${folder}/`,
  exists: path => downloads.has(path),
  readText: rejected,
  readBytes: async path => downloads.get(path) ?? unavailable(),
  write: unavailable,
  remove: path => void downloads.delete(path),

  async download(address, path, onProgress, signal) {
    const response = await fetch(address, { cache: 'no-store', signal });
    if (!response.ok) throw new Error(`The download was answered with ${response.status}`);
    downloads.set(path, new Uint8Array(await response.arrayBuffer()));
    // The body is read in one go, so the only share told is 1, once the bytes are stored.
    onProgress?.(1);
  },

  unzip: rejected,
};

export const requestStorage = async () => false;
