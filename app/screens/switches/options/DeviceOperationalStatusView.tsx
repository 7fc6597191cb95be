/*
 * Draws the state of the status screen and sends nothing itself. Both durations have their rows
 * from the start, while the card of key presses appears only once there are counts, one row per
 * key, numbered from 1.
 */
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import type { DeviceOperationalStatus } from './DeviceOperationalStatus';

/**
 * Only undefined counts as unknown: a duration of 0 is shown as 0s.
 */
const secondsText = (seconds?: number) => (seconds === undefined ? UNKNOWN : `${seconds}s`);

export const DeviceOperationalStatusView = ({ state }: ViewOf<DeviceOperationalStatus>) => (
  <Page title={I18n.t('operational_status')}>
    <Card>
      <Row label={I18n.t('wake_duration')} value={secondsText(state.awake)} />
      <Row label={I18n.t('total_working_hours')} value={secondsText(state.total)} />
    </Card>
    {state.presses.length > 0 && (
      <Card>
        {state.presses.map((count, index) => (
          <Row
            key={index}
            label={`${I18n.t('panel_switch')}${index + 1}${I18n.t('number_of_keystrokes_per_keystroke')}`}
            value={count}
          />
        ))}
      </Card>
    )}
  </Page>
);
