/*
 * Lays out the sensor's page: the cards from `presenceRows`, a button that runs the screen's
 * `save`, and the prompt to wake the sensor. The title follows the name being typed, and falls
 * back to the passed one while that is empty.
 */
import { Button } from '../../../components/controls/Button';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { SettingCards } from '../../common/settings/SettingCards';
import { WakePrompt } from '../../common/waking/WakePrompt';
import type { EditSensorNew } from './EditSensorNew';
import { presenceRows } from './presenceRows';

export const EditSensorNewView = ({ screen }: ViewOf<EditSensorNew>) => (
  <Page
    title={screen.values.now.name || screen.params.name}
    footer={<Button label={I18n.t('save_config')} onPress={screen.save} />}
  >
    <SettingCards cards={presenceRows(screen)} />
    <WakePrompt waking={screen.waking} />
  </Page>
);
