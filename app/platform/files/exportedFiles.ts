import { Directory, File, Paths } from 'expo-file-system';
import { Platform, Share } from 'react-native';

/**
 * Android gives an app a second folder, which a computer can read. Expo doesn't name it, but its path follows from that
 * of the first. Where it isn't there, and on iPhones, the app's documents take its place.
 */
function root() {
  if (Platform.OS !== 'android') return Paths.document;
  const outer = new Directory(
    Paths.document.uri.replace(/\/data\/user\/(\d+)\//, '/storage/emulated/$1/Android/data/'),
  );
  return outer.exists ? outer : Paths.document;
}

/** Outside the documents Expo makes something only through the folder that is to hold it. */
function folderIn(parent: Directory, name: string) {
  const folder = new Directory(parent, name);
  return folder.exists ? folder : parent.createDirectory(name);
}

/** Files that the app makes for the user to take away. A folder is given by the names on the way to it. */
export const exportedFiles = {
  /** Nothing where they are handed over, and not kept. */
  placeOf: (folder: readonly string[]): string | undefined =>
    `${decodeURI(root().uri).replace('file://', '').replace(/\/$/, '')}/${folder.join('/')}/`,

  /** In place of a file of that name. Throws when it can't. */
  write(folder: readonly string[], name: string, text: string) {
    const parent = folder.reduce(folderIn, root());
    const file = new File(parent, name);
    (file.exists ? file : parent.createFile(name, null)).write(text);
  },

  /**
   * Hands over what has just been written: one file, or the folder of several. An iPhone shows the app's documents to
   * nobody, and must not, since the store with the passwords lies among them: there the share sheet is the way out.
   */
  async offer(folder: readonly string[], names: readonly string[]) {
    if (Platform.OS !== 'ios' || names.length === 0) return;
    const parent = new Directory(root(), ...folder);
    await Share.share({ url: (names.length === 1 ? new File(parent, names[0]) : parent).uri });
  },
};
