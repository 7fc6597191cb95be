/*
 * Checks how administrator passwords are stored and accepted, for the phone itself and for a
 * stored home. The tests go through real storage functions and real hashing, so those that derive
 * several hashes get a longer time limit.
 */
import { editNet, homeOf, readHomes } from '../../../core/home/homes';
import { SyncStorage } from '../../../core/SyncStorage';
import { settings } from '../../../core/settings';
import { enterHome } from '../../../mesh/testing';
import { isAdminPassword, isAdminPasswordOf, setAdminPassword } from './adminPassword';

// Real random bytes are needed, since the first test expects two salts to differ. The `require`
// stands inside because Jest lifts this call above the imports.
jest.mock('expo-crypto', () => ({ getRandomBytes: require('node:crypto').randomBytes }));

const kept = () => SyncStorage.getText('adminPwd');

test('only a salted hash is stored, and it is no password itself', async () => {
  await setAdminPassword('secret');
  const first = kept();
  await setAdminPassword('secret');
  expect(kept()).not.toBe(first);
  expect(kept()).not.toContain('secret');
  // The stored hash is tried as an entry too: it is hashed like any other text and so doesn't
  // match itself.
  expect(await Promise.all(['secret', 'Secret', '', kept()].map(isAdminPassword))).toEqual([true, false, false, false]);
}, 30_000);

// The first yes compares clear text and then replaces it by a hash; the second has to come from
// that hash.
test('a password from before is accepted and replaced', async () => {
  enterHome();
  editNet((_, home) => Object.assign(home, { adminPwd: 'secret' }));
  expect(await isAdminPasswordOf('11121314', 'secret')).toBe(true);
  expect(homeOf('11121314')?.adminPwd).toMatch(/^pbkdf2\$/);
  expect(await isAdminPasswordOf('11121314', 'secret')).toBe(true);
}, 30_000);

test('a home without one opens only with the master password', async () => {
  enterHome();
  expect(await isAdminPasswordOf('11121314', '')).toBe(false);
  expect(await isAdminPasswordOf('11121314', 'master')).toBe(false);
  jest.replaceProperty(settings, 'ORVINE_ADMIN_PWD', 'master');
  expect(await isAdminPasswordOf('11121314', 'master')).toBe(true);
});

// Clear text is compared as it stands, so a home still holding '0' would accept the entry '0'.
// Writing to storage directly makes the value pass through the reading of homes.
test.each([0, '0'])('the %j that homes without one have stored is no password', async adminPwd => {
  enterHome();
  SyncStorage.putValue('data', JSON.stringify({ data: readHomes().map(home => ({ ...home, adminPwd })) }));
  expect(await isAdminPasswordOf('11121314', '0')).toBe(false);
});
