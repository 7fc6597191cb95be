import { hostScreen } from '../../components/page/ScreenHost';
import { WebScreenView } from '../common/web/WebScreenView';
import { AboutUs } from './AboutUs';
import { AppSetting } from './AppSetting';
import { AppSettingView } from './AppSettingView';
import { MinePageView } from './MinePageView';
import { Page5 } from './Page5';
import { ScanThemeQR } from './ScanThemeQR';
import { ScanThemeQRView } from './ScanThemeQRView';
import { Theme } from './Theme';
import { ThemeView } from './ThemeView';
import { Help, WebHelp } from './webPages';

export const screens = {
  Page5: hostScreen(Page5, MinePageView),
  AppSetting: hostScreen(AppSetting, AppSettingView),
  Theme: hostScreen(Theme, ThemeView),
  ScanThemeQR: hostScreen(ScanThemeQR, ScanThemeQRView),
  AboutUs: hostScreen(AboutUs, MinePageView),
  Help: hostScreen(Help, WebScreenView),
  WebHelp: hostScreen(WebHelp, WebScreenView),
};
