import { Row } from '../../../../components/lists/Row';
import { RowList } from '../../../../components/lists/RowList';
import { Empty } from '../../../../components/page/Empty';
import { Page } from '../../../../components/page/Page';
import type { ViewOf } from '../../../../components/page/ScreenHost';
import { I18n } from '../../../../core/I18n';
import type { OrvineSensorDetails } from './OrvineSensorDetails';

export const OrvineSensorDetailsView = ({ screen, state }: ViewOf<OrvineSensorDetails>) => (
  <Page title={screen.params.roomName} scrolls={false}>
    <RowList
      followsEnd
      items={state.entries}
      keyOf={({ btAddr, timeStamp }) => `${btAddr} ${timeStamp}`}
      renderItem={({ name, btAddr, time }) => <Row label={name} note={`(${btAddr})`} value={time} />}
      empty={<Empty picture="DEVICE_CGQ_ICON" text={I18n.t('sensor_log_empty')} />}
    />
  </Page>
);
