/*
 * Checks that separators, control characters and leading dots go, and an emptied name becomes "_".
 */
import { fileName } from './fileName';

test.each([
  ['Living room', 'Living room'],
  ['AA:BB:CC:DD:EE:FF', 'AABBCCDDEEFF'],
  ['../../theme/2', 'theme2'],
  ['..', '_'],
  ['\\\n', '_'],
])('%j becomes %j', (name, safe) => {
  expect(fileName(name)).toBe(safe);
});
