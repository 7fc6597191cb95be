/*
 * Shows how far something has got, as a bar or a ring, with a percentage or the caller's own text.
 * Drawing uses the share limited to 0 to 1, and the number is that share rounded down, which
 * spoken also gives to screen readers. Bar alone says nothing to them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { percentText } from '../../core/numberTexts';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';

type Props = {
  label: string;
  /** 0 to 1. */
  value: number;
  /** In place of the percentage, such as "2 / 5". */
  text?: string;
};

/**
 * NaN, as from 0 / 0, would pass through min and max, so it becomes 0 first.
 */
const shareOf = (value: number) => Math.min(Math.max(value || 0, 0), 1);

/** It says 100 only when all is done. */
const percentOf = (value: number) => Math.floor(shareOf(value) * 100 + 1e-9);

const spoken = ({ label, value, text }: Props): ViewProps => ({
  accessible: true,
  role: 'progressbar',
  'aria-label': label,
  'aria-valuemin': 0,
  'aria-valuemax': 100,
  'aria-valuenow': percentOf(value),
  'aria-valuetext': text || undefined,
});

/** The picture of a progress, for whatever tells it in words. */
export const Bar = ({ value }: Pick<Props, 'value'>) => (
  <View style={[styles.bar, { backgroundColor: palette().track }]}>
    <View style={[styles.bar, { backgroundColor: palette().accent, width: `${100 * shareOf(value)}%` }]} />
  </View>
);

export function Progress(props: Props) {
  // In floating point 0.29 * 100 falls just short of 29; the tiny addition in percentOf keeps it
  // from showing 28, while 0.999 still gives 99.
  const percent = percentOf(props.value);
  return (
    <View {...spoken(props)} style={styles.progress}>
      <Bar value={props.value} />
      <Label kind="note" colour="muted" style={styles.number}>
        {props.text ?? percentText(percent)}
      </Label>
    </View>
  );
}

type RingProps = Props & {
  size?: number;
  thickness?: number;
  /** Stands in the middle in place of the number, and can be pressed. */
  children?: ReactNode;
};

/** Fills clockwise from the top. */
export function ProgressRing({ size = 200, thickness = 6, children, ...props }: RingProps) {
  const { accent, track } = palette();
  // Half of a stroke lies outside its circle: at 200 and 6 the radius is 97, and the outer edge
  // meets the box.
  const ring = { cx: size / 2, cy: size / 2, r: (size - thickness) / 2, strokeWidth: thickness, fill: 'none' };
  // One dash of share * length is followed by a gap of a whole turn, so no second dash appears.
  const length = 2 * Math.PI * ring.r;
  // At 0 the arc is left out, since its round ends could still show as a dot.
  const share = shareOf(props.value);
  // Only the drawing is turned by -90°, as a circle's stroke starts at the right; the middle stays
  // upright.
  return (
    <View style={[styles.ring, { width: size, height: size }]} pointerEvents="box-none">
      <View {...spoken(props)} style={styles.fromTop} pointerEvents="none">
        <Svg width={size} height={size}>
          <Circle {...ring} stroke={track} />
          {share > 0 && (
            <Circle {...ring} stroke={accent} strokeLinecap="round" strokeDasharray={[share * length, length]} />
          )}
        </Svg>
      </View>
      {children ?? (
        <Label kind={size < 120 ? 'note' : 'figure'} aria-hidden>
          {props.text ?? percentText(percentOf(props.value))}
        </Label>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  progress: { gap: space.s, padding: space.l },
  bar: { height: 6, borderRadius: radius.round },
  number: { textAlign: 'center' },
  ring: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
  fromTop: { ...StyleSheet.absoluteFill, transform: [{ rotate: '-90deg' }] },
});
