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
import type { Room, RoomList, TabKind } from './roomList';

export type RoomActions = RowActions &
  AllActions & {
    /** For the page of the whole home. */
    openRoom?: (room: Room) => void;
  };

type Props = {
  list: RoomList;
  kind?: TabKind;
  /** The devices can be controlled together. */
  hasAll?: boolean;
  /** Tells how a room without devices gets some. */
  onHint?: () => void;
  actions: RoomActions;
  colours: Palette;
  language: string;
};

/** For a room without devices, and for the row of a room while all in it is off, or something on. */
const pictures = {
  light: { empty: 'LIGHT_ICON_TISHI', off: 'LAMP_OFF_BRIGHTG', on: 'LAMP_ON_BRIGHTG' },
  curtain: { empty: 'CL_ALL_ICON', off: 'CURTAIN_ICON_CLOSE', on: 'CURTAIN_ICON' },
  sensor: { empty: 'DEVICE_CGQ_ICON', off: 'DEVICE_CGQ_ICON', on: 'DEVICE_CGQ_ICON' },
} as const;

/** What fills a phone's screen. */
const FIRST_ROWS = 7;

/** The devices of a room below the card for all of them, or in the whole home the rooms. */
export const RoomPage = memo(({ list, kind = 'light', hasAll = true, onHint, actions, colours, language }: Props) => {
  const { rows, rooms, state } = list;
  const allKind = hasAll && kind !== 'sensor' ? kind : undefined;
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
    let next = space.l + (allKind ? allHeight(allKind, state) : 0);
    return rows.map((row, index) => {
      const offset = next;
      const length = rowHeight(row);
      next += length;
      return { index, length, offset };
    });
  }, [rows, state, allKind]);

  if (rows.length + rooms.length === 0) {
    return (
      <Empty
        picture={pictures[kind].empty}
        text={I18n.t('toast10')}
        action={onHint && I18n.t('add_new_device')}
        onAction={onHint}
      />
    );
  }
  const all = allKind ? <AllCard kind={allKind} state={state} actions={actions} /> : null;
  if (rooms.length > 0) {
    return (
      <HoldPage value={setHeld}>
        <ScrollView scrollEnabled={!isHeld} contentContainerStyle={content}>
          {all}
          {rooms.map(room => (
            <LinkCard
              key={room.roomId}
              name={room.name}
              picture={pictures[kind][room.onOff ? 'on' : 'off']}
              light={room.onOff ? colours.accent : undefined}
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
