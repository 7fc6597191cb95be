/*
 * Draws the page of rooms and tiles from the state of its screen object. The same props go on to
 * the tabs, the tiles and the popups, so they agree on one state, and presses go back to methods
 * of `screen` or of `screen.arranging`. The presence of `ticked` turns the whole page to edit
 * mode: it changes the header buttons, hides the scene handle, and changes what the list does with
 * a press or a drag. Without rooms a prompt to open the networks stands in place of tabs and
 * tiles, while the dialogs stay mounted either way.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { PictureButton } from '../../../components/controls/Button';
import { SortableList } from '../../../components/lists/SortableList';
import { glide } from '../../../components/look/glide';
import { palette } from '../../../components/look/palette';
import { Empty } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { CustomTabBar } from '../../../components/tabs/CustomTabBar';
import { I18n } from '../../../core/I18n';
import { AddingDialogs } from '../../../screens/adding/AddingDialogs';
import { NoNetwork } from '../../../screens/common/NoNetwork';
import { shownName } from '../../../screens/common/openRow';
import { HomeDialogs } from '../../../screens/hearing/HomeDialogs';
import { tileKey } from '../rooms';
import type { MainPage } from './MainPage';
import { Popups } from './Popups';
import { SceneHandle } from './SceneDrawer';
import { TILE_HEIGHT, Tile, tileName } from './Tile';

type Props = ViewOf<MainPage>;

export function MainPageView(view: Props) {
  const { screen, state } = view;
  const { homeName, isJoined, rooms, ticked } = state;
  const { stop, done } = screen.arranging;
  // Test for the set itself, not its size: an empty set is truthy, so edit mode goes on when the
  // last tick is taken away.
  const sides = ticked
    ? { left: I18n.t('modal_txt3'), onLeft: stop, right: I18n.t('add_home_txt1'), onRight: done }
    : ({
        left: I18n.t('page5_txt1'),
        leftPicture: 'HOME_ICON_MORE',
        onLeft: screen.openMine,
        right: I18n.t('add'),
        rightPicture: 'ADD_ICON',
        onRight: screen.openMenu,
      } as const);
  return (
    <Page
      title={homeName || I18n.t('page1_txt1')}
      isPale={!isJoined}
      onTitle={screen.openHomes}
      {...sides}
      scrolls={false}
    >
      {rooms.length > 0 ? (
        <>
          <RoomTabs {...view} />
          <Tiles {...view} />
          {!ticked && <SceneHandle onOpen={screen.openScenes} />}
        </>
      ) : (
        <NoNetwork onPress={screen.openNetworks} />
      )}
      <Popups {...view} />
      <AddingDialogs adding={screen.adding} />
      <HomeDialogs {...view} />
    </Page>
  );
}

function RoomTabs({ screen, state: { rooms, roomId } }: Props) {
  // -1 when the room isn't in the list; `showHome` in TilePage replaces such a room with the first
  // one.
  const page = rooms.findIndex(room => room.roomId === roomId);
  // The initialiser runs once, so one animated value lives as long as the tabs do and begins at
  // the current page.
  const [position] = useState(() => new Animated.Value(page));
  // What `glide` returns becomes the cleanup of the effect, which runs before the glide to the
  // next page and on unmounting.
  useEffect(() => glide(position, page), [position, page]);
  return (
    <View style={styles.bar}>
      <CustomTabBar
        tabs={rooms.map(({ name }) => name)}
        activeTab={page}
        goToPage={screen.openPage}
        scrollValue={position}
      />
      <PictureButton
        label={I18n.t('add_room_txt1')}
        picture="ADD_ICON"
        colour={palette().text}
        onPress={() => screen.open({ kind: 'newRoom' })}
      />
    </View>
  );
}

function Tiles({ screen, state: { tiles, roomId, ticked } }: Props) {
  if (tiles.length === 0) {
    return (
      <Empty
        picture="LIGHT_ICON_TISHI"
        text={I18n.t('toast10')}
        action={I18n.t('add_new_device')}
        onAction={screen.openMenu}
      />
    );
  }
  const { drop, sort, tick, isTicked } = screen.arranging;
  // A tile in edit mode doesn't show its state, so `shownName` leaves it out there too. Sorting
  // and dropping exclude each other: the list gets `onSort` or `onDrop`, not both.
  const mode = ticked
    ? { nameOf: shownName, onPress: tick, onSort: sort, isTicked }
    : { nameOf: tileName, onPress: screen.openTile, onDrop: drop };
  // The key mounts a new list for another room, so nothing the list holds itself carries over.
  // `isTicked` has three values for Tile: undefined outside edit mode shows the state, while false
  // draws an empty tick.
  return (
    <SortableList
      key={roomId}
      items={tiles}
      keyOf={tileKey}
      columns={2}
      itemHeight={TILE_HEIGHT}
      renderItem={row => (
        <Tile row={row} isTicked={ticked && isTicked(row)} colours={palette()} language={I18n.locale} />
      )}
      {...mode}
    />
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center' },
});
