import { Row } from '../../../../components/lists/Row';
import { RowList } from '../../../../components/lists/RowList';
import { NoData } from '../../../../components/page/Empty';
import { Page } from '../../../../components/page/Page';
import type { ViewOf } from '../../../../components/page/ScreenHost';
import { I18n } from '../../../../core/I18n';
import type { OrvineSensorRoom } from './OrvineSensorRoom';

export const OrvineSensorRoomView = ({ screen, state }: ViewOf<OrvineSensorRoom>) => (
  <Page title={I18n.t('home_details_txt3')} scrolls={false}>
    <RowList
      items={state.rooms}
      keyOf={({ roomId }) => String(roomId)}
      renderItem={room => <Row label={room.name} onPress={() => screen.open(room)} />}
      empty={<NoData />}
    />
  </Page>
);
