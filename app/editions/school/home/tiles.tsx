/*
 * Draws the tiles of a classroom: a lamp with its state, the wall switch, and a place that still
 * waits for a device. Each takes its name and handlers from the caller and keeps no state. A
 * lamp's look is worked out from its row on every render, so a tile follows the lamp as soon as
 * the caller passes a new row.
 */
import { StyleSheet, View } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import type { PictureName } from '../../../core/theme/pictures';
import { cardGround } from '../../../screens/common/cards/CardHead';
import { discOf, LampDisc } from '../../../screens/common/cards/LampDisc';
import { FIRST_ROOM_PLACE, placeOf } from '../places';

const PICTURE = 40;

type Props = { name: string; onPress: () => void; onLongPress?: () => void };

const Name = ({ text, isMuted }: { text: string; isMuted?: boolean }) => (
  <Label kind="note" colour={isMuted ? 'muted' : 'text'} numberOfLines={2} style={styles.text}>
    {text}
  </Label>
);

/**
 * Places 0 to 2 get the blackboard's picture and places from 3 on the room's, each in a lit and an
 * unlit form. A lamp whose name is no place counts as -1 and so falls in the first group.
 */
function pictureOf(lamp: ControlRow): PictureName {
  if (placeOf(lamp) < FIRST_ROOM_PLACE) return lamp.onOff ? 'LAMP_BRIGHT_OPEN' : 'LAMP_BRIGHT_OFF';
  return lamp.onOff ? 'LAMP_OTC_OPEN' : 'LAMP_OTC_OFF';
}

export function LampTile({ name, lamp, ...touch }: Props & { lamp: ControlRow }) {
  const { onOff, level } = lamp;
  // One object feeds both the card's ground and the disc, so the two can't disagree. The name and
  // picture come last because they must win over those of discOf. Below, a lit lamp at level 20
  // shows its percentage, while a lit one at level 0 shows "on".
  const disc = { ...discOf(lamp), name, picture: pictureOf(lamp) };
  return (
    <Touch {...touch} label={name} role="switch" checked={onOff} style={[styles.tile, cardGround(disc)]}>
      <LampDisc {...disc} size={PICTURE} />
      <View>
        <Name text={name} />
        <Name text={onOff && level > 0 ? percentText(level) : I18n.t(onOff ? 'on' : 'off')} isMuted={!onOff} />
      </View>
    </Touch>
  );
}

export const SwitchTile = ({ name, ...touch }: Props) => (
  <Touch {...touch} label={name} style={[styles.tile, { backgroundColor: palette().card }]}>
    <Picture name="MBKG6_ICON" size={PICTURE} />
    <Name text={name} />
  </Touch>
);

/** The place of a device that is yet to be added. */
export const EmptyTile = ({ name, onPress }: Props) => (
  <Touch
    label={`${name}, ${I18n.t('add_new_device')}`}
    onPress={onPress}
    style={[styles.tile, styles.empty, { borderColor: palette().track }]}
  >
    <Picture name="HOME_ADD_SCENE" size={28} />
    <Name text={name} isMuted />
  </Touch>
);

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    minHeight: 108,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingVertical: space.s,
    borderRadius: radius.card,
  },
  empty: { borderWidth: 1, borderStyle: 'dashed' },
  text: { textAlign: 'center' },
});
