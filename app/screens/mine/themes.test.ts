import { logIn, withCloud } from '../../cloud/testing';
import { encrypt } from '../../core/cipher';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { newHome } from '../../core/home/newHome';
import { SyncStorage } from '../../core/SyncStorage';
import type { Navigation } from '../../core/screen/Screen';
import { builtInThemes } from '../../core/theme/builtInThemes';
import { applyTheme, findTheme, storeTheme } from '../../core/theme/themes';
import { joinHome } from '../../mesh/joinHome';
import { enterHome } from '../../mesh/testing';
import { qrCodeFromAlbum } from '../../platform/camera/album';
import { files } from '../../platform/files';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { ScanThemeQR } from './ScanThemeQR';
import { Theme } from './Theme';
import { themeCode } from './themeCode';

jest.mock('../../platform/camera/album');
jest.mock('../../platform/files', () => ({
  files: { isAvailable: true, address: String, download: jest.fn(), unzip: async () => {}, remove() {} },
}));
jest.useFakeTimers();
jest.spyOn(console, 'warn').mockImplementation(() => {});

const cloud = withCloud();
const wait = (ms = 100) => jest.advanceTimersByTimeAsync(ms);
const download = jest.mocked(files.download);
const goBackFrom = jest.fn();
const callback = jest.fn();
const navigation = { goBackFrom } as unknown as Navigation;

let scanner: ScanThemeQR;
let screen: Theme;

async function scan(text: string) {
  scanner.seen(text);
  await wait();
}

/** The next download goes as far as the test lets it. */
function holdDownload() {
  const held = { progress: (_share: number) => {}, finish: () => {}, signal: undefined as AbortSignal | undefined };
  download.mockImplementationOnce(
    (_address, _path, progress, signal) => new Promise(finish => Object.assign(held, { progress, finish, signal })),
  );
  return held;
}

const choice = () => [constant.THEME_UID, SyncStorage.getText('themeUid'), SyncStorage.getText('themeUrl')];
const UNTOUCHED = ['2', '', ''];

beforeEach(async () => {
  jest.clearAllMocks();
  download.mockResolvedValue();
  recordCalls();
  enterHome();
  for (const key of ['themeUid', 'themeUrl'] as const) SyncStorage.putValue(key, '0');
  SyncStorage.putValue('theme', JSON.stringify({ data: builtInThemes }));
  applyTheme(builtInThemes[0]);
  constant.LIGHT_GROUP_NUM = 32;
  screen = new Theme(undefined, navigation);
  scanner = new ScanThemeQR({ callback }, navigation);
  screen.mounted();
  scanner.mounted();
  await wait();
  said();
});
afterEach(() => {
  scanner.end();
  screen.end();
});

