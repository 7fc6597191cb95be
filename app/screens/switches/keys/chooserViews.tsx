/*
 * Two stateless views that hand a screen's chooser and its confirm handler to the shared chooser
 * page, each under its own title. The second also nests a wake prompt in that page, fed by the
 * screen's waking.
 */
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { ChooserPage } from '../../common/targets/ChooserPage';
import { WakePrompt } from '../../common/waking/WakePrompt';
import type { OrvineRemoteSelectGroup } from './OrvineRemoteSelectGroup';
import type { SwitchChooseDevice } from './SwitchChooseDevice';

export const SwitchChooseDeviceView = ({ screen }: ViewOf<SwitchChooseDevice>) => (
  <ChooserPage title={I18n.t('room_details_txt1')} chooser={screen.chooser} onConfirm={screen.confirm} />
);

export const OrvineRemoteSelectGroupView = ({ screen }: ViewOf<OrvineRemoteSelectGroup>) => (
  <ChooserPage title={I18n.t('orvine_timer_tips1')} chooser={screen.chooser} onConfirm={screen.confirm}>
    <WakePrompt waking={screen.waking} />
  </ChooserPage>
);
