import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Tick } from '../../../components/lists/Tick';
import { Label } from '../../../components/look/Label';
import type { Palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { cardGround } from '../../../screens/common/cards/CardHead';
import { discOf, glowOf, LampDisc } from '../../../screens/common/cards/LampDisc';
import { shownName } from '../../../screens/common/openRow';
import { stateText, tilePicture } from './tiles';

export const TILE_HEIGHT = 140;

/** What a screen reader says. */
export const tileName = (row: ControlRow) => [shownName(row), stateText(row)].filter(Boolean).join(', ');

type Props = {
  row: ControlRow;
  /** In edit mode the tick stands in place of the state. */
  isTicked?: boolean;
  /** These two have the tile drawn again when the theme or the language changes. */
  colours: Palette;
  language: string;
};

/** A device or group; it is drawn again only when its record is another one. */
export const Tile = memo(({ row, isTicked }: Props) => {
  const name = shownName(row);
  const look = discOf(row);
  const disc = { ...look, picture: tilePicture(row) ?? look.picture };
  const state = isTicked === undefined ? stateText(row) : '';
  const isLit = !!glowOf(disc);
  return (
    <View style={[styles.tile, isLit && cardGround({ name, ...disc })]}>
      <LampDisc {...disc} size={48} />
      <View>
        <Label colour={disc.isOffline ? 'muted' : 'text'} numberOfLines={2} style={styles.text}>
          {state ? `${name} ` : name}
        </Label>
        {!!state && (
          <Label kind="note" colour={isLit ? 'text' : 'muted'} style={styles.text}>
            {state}
          </Label>
        )}
      </View>
      {isTicked !== undefined && (
        <View style={styles.tick}>
          <Tick checked={isTicked} />
        </View>
      )}
    </View>
  );
});
Tile.displayName = 'Tile';

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.s,
    borderRadius: radius.card,
  },
  text: { textAlign: 'center' },
  tick: { position: 'absolute', top: space.s, right: space.s },
});
