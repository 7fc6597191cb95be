import { hostScreen } from '../../../components/page/ScreenHost';
import { OptionListView } from '../../common/options/OptionListView';
import { ChooseSetting } from './detection/ChooseSetting';
import { EditSeptumSensor } from './detection/EditSeptumSensor';
import { EditSeptumSensorView } from './detection/EditSeptumSensorView';
import { SeptumSensorSetting } from './detection/SeptumSensorSetting';
import { EditSensorNew } from './EditSensorNew';
import { EditSensorNewView } from './EditSensorNewView';
import { OrvineSensorDetails } from './log/OrvineSensorDetails';
import { OrvineSensorDetailsView } from './log/OrvineSensorDetailsView';
import { OrvineSensorRoom } from './log/OrvineSensorRoom';
import { OrvineSensorRoomView } from './log/OrvineSensorRoomView';
import { EditSensorMode } from './modes/EditSensorMode';
import { EditSensorExist, EditSensorNone } from './modes/ModeScreen';
import { ModeScreenView } from './modes/ModeScreenView';

export const presenceScreens = {
  EditSensorNew: hostScreen(EditSensorNew, EditSensorNewView),
  EditSensorExist: hostScreen(EditSensorExist, ModeScreenView),
  EditSensorNone: hostScreen(EditSensorNone, ModeScreenView),
  EditSensorMode: hostScreen(EditSensorMode, OptionListView),
  ChooseSetting: hostScreen(ChooseSetting, OptionListView),
  EditSeptumSensor: hostScreen(EditSeptumSensor, EditSeptumSensorView),
  SeptumSensorSetting: hostScreen(SeptumSensorSetting, OptionListView),
  OrvineSensorRoom: hostScreen(OrvineSensorRoom, OrvineSensorRoomView),
  OrvineSensorDetails: hostScreen(OrvineSensorDetails, OrvineSensorDetailsView),
};
