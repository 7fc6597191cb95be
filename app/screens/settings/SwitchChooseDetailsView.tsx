import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { LivePage } from '../common/live/LivePage';
import type { SwitchChooseDetails } from './SwitchChooseDetails';

export const SwitchChooseDetailsView = ({ screen }: ViewOf<SwitchChooseDetails>) => (
  <LivePage title={I18n.t('room_details_txt1')} list={screen.list} onDone={screen.confirm} />
);
