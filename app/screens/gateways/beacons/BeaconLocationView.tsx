/*
 * Draws the switch for locating, the name of the current place and a grid of the units around it.
 * All of it comes from the state that `locate` produced; the only thing sent back is the switch,
 * through `screen.turn`. Each cell is memoised, so a new reading need not redraw the whole grid.
 */
import { memo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { SwitchRow } from '../../../components/controls/Switch';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { useInsets } from '../../../components/page/useInsets';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { signalText } from '../../../core/numberTexts';
import { discOf, LampDisc } from '../../common/cards/LampDisc';
import type { BeaconLocation } from './BeaconLocation';
import type { HeardUnit } from './zones';

export function BeaconLocationView({
  screen,
  state: { isLocation, nearest, around, columns },
}: ViewOf<BeaconLocation>) {
  // The inset is added to the list's own padding, so the last row can be scrolled clear of the
  // bottom edge.
  const { bottom } = useInsets();
  // The page doesn't scroll, because the list does. A FlatList can't change `numColumns` once
  // mounted, so the key mounts a new one when the columns change. `extraData` is needed because
  // the switch alone alters the mark but not `around`. The live region has a screen reader
  // announce a new place.
  return (
    <Page title={I18n.t('location_mode')} scrolls={false}>
      <Card style={styles.head}>
        <SwitchRow label={I18n.t('on_off')} value={isLocation} onChange={screen.turn} />
        <View aria-live="polite">
          <Row
            label={I18n.t('current_location')}
            value={nearest?.name}
            note={nearest ? undefined : I18n.t('no_location')}
          />
        </View>
      </Card>
      <FlatList
        key={columns}
        data={around}
        numColumns={columns}
        extraData={isLocation}
        keyExtractor={unitKey}
        renderItem={({ item }) => <Unit unit={item} isHere={isLocation && item === nearest} columns={columns} />}
        windowSize={3}
        tabIndex={0}
        contentContainerStyle={[styles.list, { paddingBottom: space.l + bottom }]}
      />
    </Page>
  );
}

/**
 * The mark goes to the very object that is `nearest`, not to one of equal name. Comparing props by
 * identity, `memo` skips the units whose object and mark have stayed the same.
 */
const Unit = memo(({ unit, isHere, columns }: { unit: HeardUnit; isHere: boolean; columns: number }) => {
  const { card, accent } = palette();
  // With 2 columns a cell is 50% wide, so a single unit in the last row isn't stretched. The
  // border is there even when transparent, which keeps the layout still when the mark moves.
  return (
    <View style={[styles.cell, { width: `${100 / columns}%` }]}>
      <View style={[styles.unit, { backgroundColor: card, borderColor: isHere ? accent : 'transparent' }]}>
        <LampDisc {...discOf(unit)} />
        <View style={styles.texts}>
          <Label numberOfLines={1}>{unit.name}</Label>
          <Label kind="note" colour="muted">
            {signalText(unit.rssi)}
          </Label>
        </View>
        {isHere && <View role="img" aria-label={I18n.t('current_location')} style={styles.dot} />}
      </View>
    </View>
  );
});
// The arrow function inside `memo` has no name of its own to show in developer tools.
Unit.displayName = 'Unit';

const GREEN = '#2fbf55';

const styles = StyleSheet.create({
  head: { padding: space.l, paddingBottom: space.m },
  list: { paddingHorizontal: space.m },
  cell: { padding: space.xs },
  unit: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.s,
    borderWidth: 2,
    borderRadius: radius.card,
  },
  texts: { flex: 1 },
  dot: {
    position: 'absolute',
    top: space.xs,
    left: space.xs,
    width: 12,
    height: 12,
    borderRadius: radius.round,
    backgroundColor: GREEN,
  },
});
