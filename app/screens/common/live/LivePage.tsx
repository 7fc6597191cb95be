/*
 * Shows the rows of a LiveTargets as a list of device cards, with a button for being done and,
 * where the screen offers a choice of targets, one in the footer. The page holds no values of
 * targets itself. A card calls the handlers of the list, these keep the values and put new rows
 * into its cell, and the page draws from that cell.
 */
import { memo, type ReactElement, type ReactNode, useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { Touch } from '../../../components/controls/Touch';
import { HoldPage } from '../../../components/controls/useFinger';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { type Palette, palette } from '../../../components/look/palette';
import { space, touchSize } from '../../../components/look/style';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import { useCell } from '../../../components/page/useCell';
import { useInsets } from '../../../components/page/useInsets';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { DeviceRow } from '../cards/DeviceRow';
import type { LiveTargets } from './LiveTargets';
import type { LiveRow } from './liveRows';

type Props = {
  title: string;
  list: LiveTargets;
  onDone: () => void;
  /** "Add / Delete"; without it there is no such button. */
  onChoose?: () => void;
  /** Stands above the cards. */
  header?: ReactElement;
  /** The screen's dialogs. */
  children?: ReactNode;
};

/** What fills a phone's screen. */
const FIRST_ROWS = 7;

/** The page of every screen that brings targets into the state that is to be stored. */
export function LivePage({ title, list, onDone, onChoose, header, children }: Props) {
  const rows = useCell(list.rows);
  // While this is true the FlatList doesn't scroll, so that a drag on a card's control can't move
  // the list along with it.
  const [isHeld, setHeld] = useState(false);
  // Only a page without a footer adds this inset to the list's own padding, so that the last card
  // ends above the screen's edge.
  const { bottom } = useInsets();
  return (
    <Page
      title={title}
      right={I18n.t('add_home_txt1')}
      onRight={onDone}
      scrolls={false}
      footer={onChoose && <Button kind="plain" label={I18n.t('add_delete')} onPress={onChoose} />}
    >
      <HoldPage value={setHeld}>
        <FlatList
          data={rows}
          keyExtractor={unitKey}
          renderItem={({ item }) => <Target row={item} list={list} colours={palette()} language={I18n.locale} />}
          initialNumToRender={FIRST_ROWS}
          windowSize={3}
          scrollEnabled={!isHeld}
          keyboardShouldPersistTaps="handled"
          ListHeaderComponent={header}
          ListHeaderComponentStyle={styles.header}
          ListEmptyComponent={<NoData />}
          contentContainerStyle={[styles.list, !onChoose && { paddingBottom: space.l + bottom }]}
        />
      </HoldPage>
      {children}
    </Page>
  );
}

type TargetProps = { row: LiveRow; list: LiveTargets; colours: Palette; language: string };

/**
 * memo compares the props one by one, so a card is drawn again only for a new row, palette or
 * language. For the same reason `more.text` has to answer from the row alone: a text that changes
 * by anything else would stay as it was.
 */
const Target = memo(({ row, list, ...look }: TargetProps) => {
  const { more } = list.table;
  const text = more?.text(row);
  // Without `more`, or with an empty text, this is undefined or false, and the card gets no foot.
  const foot = more && !!text && (
    <Touch label={`${row.name}, ${text}`} onPress={() => more.open(row)} style={styles.more}>
      <Label kind="note" style={styles.text}>
        {text}
      </Label>
      <Picture name="ARROW_ICON_RIGHT" size={20} />
    </Touch>
  );
  return <DeviceRow row={row} actions={list} foot={foot} {...look} />;
});
Target.displayName = 'Target';

const styles = StyleSheet.create({
  list: { flexGrow: 1, padding: space.l },
  header: { paddingBottom: space.l },
  more: {
    minHeight: touchSize,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.l,
  },
  text: { flex: 1 },
});
