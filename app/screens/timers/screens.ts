import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { AddAutoScene } from './AddAutoScene';
import { AddAutoSceneView } from './AddAutoSceneView';
import { AddTimer } from './AddTimer';
import { AddTimerView } from './AddTimerView';
import { AutoScene } from './AutoScene';
import { AutoSceneView } from './AutoSceneView';
import { EditTimer } from './EditTimer';
import { EditTimerView } from './EditTimerView';
import { TimerChangeDevice } from './TimerChangeDevice';
import { TimerChangeDeviceView } from './TimerChangeDeviceView';
import { TimerDetails } from './TimerDetails';
import { TimerDetailsView } from './TimerDetailsView';
import { TimerRepeat } from './TimerRepeat';

export const screens = {
  AutoScene: hostScreen(AutoScene, AutoSceneView),
  AddAutoScene: hostScreen(AddAutoScene, AddAutoSceneView),
  AddTimer: hostScreen(AddTimer, AddTimerView),
  EditTimer: hostScreen(EditTimer, EditTimerView),
  TimerChangeDevice: hostScreen(TimerChangeDevice, TimerChangeDeviceView),
  TimerDetails: hostScreen(TimerDetails, TimerDetailsView),
  TimerRepeat: hostScreen(TimerRepeat, OptionListView),
};
