/*
 * Shows the live targets of `TimerDetails` on the shared live page, with finishing and choosing
 * left to the screen.
 */
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { LivePage } from '../common/live/LivePage';
import type { TimerDetails } from './TimerDetails';

export const TimerDetailsView = ({ screen }: ViewOf<TimerDetails>) => (
  <LivePage
    title={I18n.t('timer_association_motion')}
    list={screen.list}
    onDone={screen.done}
    onChoose={screen.choose}
  />
);
