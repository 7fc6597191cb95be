/*
 * Pairs the class of each lamp screen, which holds its state and talks to the devices, with the
 * view that draws it. The result is one table of hosted screens, keyed by the name of the class.
 */
import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { EditVovirodSensorTime } from './desk/EditVovirodSensorTime';
import { SelectSceneMode } from './desk/SelectSceneMode';
import { VovirodColorControl } from './desk/VovirodColorControl';
import { VovirodColorControlView } from './desk/VovirodColorControlView';
import { VovirodSelectLevel } from './desk/VovirodSelectLevel';
import { VovirodSensor } from './desk/VovirodSensor';
import { VovirodSensorView } from './desk/VovirodSensorView';
import { RobotColorControl } from './head/RobotColorControl';
import { RobotColorControlView } from './head/RobotColorControlView';
import { ChaseManualSetting } from './sun/ChaseManualSetting';
import { ChaseManualSettingView } from './sun/ChaseManualSettingView';
import { ChaseSetting } from './sun/ChaseSetting';
import { ChaseSettingView } from './sun/ChaseSettingView';

/**
 * Three entries share OptionListView, so a change to that view reaches all of them:
 * EditVovirodSensorTime, VovirodSelectLevel and SelectSceneMode. ChaseManualSetting also finds the
 * type of its params in Routes under the name used as its key here.
 */
export const screens = {
  VovirodColorControl: hostScreen(VovirodColorControl, VovirodColorControlView),
  VovirodSensor: hostScreen(VovirodSensor, VovirodSensorView),
  EditVovirodSensorTime: hostScreen(EditVovirodSensorTime, OptionListView),
  VovirodSelectLevel: hostScreen(VovirodSelectLevel, OptionListView),
  SelectSceneMode: hostScreen(SelectSceneMode, OptionListView),
  RobotColorControl: hostScreen(RobotColorControl, RobotColorControlView),
  ChaseSetting: hostScreen(ChaseSetting, ChaseSettingView),
  ChaseManualSetting: hostScreen(ChaseManualSetting, ChaseManualSettingView),
};
