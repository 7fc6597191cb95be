import { constant } from '../core/constant';
import { darkPalette } from '../core/constant/theme';
import { appEvents } from '../core/events';
import { SyncStorage } from '../core/SyncStorage';
import { builtInThemes } from '../core/theme/builtInThemes';
import { findTheme } from '../core/theme/themes';
import { files } from '../platform/files';
import { ThemeUtil } from './ThemeUtil';
import { answerRequests } from './testing';

jest.mock('../platform/files', () => ({
  files: {
    isAvailable: true,
    address: (path: string) => `file:///app/${path}`,
    download: jest.fn(async (_address: string, _path: string, onProgress: (share: number) => void) => onProgress(0.5)),
    unzip: jest.fn(async () => {}),
    remove: () => {},
  },
}));

/**
 * The uid shows in the palette, padded to two digits: '8' gives `#000008`, so a test can tell
 * whose colours were applied. The right `appName` is needed, or `themeRecord` drops the reply.
 */
const reply = (uid: string, version: number, more: object = {}) => ({
  body: {
    appName: constant.APP_NAME,
    uid,
    version,
    downloadUrl: `http://localhost/${uid}.zip`,
    colors: { ...darkPalette, popupBackground: `#0000${uid.padStart(2, '0')}` },
    functions: {},
    ...more,
  },
});

let progress: number[];

constant.THEME_URL = 'https://config.test/v3/theme/';
jest.spyOn(console, 'warn').mockImplementation(() => {});

beforeEach(() => {
  SyncStorage.putValue('theme', JSON.stringify({ data: builtInThemes }));
  progress = [];
  appEvents.addListener('down_theme_progress', share => progress.push(share));
  // Clears the recorded calls but keeps the implementation, so `calls[0]` and the call counts
  // below belong to the running test.
  jest.mocked(files.download).mockClear();
});

test('a theme that the phone lacks is downloaded, stored and applied', async () => {
  answerRequests(reply('8', 4, { functions: { notSupportS: ['curtain', 'sensor'] } }));
  await ThemeUtil.getThemeInfo('8');
  expect(jest.mocked(files.download).mock.calls[0].slice(0, 2)).toEqual(['http://localhost/8.zip', 'theme/8.zip']);
  expect(files.unzip).toHaveBeenCalledWith('theme/8.zip', 'theme/8');
  // The download reports 0.5, which counts for 0.8 of the whole: 0.4. Then come 0.9 before
  // unpacking and 1 from the `finally`.
  expect(progress).toEqual([0.4, 0.9, 1]);
  expect(findTheme('8')).toMatchObject({ version: 4, type: 'file' });
  expect(constant).toMatchObject({
    THEME_UID: '8',
    IS_THEME_IMAGE_LOCAL: false,
    IMAGE_BASE_URI: 'file:///app/theme/8/',
    IS_LIGHT_TAB_SHOW: true,
    IS_CURTAIN_TAB_SHOW: false,
    IS_SENSOR_TAB_SHOW: false,
  });

  // The same version is now stored, so only the record is saved. Its type stays 'file', and the
  // empty `functions` bring the curtain tab back.
  answerRequests(reply('8', 4));
  await ThemeUtil.getThemeInfo('8');
  expect(files.download).toHaveBeenCalledTimes(1);
  expect(constant).toMatchObject({ IS_THEME_IMAGE_LOCAL: false, IS_CURTAIN_TAB_SHOW: true });
});

test('the built-in theme takes a new palette, but no pictures', async () => {
  const sent = answerRequests(reply('2', 9));
  await ThemeUtil.getThemeInfo('2');
  expect(sent[0].headers.get('Cache-Control')).toBe('no-cache');
  expect(files.download).not.toHaveBeenCalled();
  expect(constant).toMatchObject({ IS_THEME_IMAGE_LOCAL: true, THEME_COLOR: { popupBackground: '#000002' } });
});

test('what the phone knows applies without an answer, also under a number for its uid', async () => {
  answerRequests(undefined);
  await ThemeUtil.getThemeInfo('3');
  expect(constant).toMatchObject({ THEME_UID: '3', IS_CURTAIN_TAB_SHOW: false });
  expect(constant.THEME_COLOR.text.common).toBe('#333333');
});

test('a failed download leaves the theme as it is and ends the progress', async () => {
  answerRequests(undefined);
  await ThemeUtil.getThemeInfo('2');
  jest.mocked(files.unzip).mockRejectedValueOnce(new Error('reaches out of theme/8'));
  answerRequests(reply('8', 4));
  await ThemeUtil.getThemeInfo('8');
  expect(progress.at(-1)).toBe(1);
  // Unpacking failed, so `saveThemeData` was never reached for theme 8: it is neither stored nor
  // applied.
  expect([constant.THEME_UID, findTheme('8')]).toEqual(['2', undefined]);
});

test.each([
  ['another', async () => ThemeUtil.getThemeInfo('2')],
  ['back to a home with the look that the app still has', async () => ThemeUtil.show('2')],
])('a theme that arrives after the user has moved on, %s, does not take over', async (_, moveOn) => {
  answerRequests(undefined);
  await ThemeUtil.getThemeInfo('2');
  // Moves on in the middle of the download. `show('2')` only changes `wanted`, as theme 2 is still
  // applied, and that alone must stop theme 8.
  jest.mocked(files.download).mockImplementationOnce(moveOn);
  // The second answer is for the request that `getThemeInfo('2')` makes meanwhile.
  answerRequests(reply('8', 4), undefined);
  await ThemeUtil.getThemeInfo('8');
  expect(constant.THEME_UID).toBe('2');
});

test.each(['../../data', '8/..', ''])('a uid that is no number (%p) is not asked for', async uid => {
  const sent = answerRequests(reply('8', 4));
  await ThemeUtil.getThemeInfo(uid);
  expect(sent).toEqual([]);
});

test('a record with half a palette is completed', () => {
  const colors = { popupBackground: '#102030' } as typeof darkPalette;
  ThemeUtil.saveThemeData({ uid: '8', version: 1, colors, functions: {}, type: 'file' });
  expect(constant.THEME_COLOR).toEqual({ ...darkPalette, popupBackground: '#102030' });
});
