import { hostScreen } from '../../components/page/ScreenHost';
import { OptionListView } from '../common/options/OptionListView';
import { AngleSetting } from './curtains/AngleSetting';
import { FrequencySelect } from './driver/FrequencySelect';
import { EditTime } from './EditTime';

export const screens = {
  EditTime: hostScreen(EditTime, OptionListView),
  AngleSetting: hostScreen(AngleSetting, OptionListView),
  FrequencySelect: hostScreen(FrequencySelect, OptionListView),
};
