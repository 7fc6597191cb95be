/*
 * Renders the chooser held by `TimerChangeDevice` in the shared chooser page and passes the
 * confirmation on to the screen.
 */
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ChooserPage } from '../common/targets/ChooserPage';
import type { TimerChangeDevice } from './TimerChangeDevice';

export const TimerChangeDeviceView = ({ screen }: ViewOf<TimerChangeDevice>) => (
  <ChooserPage title={I18n.t('room_details_txt1')} chooser={screen.chooser} onConfirm={screen.confirm} />
);
