import { aessiv } from '@noble/ciphers/aes.js';
import { bytesToHex, bytesToUtf8, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { settings } from './settings';

const cipher = () => aessiv(hexToBytes(settings.CIPHER_KEY));

/** Texts that leave the app or rest in its store unreadable: the cloud user id, the address in a theme's code. */
export const encrypt = (text: string) => (text ? bytesToHex(cipher().encrypt(utf8ToBytes(text))) : '');

/** The text again; "" when it isn't one that `encrypt` made with the key of this build. */
export function decrypt(secret: string) {
  try {
    return bytesToUtf8(cipher().decrypt(hexToBytes(secret)));
  } catch {
    return '';
  }
}
