import * as v from 'valibot';
import { logOut } from '../../cloud/account';
import { HttpUtils } from '../../cloud/HttpUtils';
import { address } from '../../cloud/request';
import { askForTheme, type ThemeRecord, ThemeUtil, themeRecord } from '../../cloud/ThemeUtil';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import { Screen } from '../../core/screen/Screen';
import { findTheme } from '../../core/theme/themes';
import { goodOnes, orElse, text } from '../../platform/shapes';
import { themeCode } from './themeCode';

export type ThemeRow = {
  name: string;
  record: ThemeRecord;
  /** The phone lacks its pictures, or has older ones. Otherwise: whether the user has chosen it, or only the home. */
  status: 'missing' | 'outdated' | 'chosen' | 'present';
};

type State = {
  /** The current theme, once the server has told of it. */
  row?: ThemeRow;
  /** Empty while the user has chosen none. */
  qrValue: string;
};

const themeNames = v.object({
  themeLanguages: orElse(goodOnes(v.object({ themeUid: text, name: orElse(text, '') })), []),
});

function statusOf({ uid, version }: ThemeRecord): ThemeRow['status'] {
  const stored = findTheme(uid);
  if (String(uid) !== constant.DEFAULT_THEME_UID) {
    if (!stored) return 'missing';
    if (version > stored.version) return 'outdated';
  }
  return String(uid) === SyncStorage.getText('themeUid') ? 'chosen' : 'present';
}

async function readRow(uid: string): Promise<ThemeRow | undefined> {
  const language = I18n.isChinese() ? 'zh' : 'en';
  const query = address`v3/themeLanguages?appName=${constant.APP_NAME}&languageType=${language}`;
  const reply = await HttpUtils.newGet(constant.DOVRATEK_BASE_URL + query, themeNames);
  const named = reply?.themeLanguages?.find(({ themeUid }) => themeUid === uid);
  if (!named) return undefined;
  const record = themeRecord(await askForTheme(uid));
  return record && { name: named.name, record, status: statusOf(record) };
}

/** The theme in force: its state, its code for other phones, and the ways to another one or to none. */
export class Theme extends Screen<undefined, State> {
  state: State = { qrValue: '' };

  private isDownloading = false;

  mounted() {
    this.listen(appEvents, 'change_theme', () => this.showTheme());
    this.showTheme();
  }

  private async showTheme() {
    const uid = constant.THEME_UID;
    const chosen = SyncStorage.getText('themeUid');
    const { record, name = '' } = this.state.row ?? {};
    this.setState({
      qrValue: chosen && (SyncStorage.getText('themeUrl') || themeCode(chosen)),
      row: record && String(record.uid) === uid ? { name, record, status: statusOf(record) } : undefined,
    });
    const row = await readRow(uid);
    if (row && uid === constant.THEME_UID) this.setState({ row });
  }

  /** It goes on when its panel or this screen is closed. */
  async download({ record }: ThemeRow) {
    appEvents.emit('show_theme_down_modal', 0);
    if (this.isDownloading) return;
    this.isDownloading = true;
    const isComplete = await ThemeUtil.downNewCourse(record);
    this.isDownloading = false;
    if (!isComplete || String(record.uid) !== constant.THEME_UID) return;
    ThemeUtil.saveThemeData({ ...record, type: constant.THEME_SAVE_FILE });
  }

  scan = () => this.navigation.navigate('ScanThemeQR', {});

  /** Accounts belong to themes: the user is logged out with it. */
  clear = () => {
    logOut();
    ThemeUtil.clear();
  };
}
