/*
 * Draws two controls on top of Touch: a button with a text and an optional picture, and a picture
 * that is pressed by itself. What neither uses for its looks goes on to Touch, which handles the
 * press, the role and the dimming when disabled. The caller's style stands last in both, so it
 * wins over the styles set here.
 */
import { StyleSheet } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { radius, space, touchSize } from '../look/style';
import { Touch, type TouchProps } from './Touch';

type Props = Pick<TouchProps, 'label' | 'onPress' | 'disabled' | 'pulses' | 'style'> & {
  /** The main action of a page is filled; the others are plain. */
  kind?: 'main' | 'plain' | 'warn';
  picture?: PictureName;
};

/**
 * The label stays among the props for Touch, so one text is both shown and read out.
 */
export function Button({ kind = 'main', picture, style, ...touch }: Props) {
  const { accent, field } = palette();
  // This is a palette key, not a colour: Label takes the key, while Picture needs the colour
  // looked up.
  const colour = kind === 'main' ? 'onAccent' : kind === 'warn' ? 'warn' : 'text';
  return (
    <Touch {...touch} style={[styles.button, { backgroundColor: kind === 'main' ? accent : field }, style]}>
      {picture && <Picture name={picture} size={20} colour={palette()[colour]} />}
      <Label kind="strong" colour={colour} style={styles.text}>
        {touch.label}
      </Label>
    </Touch>
  );
}

/** A picture that can be pressed. */
export function PictureButton({
  picture,
  size,
  colour,
  style,
  ...touch
}: TouchProps & { picture: PictureName; size?: number; colour?: string }) {
  return (
    <Touch {...touch} style={[styles.picture, style]}>
      <Picture name={picture} size={size} colour={colour} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: touchSize,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.round,
  },
  text: { flexShrink: 1, textAlign: 'center' },
  picture: {
    minWidth: touchSize,
    minHeight: touchSize,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
  },
});
