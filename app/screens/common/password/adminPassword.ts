import { pbkdf2Async } from '@noble/hashes/pbkdf2.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { getRandomBytes } from 'expo-crypto';
import { editHomes, homeOf } from '../../../core/home/homes';
import { SyncStorage } from '../../../core/SyncStorage';
import { settings } from '../../../core/settings';

/**
 * The administrator's password of the orvine edition. The phone has one, and each home made on it a copy, which travels
 * with the home when that is shared. So only a salted hash is kept. Earlier versions kept the text itself: it is still
 * accepted, and replaced when it is used.
 */

/** About a second on a slow phone. */
const ROUNDS = 20_000;
const SALT_BYTES = 16;
const HASHED = /^pbkdf2\$([0-9a-f]{32})\$[0-9a-f]{64}$/;

async function hash(password: string, salt = bytesToHex(getRandomBytes(SALT_BYTES))) {
  return `pbkdf2$${salt}$${bytesToHex(await pbkdf2Async(sha256, password, salt, { c: ROUNDS, dkLen: 32 }))}`;
}

const isClear = (kept: string | undefined): kept is string => typeof kept === 'string' && !!kept && !HASHED.test(kept);

/** The master password of the build opens everything; an empty entry nothing. */
async function opens(entered: string, kept: string | undefined) {
  if (!entered) return false;
  if (entered === settings.ORVINE_ADMIN_PWD) return true;
  const salt = HASHED.exec(kept ?? '')?.[1];
  return (salt ? await hash(entered, salt) : entered) === kept;
}

export const hasAdminPassword = () => SyncStorage.getText('adminPwd') !== '';

export const setAdminPassword = async (password: string) => SyncStorage.putValue('adminPwd', await hash(password));

/** Whether this is the phone's own. */
export async function isAdminPassword(entered: string) {
  const kept = SyncStorage.getText('adminPwd');
  if (!(await opens(entered, kept))) return false;
  if (isClear(kept)) await setAdminPassword(kept);
  return true;
}

/** Whether this is the one of a stored home. After a yes, the home holds no clear text any more. */
export async function isAdminPasswordOf(netId: string, entered: string) {
  if (!(await opens(entered, homeOf(netId)?.adminPwd))) return false;
  await hashAdminPasswordOf(netId);
  return true;
}

/** Before a home leaves the phone. */
export async function hashAdminPasswordOf(netId: string) {
  const kept = homeOf(netId)?.adminPwd;
  if (!isClear(kept)) return;
  const adminPwd = await hash(kept);
  editHomes(() => Object.assign(homeOf(netId) ?? {}, { adminPwd }));
}
