/*
 * Draws the entry page of the beacon function, whose two rows lead to the scan and to locating; it
 * keeps no state and leaves the navigation to the screen.
 */
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import type { Beacon } from './Beacon';

export const BeaconView = ({ screen }: ViewOf<Beacon>) => (
  <Page title={I18n.t('beacon_func')}>
    <Card>
      <Row label={I18n.t('config_scan')} onPress={screen.openScan} />
      <Row label={I18n.t('location_mode')} onPress={screen.openLocation} />
    </Card>
  </Page>
);
