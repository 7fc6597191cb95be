/*
 * Pairs each screen class of this edition with the view that draws it, through `hostScreen`. The
 * view reads the state and calls the methods of the class beside it, so the two have to fit.
 */
import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../../screens/common/options/OptionListView';
import { OrvineLight } from './batch/OrvineLight';
import { OrvineLightView } from './batch/OrvineLightView';
import { OrvineTimer } from './controller/OrvineTimer';
import { OrvineTimerView } from './controller/OrvineTimerView';
import { EnergyStatistics } from './energy/EnergyStatistics';
import { EnergyStatisticsTime } from './energy/EnergyStatisticsTime';
import { EnergyStatisticsView } from './energy/EnergyStatisticsView';
import { EditOrvineSensor } from './plan/EditOrvineSensor';
import { EditOrvineSensorSetting } from './plan/EditOrvineSensorSetting';
import { EditOrvineSensorSettingView } from './plan/EditOrvineSensorSettingView';
import { EditOrvineSensorView } from './plan/EditOrvineSensorView';

/**
 * `EnergyStatisticsTime` is drawn by the common option list directly. `EditOrvineSensorSetting`
 * has a view of its own, which falls back on that list for options without a slider.
 */
export const screens = {
  EditOrvineSensor: hostScreen(EditOrvineSensor, EditOrvineSensorView),
  EditOrvineSensorSetting: hostScreen(EditOrvineSensorSetting, EditOrvineSensorSettingView),
  EnergyStatistics: hostScreen(EnergyStatistics, EnergyStatisticsView),
  EnergyStatisticsTime: hostScreen(EnergyStatisticsTime, OptionListView),
  OrvineLight: hostScreen(OrvineLight, OrvineLightView),
  OrvineTimer: hostScreen(OrvineTimer, OrvineTimerView),
};
