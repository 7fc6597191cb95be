import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { LivePage } from '../../common/live/LivePage';
import type { SensorDetails } from './SensorDetails';

export const SensorDetailsView = ({ screen }: ViewOf<SensorDetails>) => (
  <LivePage
    title={I18n.t('configure_induction_motion')}
    list={screen.list}
    onDone={screen.finish}
    onChoose={screen.choose}
  />
);
