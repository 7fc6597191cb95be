import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { ProgressRing } from '../controls/Progress';
import { Touch, type TouchProps } from '../controls/Touch';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';

const LARGEST = 320;
/** What the ring and the hours take of the dial's width. */
const AROUND_CENTRE = 168;

/** Tells a dial the size that it has room for. */
export function DialPlace({ children }: { children: (size: number) => ReactNode }) {
  const [size, setSize] = useState(LARGEST);
  return (
    <View
      style={styles.place}
      onLayout={({ nativeEvent: { layout } }) => layout.width && setSize(Math.min(layout.width, LARGEST))}
    >
      {children(size)}
    </View>
  );
}

type Props = Pick<TouchProps, 'label' | 'checked' | 'onPress'> & {
  picture: PictureName;
  dialSize: number;
  /** From 0 to 1, while what the button has started goes on. */
  progress?: number;
};

/** The round button in the middle of a 24-hour dial. */
export function DialButton({ picture, dialSize, progress, ...touch }: Props) {
  const size = dialSize - AROUND_CENTRE;
  return (
    <View style={{ width: size, height: size }}>
      {progress !== undefined && (
        <View style={StyleSheet.absoluteFill}>
          <ProgressRing label={touch.label} value={progress} size={size} thickness={4} text="" />
        </View>
      )}
      <Touch {...touch} style={[styles.button, { backgroundColor: palette().field }]}>
        <Picture name={picture} size={40} colour={palette().accent} />
        <Label kind="note" style={styles.name}>
          {touch.label}
        </Label>
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { marginVertical: space.m, marginHorizontal: space.s },
  button: {
    flex: 1,
    margin: space.s,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.round,
  },
  name: { textAlign: 'center' },
});
