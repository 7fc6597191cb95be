import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { I18n } from '../core/I18n';
import { toastShort } from '../core/screen/ToastUtil';
import { applyTheme, findTheme, isThemeUid, numberRoomsFor, storeTheme, themeFolder } from '../core/theme/themes';
import type { ThemeInfo } from '../core/theme/themeTypes';
import { files } from '../platform/files';
import { HttpUtils } from './HttpUtils';

/** A theme as the configuration server describes it. */
export type ThemeRecord = Omit<ThemeInfo, 'type'> & { appName: string; downloadUrl: string };

/** The theme that was asked for last; an older one may still be on its way. */
let wanted = '';

export const ThemeUtil = {
  /** Makes a theme the current one: at once as the phone knows it, and then as the server has it. */
  async getThemeInfo(uid: string) {
    if (!isThemeUid(uid)) return;
    wanted = uid;
    numberRoomsFor(uid);
    const known = findTheme(uid);
    if (known) ThemeUtil.saveThemeData({ ...known, uid });

    if (!(await HttpUtils.getNetInfo())) appEvents.emit('network_error', 0);
    const reply = await HttpUtils.newGet<ThemeRecord>(constant.THEME_URL + uid);
    if (reply?.appName !== constant.APP_NAME || !isThemeUid(reply.uid) || wanted !== uid) return;
    const record = reply as ThemeRecord;

    const stored = findTheme(record.uid);
    const isBuiltIn = String(record.uid) === constant.DEFAULT_THEME_UID;
    if (isBuiltIn || stored?.version === record.version) {
      ThemeUtil.saveThemeData({ ...record, type: stored?.type ?? constant.THEME_SAVE_LOCAL });
      return;
    }
    appEvents.emit('show_theme_down_modal', 0);
    const isComplete = await ThemeUtil.downNewCourse(record);
    if (isComplete && wanted === uid) ThemeUtil.saveThemeData({ ...record, type: constant.THEME_SAVE_FILE });
  },

  /**
   * Fetches the pictures of a theme and unpacks them; false when that failed, which the user has then been told.
   * The event `down_theme_progress` tells how far it is, and 1 at the end in either case.
   */
  async downNewCourse({ uid, downloadUrl }: Pick<ThemeRecord, 'uid' | 'downloadUrl'>): Promise<boolean> {
    const tell = (share: number) => appEvents.emit('down_theme_progress', share);
    const folder = themeFolder(uid);
    const zip = `${folder}.zip`;
    try {
      // A browser keeps no files: there the theme counts as downloaded, and its pictures are the built-in drawings.
      if (!files.isAvailable) return true;
      await files.download(downloadUrl, zip, share => tell(share * 0.8));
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
};