describe('a scanned code', () => {
  test('of a theme that the phone has applies at once, and is shown as it was read', async () => {
    const code = `\uFEFF${themeCode('3')}`;
    await scan(code);
    expect(download).not.toHaveBeenCalled();
    expect(choice()).toEqual(['3', '3', code]);
    expect(constant).toMatchObject({ IS_CURTAIN_TAB_SHOW: false, IS_THEME_IMAGE_LOCAL: true });
    expect(screen.state).toMatchObject({ qrValue: code, row: { name: 'QX', status: 'chosen' } });
    expect([goBackFrom, callback].map(step => step.mock.calls.length)).toEqual([1, 1]);
  });

  test('of another theme counts only once its pictures are there', async () => {
    const panel: unknown[] = [];
    scanner.listen(appEvents, 'show_theme_down_modal', () => panel.push('open'));
    scanner.listen(appEvents, 'down_theme_progress', share => panel.push(share));
    const held = holdDownload();
    await scan(themeCode('8'));
    held.progress(0.5);
    await scan(themeCode('3'));
    expect([panel, choice()]).toEqual([['open', 0.4], UNTOUCHED]);
    held.finish();
    await wait();
    expect(choice()).toEqual(['8', '8', themeCode('8')]);
    expect([panel.at(-1), findTheme('8')?.type]).toEqual([1, 'file']);
  });

  test('of the school leaves it to that edition how to go on', async () => {
    await scan(themeCode('9'));
    expect(constant.THEME_UID).toBe('9');
    expect(callback).not.toHaveBeenCalled();
  });

  const naming = (address: () => string) => () => JSON.stringify({ themeUrl: encrypt(address()) });
  test.each([
    ['is plain text', () => 'hello'],
    ['has two characters before it', () => `xx${themeCode('3')}`],
    ['holds no text', () => '{"themeUrl":{"toString":1}}'],
    ['was not enciphered by us', () => JSON.stringify({ themeUrl: `${constant.THEME_URL}3` })],
    ['names another server', naming(() => 'https://elsewhere.test/v3/theme/3')],
    ['reaches beyond the themes', naming(() => `${constant.THEME_URL}../theme/3`)],
    ['names no known theme', () => themeCode('77')],
  ])('that %s is refused and changes nothing', async (_, code) => {
    await scan(code());
    expect([said(), choice()]).toEqual(['The QR code is incorrect', UNTOUCHED]);
    await scan(themeCode('3'));
    expect(constant.THEME_UID).toBe('3');
  });

  test.each([
    ['another app', { appName: 'Other' }],
    ['a uid that names another folder', { uid: '../data' }],
    ['a uid that is no text', { uid: { toString: 1 } }],
  ])('whose record has %s is refused', async (_, change) => {
    const record = { ...builtInThemes[1], appName: constant.APP_NAME, ...change };
    globalThis.fetch = async () => new Response(JSON.stringify(record));
    await scan(themeCode('3'));
    expect([said(), choice()]).toEqual(['The QR code is incorrect', UNTOUCHED]);
  });

  test('for something else is passed over by the camera, and refused from the album', async () => {
    await scan('{"uid":"abc"}');
    expect(said()).toBeUndefined();
    jest.mocked(qrCodeFromAlbum).mockResolvedValue('{"uid":"abc"}');
    await scanner.fromAlbum();
    expect(said()).toBe('The QR code is incorrect');
  });

  test('whose download stalls is given up for good, and can be tried again', async () => {
    const held = holdDownload();
    await scan(themeCode('8'));
    await wait(39_000);
    held.progress(0.1);
    await wait(39_000);
    expect(held.signal?.aborted).toBe(false);
    await wait(1000);
    expect([said(), held.signal?.aborted]).toEqual(['Download failed, please try again', true]);
    held.finish();
    await wait(5000);
    expect(choice()).toEqual(UNTOUCHED);
    await scan(themeCode('8'));
    expect(constant.THEME_UID).toBe('8');
  });

  test('does not renumber the rooms of the current home, only those of new ones', async () => {
    await scan(themeCode('14'));
    expect([constant.THEME_UID, constant.LIGHT_GROUP_NUM]).toEqual(['14', 32]);
    const home = newHome({ netId: '1', name: 'New', password: '1234' });
    expect(home.netData[0].rooms.map(({ roomId }) => roomId)).toEqual([0, 64, 1, 65, 2, 66, 3, 67]);
    joinHome(home);
    enterHome();
    screen.clear();
    expect([constant.THEME_UID, constant.LIGHT_GROUP_NUM]).toEqual(['2', 64]);
  });
});

describe('the current theme', () => {
  async function outdated() {
    const theme = { ...builtInThemes[0], uid: '8', version: 0, type: 'file' as const };
    storeTheme(theme);
    applyTheme(theme);
    await wait();
    const { row } = screen.state;
    if (row?.status !== 'outdated') throw new Error(`The theme is ${row?.status}`);
    return row;
  }

  test('is brought up to date by a tap, and fetched only once', async () => {
    const row = await outdated();
    const held = holdDownload();
    screen.download(row);
    screen.download(row);
    held.finish();
    await wait();
    expect(download).toHaveBeenCalledTimes(1);
    expect(findTheme('8')).toMatchObject({ version: 1, type: 'file' });
    expect(screen.state.row?.status).toBe('present');
  });

  test('does not come back with a download that ends after it was cleared', async () => {
    const row = await outdated();
    const held = holdDownload();
    screen.download(row);
    screen.clear();
    held.finish();
    await wait();
    expect(constant).toMatchObject({ THEME_UID: '2', IS_THEME_IMAGE_LOCAL: true });
  });

  test('is cleared without a server too, together with its code and the login', async () => {
    await scan(themeCode('4'));
    logIn();
    cloud.faults = { 'GET /v3/themeLanguages': 500 };
    screen.clear();
    await wait();
    expect(choice()).toEqual(UNTOUCHED);
    expect(screen.state).toEqual({ qrValue: '' });
    expect(constant).toMatchObject({ IS_CURTAIN_TAB_SHOW: true, IS_SENSOR_TAB_SHOW: true });
    expect([SyncStorage.getText('phone'), constant.TORNAVI_ID]).toEqual(['', '']);
  });

  test('has a code even when it was not scanned', () => {
    SyncStorage.putValue('themeUid', '3');
    applyTheme(builtInThemes[1]);
    expect(screen.state.qrValue).toBe(themeCode('3'));
  });
});
