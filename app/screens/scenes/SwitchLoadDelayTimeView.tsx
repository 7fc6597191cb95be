/*
 * Shows the delay held in the screen's state as a single row that opens the time editor; an edit
 * appears here at once but reaches the caller when the screen unmounts.
 */
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { durationText } from '../../core/durationText';
import { I18n } from '../../core/I18n';
import type { SwitchLoadDelayTime } from './SwitchLoadDelayTime';

export const SwitchLoadDelayTimeView = ({ screen, state }: ViewOf<SwitchLoadDelayTime>) => (
  <Page title={screen.params.name}>
    <Card>
      <Row label={I18n.t('scene_delay_time')} value={durationText(state.delayTime)} onPress={screen.edit} />
    </Card>
  </Page>
);
