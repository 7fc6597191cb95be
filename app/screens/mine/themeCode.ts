import * as v from 'valibot';
import { decrypt, encrypt } from '../../core/cipher';
import { constant } from '../../core/constant';
import { isThemeUid } from '../../core/theme/themes';
import { json, maybe, text } from '../../platform/shapes';

/** The text of the QR code by which another phone installs a theme. */
export const themeCode = (uid: string) =>
  JSON.stringify({ themeUrl: encrypt(constant.THEME_URL + uid), themeName: '', customerName: '' });

const anyCode = json(v.object({ themeUrl: maybe(text) }));

/** The theme that a code names. A code for something else is "foreign"; anything else is "broken". */
export function readThemeCode(scanned: string): { uid: string } | 'foreign' | 'broken' {
  // Some printed codes begin with a byte order mark.
  const code = v.safeParse(anyCode, scanned.startsWith('{') ? scanned : scanned.slice(1));
  if (!code.success) return 'broken';
  const { themeUrl } = code.output;
  if (!themeUrl) return 'foreign';
  const address = decrypt(themeUrl);
  const uid = address.slice(constant.THEME_URL.length);
  return address.startsWith(constant.THEME_URL) && isThemeUid(uid) ? { uid } : 'broken';
}
