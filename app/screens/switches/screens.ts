import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { OrvineRemoteSelectGroupView, SwitchChooseDeviceView } from './keys/chooserViews';
import { OrvineRemoteSelectGroup } from './keys/OrvineRemoteSelectGroup';
import { SwitchBtnFunction } from './keys/SwitchBtnFunction';
import { SwitchButtonSetting } from './keys/SwitchButtonSetting';
import { SwitchButtonSettingView } from './keys/SwitchButtonSettingView';
import { SwitchChooseDevice } from './keys/SwitchChooseDevice';
import { SwitchChooseScene } from './keys/SwitchChooseScene';
import { SwitchPercent } from './keys/SwitchPercent';
import { DazzlingLightView, LCSwitchColorView } from './options/colourViews';
import { DazzlingLight } from './options/DazzlingLight';
import { DeviceOperationalStatus } from './options/DeviceOperationalStatus';
import { DeviceOperationalStatusView } from './options/DeviceOperationalStatusView';
import { LCSwitchColor } from './options/LCSwitchColor';
import { LockSetting } from './options/LockSetting';
import { LockSettingView } from './options/LockSettingView';
import { SwitchBgColor } from './options/SwitchBgColor';
import { SwitchSetting } from './panel/SwitchSetting';
import { SwitchSettingView } from './panel/SwitchSettingView';

export const screens = {
  SwitchSetting: hostScreen(SwitchSetting, SwitchSettingView),
  SwitchButtonSetting: hostScreen(SwitchButtonSetting, SwitchButtonSettingView),
  SwitchChooseDevice: hostScreen(SwitchChooseDevice, SwitchChooseDeviceView),
  OrvineRemoteSelectGroup: hostScreen(OrvineRemoteSelectGroup, OrvineRemoteSelectGroupView),
  LockSetting: hostScreen(LockSetting, LockSettingView),
  DazzlingLight: hostScreen(DazzlingLight, DazzlingLightView),
  LCSwitchColor: hostScreen(LCSwitchColor, LCSwitchColorView),
  DeviceOperationalStatus: hostScreen(DeviceOperationalStatus, DeviceOperationalStatusView),

  SwitchBtnFunction: hostScreen(SwitchBtnFunction, OptionListView),
  SwitchPercent: hostScreen(SwitchPercent, OptionListView),
  SwitchChooseScene: hostScreen(SwitchChooseScene, OptionListView),
  SwitchBgColor: hostScreen(SwitchBgColor, OptionListView),
};
