import { unzipSync } from 'fflate';

type Entry = { path: string; content: Uint8Array };

/** The files of a zip. One that would leave the folder it is unpacked into makes the whole zip invalid. */
export function unpack(zip: Uint8Array): Entry[] {
  const files = Object.entries(unzipSync(zip)).filter(([path]) => !path.endsWith('/'));
  const stray = files.find(([path]) => /^[\\/]|:/.test(path) || path.split(/[\\/]/).includes('..'));
  if (stray) throw new Error(`The zip holds ${stray[0]}, which lies outside of it`);
  return files.map(([path, content]) => ({ path, content }));
}
