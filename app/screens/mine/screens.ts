import { hostScreen } from '../../components/page/ScreenHost';
import { AppSetting } from './AppSetting';
import { AppSettingView } from './AppSettingView';
import { MinePageView } from './MinePageView';
import { Page5 } from './Page5';

export const screens = {
  Page5: hostScreen(Page5, MinePageView),
  AppSetting: hostScreen(AppSetting, AppSettingView),
};
