import { hostScreen } from '../../components/page/ScreenHost';
import { AppSetting } from './AppSetting';
import { AppSettingView } from './AppSettingView';
import { MinePageView } from './MinePageView';
import { Page5 } from './Page5';
import { ScanThemeQR } from './ScanThemeQR';
import { ScanThemeQRView } from './ScanThemeQRView';
import { Theme } from './Theme';
import { ThemeView } from './ThemeView';

export const screens = {
  Page5: hostScreen(Page5, MinePageView),
  AppSetting: hostScreen(AppSetting, AppSettingView),
  Theme: hostScreen(Theme, ThemeView),
  ScanThemeQR: hostScreen(ScanThemeQR, ScanThemeQRView),
};
