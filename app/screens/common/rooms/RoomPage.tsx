import { memo, useCallback, useMemo, useState } from 'react';
import { FlatList, ScrollView } from 'react-native';
import { HoldPage } from '../../../components/controls/useFinger';
import type { Palette } from '../../../components/look/palette';
import { space } from '../../../components/look/style';
import { Empty } from '../../../components/page/Empty';
import { useInsets } from '../../../components/page/useInsets';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { type AllActions, AllCard, allHeight } from '../cards/AllCard';
import { DeviceRow, type RowActions, rowHeight } from '../cards/DeviceRow';
import { LinkCard } from '../cards/LinkCard';
import type { Room, RoomList } from './roomList';

export type RoomActions = RowActions &
  AllActions & {
    /** For the page of the whole home. */
    openRoom?: (room: Room) => void;
    /** Tells how a room without devices gets some. */
    showHint?: () => void;
  };

type Props = {
  list: RoomList;
  kind?: 'light' | 'curtain';
  /** The devices can be controlled together. */
  hasAll?: boolean;
  actions: RoomActions;
  colours: Palette;
  language: string;
};

/** What fills a phone's screen. */
const FIRST_ROWS = 7;

/** The devices of a room below the card for all of them, or in the whole home the rooms. */
export const RoomPage = memo(({ list, kind = 'light', hasAll = true, actions, colours, language }: Props) => {
  const { rows, rooms, state } = list;
  const [isHeld, setHeld] = useState(false);
  const { bottom } = useInsets();
  const content = { padding: space.l, paddingBottom: space.l + bottom };
  const renderItem = useCallback(
    ({ item }: { item: ControlRow }) => (
      <DeviceRow row={item} actions={actions} colours={colours} language={language} />
    ),
    [actions, colours, language],
  );
  const places = useMemo(() => {
    let next = space.l + (hasAll ? allHeight(kind, state) : 0);
    return rows.map((row, index) => {
      const offset = next;
      const length = rowHeight(row);
      next += length;
      return { index, length, offset };
    });
  }, [rows, state, kind, hasAll]);

  if (rows.length + rooms.length === 0) {
    return (
      <Empty
        picture={kind === 'light' ? 'LIGHT_ICON_TISHI' : 'CL_ALL_ICON'}
        text={I18n.t('toast10')}
        action={actions.showHint && I18n.t('add_new_device')}
        onAction={actions.showHint}
      />
    );
  }
  const all = hasAll ? <AllCard kind={kind} state={state} actions={actions} /> : null;
  if (rooms.length > 0) {
    return (
      <HoldPage value={setHeld}>
        <ScrollView scrollEnabled={!isHeld} contentContainerStyle={content}>
          {all}
          {rooms.map(room => (
            <LinkCard
              key={room.roomId}
              name={room.name}
              picture={room.onOff ? 'LAMP_ON_BRIGHTG' : 'LAMP_OFF_BRIGHTG'}
              onPress={() => actions.openRoom?.(room)}
            />
          ))}
        </ScrollView>
      </HoldPage>
    );
  }
  return (
    <HoldPage value={setHeld}>
      <FlatList
        data={rows}
        keyExtractor={unitKey}
        renderItem={renderItem}
        getItemLayout={(_, index) => places[index]}
        initialNumToRender={FIRST_ROWS}
        windowSize={3}
        scrollEnabled={!isHeld}
        ListHeaderComponent={all}
        contentContainerStyle={content}
      />
    </HoldPage>
  );
});
RoomPage.displayName = 'RoomPage';
