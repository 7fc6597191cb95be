import { I18n } from '../core/I18n';
import { SyncStorage } from '../core/SyncStorage';
import { shell } from './screens';

test('the app starts in the chosen language', async () => {
  SyncStorage.putValue('language', '3');
  await shell.load();
  expect(I18n.t('bottom1')).toBe('首頁');
});
