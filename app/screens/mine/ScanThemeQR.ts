import { askForTheme, type ThemeRecord, ThemeUtil, themeRecord } from '../../cloud/ThemeUtil';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import type { Routes } from '../../core/screen/routes';
import { toastShort } from '../../core/screen/ToastUtil';
import { findTheme } from '../../core/theme/themes';
import { ScanScreen } from '../common/scanning/ScanScreen';
import { waitFor } from '../common/writes/waitFor';
import { readThemeCode } from './themeCode';

/** The theme in force, and the one that the user chose: a home may have another. */
const choice = () => `${constant.THEME_UID} ${SyncStorage.getText('themeUid')}`;

/** Installs the theme that a QR code names. Until all of it is there, nothing changes. */
export class ScanThemeQR extends ScanScreen<Routes['ScanThemeQR']> {
  state = {};

  private readonly themeBefore = constant.THEME_UID;
  private isBusy = false;
  private isOpen = true;

  unmounted() {
    this.isOpen = false;
  }

  protected async take(text: string, isFromAlbum?: boolean) {
    if (this.isBusy) return;
    const code = readThemeCode(text);
    // The camera may only have passed over another code.
    if (code === 'foreign' && !isFromAlbum) return;
    if (typeof code === 'string') return this.refuse();
    this.isBusy = true;
    if (await this.install(code.uid, text)) this.leadOn();
    else this.isBusy = false;
  }

  private async install(uid: string, code: string) {
    const reply = await waitFor(this, () => askForTheme(uid));
    const record = themeRecord(reply);
    if (!record) {
      if (reply) this.refuse();
      else this.failed();
      return false;
    }
    if (!ThemeUtil.hasPictures(record) && !(await this.download(record))) return false;
    ThemeUtil.choose({ ...record, type: findTheme(record.uid)?.type ?? constant.THEME_SAVE_FILE }, code);
    return true;
  }

  private failed() {
    toastShort(I18n.t('scan_theme_toast1'));
    this.takeAgain();
  }

  /** It goes on when its panel or this screen is closed, but counts only if no other theme has come meanwhile. */
  private async download(record: ThemeRecord) {
    const before = choice();
    appEvents.emit('show_theme_down_modal', 0);
    const isComplete = await ThemeUtil.downNewCourse(record);
    if (!isComplete) this.takeAgain();
    return isComplete && choice() === before;
  }

  private leadOn() {
    if (!this.isOpen) return;
    this.navigation.goBackFrom(this.navigation.key);
    // Into the school edition and out of it, its first page takes over.
    if (![this.themeBefore, constant.THEME_UID].includes(constant.EDUCATE_THEME_UID)) this.params.callback?.();
  }
}
