/*
 * Checks what is shared after an export: on iOS a single file by itself, several as their folder,
 * and for none no sheet at all; on Android nothing.
 */
import { Platform, Share } from 'react-native';
import { exportedFiles } from './exportedFiles';

jest.mock('expo-file-system', () => {
  // Joins its parts with slashes, so that the expected addresses can be written out in the table.
  class Entry {
    readonly uri: string;
    constructor(parent: { uri: string }, ...names: string[]) {
      this.uri = [parent.uri, ...names].join('/');
    }
  }
  return { Directory: Entry, File: Entry, Paths: { document: { uri: 'file:///Documents' } } };
});

// Puts the real system and `share` back before the next row.
afterEach(() => jest.restoreAllMocks());

test.each([
  ['ios', ['a.data'], ['file:///Documents/energy/Home/a.data']],
  ['ios', ['a.data', 'b.data'], ['file:///Documents/energy/Home']],
  ['ios', [], []],
  ['android', ['a.data'], []],
] as const)('on %s, of the files %j the share sheet gets %j', async (system, names, shared) => {
  jest.replaceProperty(Platform, 'OS', system);
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: Share.sharedAction });
  await exportedFiles.offer(['energy', 'Home'], names);
  expect(share.mock.calls.map(([{ url }]) => url)).toEqual(shared);
});
