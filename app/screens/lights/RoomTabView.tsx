import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { RemoteUtil } from '../../cloud/RemoteUtil';
import { PictureButton } from '../../components/controls/Button';
import { palette } from '../../components/look/palette';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { CustomTabBar } from '../../components/tabs/CustomTabBar';
import { Pager } from '../../components/tabs/Pager';
import { I18n } from '../../core/I18n';
import { AddingDialogs } from '../adding/AddingDialogs';
import { SortedRows } from '../common/cards/SortedRows';
import { NoNetwork } from '../common/NoNetwork';
import { RoomPage } from '../common/rooms/RoomPage';
import type { RoomTab } from './RoomTab';

export function RoomTabView({ screen, state }: ViewOf<RoomTab>) {
  const { homeName, isJoined, rooms, roomId, lists, sorting } = state;
  const page = rooms.findIndex(room => room.roomId === roomId);
  const [position] = useState(() => new Animated.Value(page));
  const [colours, language] = [palette(), I18n.locale];
  // On its way through the cloud the phone can't look for devices.
  const add = RemoteUtil.SET_DATA_TRANSMIT_BY_BLE && {
    right: I18n.t('add_new_device'),
    rightPicture: 'ADD_ICON' as const,
    onRight: screen.add,
  };
  const done = { right: I18n.t('add_home_txt1'), onRight: screen.finishSorting };

  return (
    <Page
      title={homeName || I18n.t('page1_txt1')}
      onTitle={screen.showHomes}
      isPale={!isJoined}
      {...(sorting ? done : add)}
      scrolls={false}
    >
      {!homeName && <NoNetwork onPress={() => screen.navigation.navigate('NetManagement')} />}
      {rooms.length > 0 && (
        <>
          <View style={styles.bar}>
            <CustomTabBar
              tabs={rooms.map(({ name }) => name)}
              activeTab={page}
              goToPage={screen.openPage}
              onNewTabs={screen.openFirstPage}
              scrollValue={position}
            />
            <PictureButton
              label={I18n.t('edit_room')}
              picture="SET_ICON_MORE"
              colour={colours.text}
              onPress={screen.manageRooms}
            />
          </View>
          {sorting ? (
            <SortedRows rows={sorting} onSort={screen.sort} />
          ) : (
            <Pager
              count={rooms.length}
              index={page}
              onIndex={screen.openPage}
              position={position}
              // A finger that moves sideways is at a slider.
              locked
              renderPage={at => {
                const list = lists[rooms[at].roomId];
                return (
                  list && (
                    <RoomPage
                      list={list}
                      kind={screen.kind}
                      onHint={add ? screen.showHint : undefined}
                      actions={screen}
                      colours={colours}
                      language={language}
                    />
                  )
                );
              }}
            />
          )}
        </>
      )}
      <AddingDialogs adding={screen.adding} />
    </Page>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center' },
});
