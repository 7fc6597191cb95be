import { Card } from '../../components/lists/Card';
import { CheckRow } from '../../components/lists/CheckRow';
import { NoData } from '../../components/page/Empty';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { RoomSelect } from './RoomSelect';

export const RoomSelectView = ({ screen, state: { rooms, chosen } }: ViewOf<RoomSelect>) => (
  <Page title={I18n.t('room')} right={I18n.t('add_home_txt1')} onRight={screen.finish}>
    {rooms.length === 0 ? (
      <NoData />
    ) : (
      <Card>
        {rooms.map(({ roomId, name }) => (
          <CheckRow
            key={roomId}
            label={name}
            single
            checked={roomId === chosen}
            onPress={() => screen.choose(roomId)}
          />
        ))}
      </Card>
    )}
  </Page>
);
