import { StyleSheet, View } from 'react-native';
import { type Glow, glowColour } from '../../../components/colour/glow';
import { lampColour } from '../../../components/colour/lampColour';
import { Picture } from '../../../components/look/Picture';
import { fade, onLight, palette } from '../../../components/look/palette';
import { radius } from '../../../components/look/style';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import type { PictureName } from '../../../core/theme/pictures';
import { curtainPicture, lampPicture, panelPicture } from './rowPicture';

export type DiscProps = {
  picture?: PictureName;
  /** The colour of the light while it is on. */
  light?: string;
  /** In percent; of a light that can be dimmed. */
  level?: number;
  isOffline?: boolean;
  size?: number;
};

/** A lamp that was just switched on has yet to tell its level. */
export const glowOf = ({ light, level, isOffline }: DiscProps): Glow | undefined =>
  light && !isOffline ? { light, level: level || 100 } : undefined;

/** How a device is drawn in every list. A lamp that is on shines in the colour and strength of its light. */
export function LampDisc(props: DiscProps) {
  const { picture, isOffline, size = 40 } = props;
  const glow = glowOf(props);
  const { field, muted } = palette();
  const ground = glow ? glowColour(glow) : field;
  const colour = glow ? onLight(ground) : isOffline ? muted : undefined;
  return (
    <View
      style={[
        styles.disc,
        { width: size, height: size, backgroundColor: ground },
        glow && { boxShadow: `0 0 ${2 + glow.level / 8}px ${fade(ground, 0.8)}` },
        isOffline && styles.pale,
      ]}
    >
      {picture && <Picture name={picture} size={0.6 * size} colour={colour} />}
    </View>
  );
}

/** The look of any device or group: `<LampDisc {...discOf(row)} />`. */
export function discOf(row: ControlRow): DiscProps {
  const disc = { isOffline: isOffline(row) };
  switch (row.apperanceType) {
    case constant.SWITCH_TYPE:
    case constant.SENSOR_TYPE:
      return { ...disc, picture: panelPicture(row) };
    case constant.CURTAIN_TYPE:
      return { ...disc, picture: curtainPicture(row) };
    default:
      return { ...disc, picture: lampPicture(row), light: row.onOff ? lampColour(row) : undefined, level: row.level };
  }
}

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.round },
  pale: { opacity: 0.5 },
});
