import { Page } from '../../components/Page';
import { palette } from '../../components/palette';
import type { ViewOf } from '../../components/ScreenHost';
import { I18n } from '../../core/I18n';
import { AddingDialogs } from '../adding/AddingDialogs';
import type { RoomDevice } from './RoomDevice';
import { RoomPage } from './RoomPage';
import { ReplacementDialogs } from './replacement/ReplacementDialogs';
import { NO_ROOM } from './roomList';
import { SortedRows } from './SortedRows';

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
