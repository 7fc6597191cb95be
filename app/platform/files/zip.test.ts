/*
 * Checks `unpack` on zips built in memory.
 */
import { strToU8, zipSync } from 'fflate';
import { unpack } from './zip';

/**
 * Each file holds its own path as text, so "icons/on.png" has 12 bytes.
 */
const zipOf = (...paths: string[]) => zipSync(Object.fromEntries(paths.map(path => [path, strToU8(path)])));

test('a zip gives its files, without the folders', () => {
  const files = unpack(zipOf('icons/', 'icons/on.png', 'a..b.png'));
  expect(files.map(({ path, content }) => [path, content.length])).toEqual([
    ['icons/on.png', 12],
    ['a..b.png', 8],
  ]);
});

// The harmless "on.png" comes first: one stray path refuses the whole zip.
test.each(['../theme.json', 'icons/../../x', 'icons\\..\\..\\x', '/etc/x', 'C:\\x'])('%s is refused', path => {
  expect(() => unpack(zipOf('on.png', path))).toThrow('outside');
});
