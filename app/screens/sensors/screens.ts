import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { EditSensorTime } from './choosing/EditSensorTime';

export const screens = {
  EditSensorTime: hostScreen(EditSensorTime, OptionListView),
};
