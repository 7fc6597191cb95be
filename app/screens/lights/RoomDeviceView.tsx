import { palette } from '../../components/look/palette';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { AddingDialogs } from '../adding/AddingDialogs';
import { SortedRows } from '../common/cards/SortedRows';
import { RoomPage } from '../common/rooms/RoomPage';
import { NO_ROOM } from '../common/rooms/roomList';
import type { RoomDevice } from './RoomDevice';
import { ReplacementDialogs } from './replacement/ReplacementDialogs';

export function RoomDeviceView({ screen, state: { list, sorting } }: ViewOf<RoomDevice>) {
  const { name, roomId, apperanceType } = screen.params;
  return (
    <Page title={name} right={sorting && I18n.t('add_home_txt1')} onRight={screen.finishSorting} scrolls={false}>
      {sorting ? (
        <SortedRows rows={sorting} onSort={screen.sort} />
      ) : (
        <RoomPage
          list={list}
          kind={apperanceType}
          hasAll={roomId !== NO_ROOM}
          actions={screen}
          colours={palette()}
          language={I18n.locale}
        />
      )}
      <AddingDialogs adding={screen.adding} />
      <ReplacementDialogs replacement={screen.replacement} kind={apperanceType} />
    </Page>
  );
}
