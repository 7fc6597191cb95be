/*
 * Sends a non-ASCII text through the cipher and back, then tries damaged secrets.
 */
import { decrypt, encrypt } from './cipher';

test('a text can be read again, and only a text that was enciphered here', () => {
  const secret = encrypt('Benutzer 7 ü');
  expect(secret).not.toContain('Benutzer');
  expect(decrypt(secret)).toBe('Benutzer 7 ü');
  // "x" is no hex digit; a changed first byte fails authentication.
  for (const other of ['', 'abc', `${secret.slice(0, -1)}x`, `00${secret.slice(2)}`]) expect(decrypt(other)).toBe('');
});
