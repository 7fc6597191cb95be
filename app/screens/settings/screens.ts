import { hostScreen } from '../../components/page/ScreenHost';
import { CopyScreenView } from '../common/copy/CopyScreenView';
import { OptionListView } from '../common/options/OptionListView';
import { SyncDevices } from './copy/SyncDevices';
import { SyncLightSetting } from './copy/SyncLightSetting';
import { AngleSetting } from './curtains/AngleSetting';
import { CurtainControl } from './curtains/CurtainControl';
import { CurtainControlView } from './curtains/CurtainControlView';
import { StrokeSetting } from './curtains/StrokeSetting';
import { StrokeSettingView } from './curtains/StrokeSettingView';
import { DeviceSetting } from './device/DeviceSetting';
import { DeviceSettingView } from './device/DeviceSettingView';
import { CurrentSelect } from './driver/CurrentSelect';
import { FrequencySelect } from './driver/FrequencySelect';
import { LightLoadSetting } from './driver/LightLoadSetting';
import { LightLoadSettingView } from './driver/LightLoadSettingView';
import { PinSetting } from './driver/PinSetting';
import { EditTime } from './EditTime';
import { ModelSelect } from './ModelSelect';
import { SwitchAndSensorMoreSetting } from './more/SwitchAndSensorMoreSetting';
import { SwitchAndSensorMoreSettingView } from './more/SwitchAndSensorMoreSettingView';
import { PowerAction } from './power/PowerAction';
import { SwitchChooseDetails } from './SwitchChooseDetails';
import { SwitchChooseDetailsView } from './SwitchChooseDetailsView';

export const screens = {
  DeviceSetting: hostScreen(DeviceSetting, DeviceSettingView),
  SwitchAndSensorMoreSetting: hostScreen(SwitchAndSensorMoreSetting, SwitchAndSensorMoreSettingView),
  SwitchChooseDetails: hostScreen(SwitchChooseDetails, SwitchChooseDetailsView),
  LightLoadSetting: hostScreen(LightLoadSetting, LightLoadSettingView),
  CurtainControl: hostScreen(CurtainControl, CurtainControlView),
  StrokeSetting: hostScreen(StrokeSetting, StrokeSettingView),

  EditTime: hostScreen(EditTime, OptionListView),
  ModelSelect: hostScreen(ModelSelect, OptionListView),
  PowerAction: hostScreen(PowerAction, OptionListView),
  CurrentSelect: hostScreen(CurrentSelect, OptionListView),
  PinSetting: hostScreen(PinSetting, OptionListView),
  FrequencySelect: hostScreen(FrequencySelect, OptionListView),
  AngleSetting: hostScreen(AngleSetting, OptionListView),

  SyncDevices: hostScreen(SyncDevices, CopyScreenView),
  SyncLightSetting: hostScreen(SyncLightSetting, CopyScreenView),
};
