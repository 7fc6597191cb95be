import { Directory, File, Paths } from 'expo-file-system';
import { PermissionsAndroid, Platform } from 'react-native';
import { unpack } from './zip';

/** Paths lie in the app's own folder, such as "theme/8/home_icon.png"; folders on the way to a file are made. */
const file = (path: string) => new File(Paths.document, path);

function write(path: string, content: string | Uint8Array) {
  const target = file(path);
  target.parentDirectory.create({ intermediates: true, idempotent: true });
  target.write(content);
}

export const files = {
  /** False where nothing is kept for long: writing then fails, and a download lasts only until the app ends. */
  isAvailable: true,

  /** The address under which a picture in the app's folder is drawn. */
  address: (path: string) => file(path).uri,

  /** Where a folder lies on the phone, ending in "/": for native code that opens files by itself. */
  systemPath: (folder: string) =>
    decodeURI(new Directory(Paths.document, folder).uri).replace('file://', '').replace(/\/?$/, '/'),

  exists: (path: string) => file(path).exists,
  readText: (path: string): Promise<string> => file(path).text(),
  readBytes: (path: string): Promise<Uint8Array> => file(path).bytes(),
  write,
  remove(path: string) {
    if (file(path).exists) file(path).delete();
  },

  /** Fetches a file, in place of an older one. `onProgress` is told the share that has arrived, 0 to 1. */
  async download(address: string, path: string, onProgress?: (share: number) => void, signal?: AbortSignal) {
    const target = file(path);
    target.parentDirectory.create({ intermediates: true, idempotent: true });
    await File.downloadFileAsync(address, target, {
      idempotent: true,
      signal,
      onProgress: ({ bytesWritten, totalBytes }) => totalBytes > 0 && onProgress?.(bytesWritten / totalBytes),
    });
  },

  async unzip(path: string, into: string) {
    for (const entry of unpack(await files.readBytes(path))) write(`${into}/${entry.path}`, entry.content);
  },
};

/** Asks for the files that all apps share, which Android has up to version 12. The app's own folder needs no asking. */
export async function requestStorage(): Promise<boolean> {
  if (Platform.OS !== 'android' || Platform.Version >= 33) return true;
  const answer = await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.WRITE_EXTERNAL_STORAGE);
  return answer === PermissionsAndroid.RESULTS.GRANTED;
}
