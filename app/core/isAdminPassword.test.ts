import { isAdminPassword } from './isAdminPassword';
import { settings } from './settings';

test('an absent password never opens a home', () => {
  expect(isAdminPassword('', undefined)).toBe(false);
  expect(isAdminPassword('', '')).toBe(false);
  expect(isAdminPassword('secret', 'secret')).toBe(true);
  expect(isAdminPassword('master', 'secret')).toBe(false);
  settings.ORVINE_ADMIN_PWD = 'master';
  expect(isAdminPassword('master', 'secret')).toBe(true);
  settings.ORVINE_ADMIN_PWD = '';
});
