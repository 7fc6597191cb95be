import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../../common/targets/ChooserPage';
import type { SensorChangeDevice } from './SensorChangeDevice';

export const SensorChangeDeviceView = ({ screen }: ViewOf<SensorChangeDevice>) => (
  <ChooserPage
    title={I18n.t('room_details_txt1')}
    chooser={screen.chooser}
    action={I18n.t('next_step')}
    onConfirm={screen.confirm}
  />
);
