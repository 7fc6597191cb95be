import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { EditSensorTime } from './choosing/EditSensorTime';
import { SensorChangeDevice } from './choosing/SensorChangeDevice';
import { SensorChangeDeviceView } from './choosing/SensorChangeDeviceView';
import { SensorDetails } from './choosing/SensorDetails';
import { SensorDetailsView } from './choosing/SensorDetailsView';
import { EditW7Sensor } from './lamps/EditW7Sensor';
import { EditZeltoGroup } from './lamps/EditZeltoGroup';
import { EditZeltoGroupView } from './lamps/EditZeltoGroupView';
import { EditZeltoSensor } from './lamps/EditZeltoSensor';
import { EditZeltoSensorSetting } from './lamps/EditZeltoSensorSetting';
import { LampSensorView } from './lamps/LampSensorView';
import { EditSensor } from './motion/EditSensor';
import { EditSensorView } from './motion/EditSensorView';
import { presenceScreens } from './presence/screens';

export const screens = {
  ...presenceScreens,
  EditSensor: hostScreen(EditSensor, EditSensorView),
  EditSensorTime: hostScreen(EditSensorTime, OptionListView),
  SensorChangeDevice: hostScreen(SensorChangeDevice, SensorChangeDeviceView),
  SensorDetails: hostScreen(SensorDetails, SensorDetailsView),
  EditZeltoSensor: hostScreen(EditZeltoSensor, LampSensorView),
  EditZeltoSensorSetting: hostScreen(EditZeltoSensorSetting, OptionListView),
  EditW7Sensor: hostScreen(EditW7Sensor, LampSensorView),
  EditZeltoGroup: hostScreen(EditZeltoGroup, EditZeltoGroupView),
};
