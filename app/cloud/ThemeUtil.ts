import * as v from 'valibot';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { I18n } from '../core/I18n';
import { SyncStorage } from '../core/SyncStorage';
import { toastShort } from '../core/screen/ToastUtil';
import { builtInThemes } from '../core/theme/builtInThemes';
import { themeShape } from '../core/theme/themeShape';
import { applyTheme, findTheme, isThemeUid, storeTheme, themeFolder } from '../core/theme/themes';
import type { ThemeInfo } from '../core/theme/themeTypes';
import { files } from '../platform/files';
import { orElse, readAs, type Shaped, text } from '../platform/shapes';
import { HttpUtils } from './HttpUtils';
import type { Reply } from './request';

/** A theme as the configuration server describes it. */
export type ThemeRecord = Omit<ThemeInfo, 'type'> & { downloadUrl: string };

/** What else it holds is the theme itself, which has a shape of its own. */
const themeReply = v.looseObject({ appName: orElse(text, ''), downloadUrl: orElse(text, '') });

/** Nothing comes back when the server doesn't answer. */
export const askForTheme = (uid: string) => HttpUtils.newGet(constant.THEME_URL + uid, themeReply);

/** The record in a reply, if that is one of a theme of this app. */
export function themeRecord(reply: Reply<Shaped<typeof themeReply>> | undefined): ThemeRecord | undefined {
  if (reply?.appName !== constant.APP_NAME) return undefined;
  const theme = readAs(themeShape, reply, 'a theme');
  return theme && isThemeUid(theme.uid) ? { ...theme, downloadUrl: reply.downloadUrl ?? '' } : undefined;
}

/** A download is given up after so long without progress. */
const STALLED_MS = 40_000;

/** The theme that was asked for last; an older one may still be on its way. */
let wanted = '';

export const ThemeUtil = {
  /** Gives the app the look of the home that it enters. What is still on its way for another one comes too late. */
  show(uid: string) {
    wanted = uid;
    if (uid !== constant.THEME_UID) ThemeUtil.getThemeInfo(uid);
  },

  /** Makes a theme the current one: at once as the phone knows it, and then as the server has it. */
  async getThemeInfo(uid: string) {
    if (!isThemeUid(uid)) return;
    wanted = uid;
    const known = findTheme(uid);
    if (known) ThemeUtil.saveThemeData({ ...known, uid });

    if (!(await HttpUtils.getNetInfo())) appEvents.emit('network_error', 0);
    const record = themeRecord(await askForTheme(uid));
    if (!record || wanted !== uid) return;

    if (ThemeUtil.hasPictures(record)) {
      ThemeUtil.saveThemeData({ ...record, type: findTheme(record.uid)?.type ?? constant.THEME_SAVE_LOCAL });
      return;
    }
    appEvents.emit('show_theme_down_modal', 0);
    const isComplete = await ThemeUtil.downNewCourse(record);
    if (isComplete && wanted === uid) ThemeUtil.saveThemeData({ ...record, type: constant.THEME_SAVE_FILE });
  },

  /** Those of that version; the default theme never needs any. */
  hasPictures: ({ uid, version }: ThemeRecord) =>
    String(uid) === constant.DEFAULT_THEME_UID || findTheme(uid)?.version === version,

  /**
   * Fetches the pictures of a theme and unpacks them; false when that failed, which the user has then been told.
   * The event `down_theme_progress` tells how far it is, and 1 at the end in either case.
   */
  async downNewCourse({ uid, downloadUrl }: Pick<ThemeRecord, 'uid' | 'downloadUrl'>): Promise<boolean> {
    const tell = (share: number) => appEvents.emit('down_theme_progress', share);
    const folder = themeFolder(uid);
    const zip = `${folder}.zip`;
    try {
      if (!isThemeUid(uid)) throw new Error('That is no uid');
      // A browser keeps no files: there the theme counts as downloaded, and its pictures are the built-in drawings.
      if (!files.isAvailable) return true;
      await downloadSteadily(downloadUrl, zip, share => tell(share * 0.8));
      tell(0.9);
      await files.unzip(zip, folder);
      files.remove(zip);
      return true;
    } catch (error) {
      console.warn(`ThemeUtil: the pictures of theme ${uid} could not be loaded`, error);
      toastShort(I18n.t('scan_theme_toast1'));
      return false;
    } finally {
      tell(1);
    }
  },

  /** Stores a theme's record and makes it the look of the app. */
  saveThemeData({ uid, version, colors, functions, type }: ThemeInfo) {
    wanted = String(uid);
    const record = { uid, version, colors, functions, type };
    storeTheme(record);
    applyTheme(record);
  },

  /** The user's own choice, with the code that it was read from. New homes get it. */
  choose(theme: ThemeInfo, code: string) {
    rememberChoice(String(theme.uid), code);
    ThemeUtil.saveThemeData(theme);
  },

  /** Back to the look that the app comes with. What was downloaded is kept. */
  clear() {
    const [builtIn] = builtInThemes;
    rememberChoice('0', '0');
    wanted = constant.DEFAULT_THEME_UID;
    applyTheme({ ...builtIn, colors: findTheme(builtIn.uid)?.colors ?? builtIn.colors });
  },
};

function rememberChoice(uid: string, code: string) {
  SyncStorage.putValue('themeUid', uid);
  SyncStorage.putValue('themeUrl', code);
}

/** Fails when nothing has arrived for too long, even where the download itself would hang on. */
function downloadSteadily(address: string, path: string, onProgress: (share: number) => void) {
  const abort = new AbortController();
  let watchdog: ReturnType<typeof setTimeout> | undefined;
  return new Promise<void>((resolve, reject) => {
    const watch = () => {
      clearTimeout(watchdog);
      watchdog = setTimeout(() => {
        abort.abort();
        reject(new Error('The download has stalled'));
      }, STALLED_MS);
    };
    const progressed = (share: number) => {
      if (abort.signal.aborted) return;
      watch();
      onProgress(share);
    };
    watch();
    files.download(address, path, progressed, abort.signal).then(resolve, reject);
  }).finally(() => clearTimeout(watchdog));
}
