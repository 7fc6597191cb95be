import { memo, useCallback, useMemo } from 'react';
import { FlatList, ScrollView, StyleSheet, View } from 'react-native';
import { Empty } from '../../components/Empty';
import type { Palette } from '../../components/palette';
import { space } from '../../components/style';
import type { ControlRow } from '../../core/deviceTypes';
import { I18n } from '../../core/I18n';
import { cardHeight } from './CardHead';
import { DeviceRow, type RowActions, rowHeight } from './DeviceRow';
import { LightCard } from './LightCard';
import { LinkCard } from './LinkCard';
import { type Room, type RoomList, rowKey } from './roomList';

export type RoomActions = RowActions & {
  switchAll: (on: boolean) => void;
  dimAll: (percent: number, isFinal: boolean) => void;
  openAllColours: (isHsl: boolean) => void;
  openRoom: (room: Room) => void;
  showHint: () => void;
};

type Props = {
  list: RoomList;
  actions: RoomActions;
  colours: Palette;
  language: string;
};

/** What fills a phone's screen. */
const FIRST_ROWS = 7;

/** The lights of a room below the card for all of them, or in the whole home the rooms. */
export const RoomPage = memo(({ list, actions, colours, language }: Props) => {
  const { rows, rooms, state } = list;
  const renderItem = useCallback(
    ({ item }: { item: ControlRow }) => (
      <DeviceRow row={item} actions={actions} colours={colours} language={language} />
    ),
    [actions, colours, language],
  );
  const places = useMemo(() => {
    let next = space.l + cardHeight(state.isLevel || state.isHsl || state.isCtl) + space.s;
    return rows.map((row, index) => {
      const offset = next;
      const length = rowHeight(row);
      next += length;
      return { index, length, offset };
    });
  }, [rows, state]);

  if (rows.length + rooms.length === 0) {
    return (
      <Empty
        picture="LIGHT_ICON_TISHI"
        text={I18n.t('toast10')}
        action={I18n.t('add_new_device')}
        onAction={actions.showHint}
      />
    );
  }
  const all = (
    <View style={styles.all}>
      <LightCard
        name={I18n.t('page2_txt1')}
        picture={state.onOff ? 'LAMP_ON' : 'LAMP_OFF'}
        light={state.onOff ? colours.accent : undefined}
        isOn={state.onOff}
        level={state.level}
        onSwitch={() => actions.switchAll(!state.onOff)}
        onDim={state.isLevel ? actions.dimAll : undefined}
        onColours={state.isHsl || state.isCtl ? () => actions.openAllColours(state.isHsl) : undefined}
      />
    </View>
  );
  if (rooms.length > 0) {
    return (
      <ScrollView contentContainerStyle={styles.content}>
        {all}
        {rooms.map(room => (
          <LinkCard
            key={room.roomId}
            name={room.name}
            picture={room.onOff ? 'LAMP_ON_BRIGHTG' : 'LAMP_OFF_BRIGHTG'}
            onPress={() => actions.openRoom(room)}
          />
        ))}
      </ScrollView>
    );
  }
  return (
    <FlatList
      data={rows}
      keyExtractor={rowKey}
      renderItem={renderItem}
      getItemLayout={(_, index) => places[index]}
      initialNumToRender={FIRST_ROWS}
      windowSize={3}
      ListHeaderComponent={all}
      contentContainerStyle={styles.content}
    />
  );
});
RoomPage.displayName = 'RoomPage';

const styles = StyleSheet.create({
  content: { padding: space.l },
  all: { paddingBottom: space.s },
});
