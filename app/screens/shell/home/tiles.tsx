import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { type Palette, palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { percentText, UNKNOWN } from '../../../core/numberTexts';
import type { PictureName } from '../../../core/theme/pictures';
import { cardGround, cardName } from '../../common/cards/CardHead';
import { LampDisc } from '../../common/cards/LampDisc';
import { TILE_HEIGHT } from '../../common/scenes/SceneTile';
import type { QuickTile } from './quickTiles';

type QuickProps = {
  quick: QuickTile;
  /** The home is out of reach: nobody knows what is on. */
  isOffline: boolean;
  onPress: (quick: QuickTile) => void;
  onLongPress: (quick: QuickTile) => void;
  /** These two have the tile drawn again when the theme or the language changes. */
  colours: Palette;
  language: string;
};

/** What is on stands out on every palette; a lamp then shines in its own colour, as in the lists. */
export const Quick = memo(({ quick, isOffline, onPress, onLongPress, colours }: QuickProps) => {
  const { name, level, picture } = quick;
  const onOff = quick.onOff && !isOffline;
  const disc = { name, picture, level, isOffline, light: onOff ? (quick.light ?? colours.accent) : undefined };
  const state = level === undefined ? I18n.t(onOff ? 'on' : 'off') : percentText(level);
  return (
    <Touch
      label={cardName(disc)}
      role="switch"
      checked={onOff}
      onPress={() => onPress(quick)}
      onLongPress={() => onLongPress(quick)}
      style={[styles.quick, cardGround(disc)]}
    >
      <LampDisc {...disc} />
      <View>
        <Label kind="strong" numberOfLines={2}>
          {name}
        </Label>
        <Label kind="note" colour={onOff ? 'text' : 'muted'}>
          {isOffline ? UNKNOWN : state}
        </Label>
      </View>
    </Touch>
  );
});
Quick.displayName = 'Quick';

/** The last place of a grid: one more. */
export function Add({ label, picture, onPress }: { label: string; picture: PictureName; onPress: () => void }) {
  return (
    <Touch label={label} onPress={onPress} style={[styles.add, { borderColor: palette().track }]}>
      <Picture name={picture} size={28} />
      <Label kind="note" colour="muted" numberOfLines={2} style={styles.name}>
        {label}
      </Label>
    </Touch>
  );
}

const styles = StyleSheet.create({
  add: {
    borderWidth: 1,
    borderStyle: 'dashed',
    flex: 1,
    minHeight: TILE_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.s,
    borderRadius: radius.card,
  },
  name: { textAlign: 'center' },
  quick: {
    flex: 1,
    minHeight: 116,
    justifyContent: 'space-between',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.card,
  },
});
