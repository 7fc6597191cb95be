/*
 * Turns a drag around a ring into a value between min and max, and draws the ring, its marks and
 * the handle. A point becomes a value in dialValue, while turnOf and onCircle lead from a value
 * back to a point; both ways must count the turn and the gap alike, or the handle would leave the
 * finger. A touch first stores where the handle is, later points are measured from there and go to
 * useHeld, and the value it shows places the handle again.
 */
import { memo, type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path, Text } from 'react-native-svg';
import { palette } from '../look/palette';
import { touchSize } from '../look/style';
import { svgFont } from '../look/svgFont';
import { adjustable } from './adjustable';
import { useFinger } from './useFinger';
import { useHeld } from './useHeld';

type Props = {
  label: string;
  value: number;
  min: number;
  max: number;
  step?: number;
  /** The gap at the bottom, in degrees. */
  angle?: number;
  size?: number;
  /** How a value is read out. */
  format: (value: number) => string;
  /** Colour of the ring at a value. */
  colour: (value: number) => string;
  /** Values that the ring names. */
  marks: readonly { value: number; text: string }[];
  disabled?: boolean;
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (value: number) => void;
  onRelease: (value: number) => void;
  renderCenterView: (value: number) => ReactNode;
};

type Scale = Pick<Props, 'min' | 'max' | 'step' | 'angle'>;

/** The value at a point around the centre; it grows clockwise from the bottom. */
export function dialValue(x: number, y: number, { min, max, step = 1, angle = 0 }: Scale): number {
  // With y growing downwards, these swapped arguments put zero at the bottom: the left, (-1, 0),
  // gives 90°, and the right gives -90°, which the next line makes 270°.
  const turn = (Math.atan2(-x, y) * 180) / Math.PI;
  // With a gap of 60°, the turns from 30° to 330° spread over 0 to 1. Points in the gap fall
  // outside that range, and the clamp below takes them to the nearer end.
  const share = ((turn < 0 ? turn + 360 : turn) - angle / 2) / (360 - angle);
  // At the top of a ring from 0 to 143 this is 71.5, which becomes 71; Math.round would make it
  // 72.
  const steps = (Math.min(Math.max(share, 0), 1) * (max - min)) / step;
  // Half way between two steps it is the lower one.
  return min + Math.ceil(steps - 0.5) * step;
}

/** Where a value lies, in radians clockwise from the bottom. */
const turnOf = (value: number, { min, max, angle = 0 }: Scale) =>
  ((angle / 2 + ((value - min) / (max - min)) * (360 - angle)) * Math.PI) / 180;

const onCircle = (turn: number, radius: number) => ({ x: -Math.sin(turn) * radius, y: Math.cos(turn) * radius });

const RING = 18;
/**
 * The handle is wider than the ring, so the radius leaves room for it: (280 - 34) / 2 = 123.
 */
const HANDLE = 34;

/** A dial whose handle is dragged around a ring. */
export function CircleView(props: Props) {
  const { label, min, max, step = 1, angle = 0, size = 280, format, colour, marks, disabled } = props;
  const scale = { min, max, step, angle };
  const { shown, grab, move, release, step: put } = useHeld(props.value, props);
  // Without the limits, a value out of range would put the handle into the gap or round the ring
  // again.
  const value = Math.min(Math.max(shown, min), max);
  const { x, y } = onCircle(turnOf(value, scale), (size - HANDLE) / 2);

  // The handle's centre at the moment of touch, measured from the dial's centre. A ref keeps it
  // across renders without causing one.
  const start = useRef({ x: 0, y: 0 }).current;
  // Points count from the corner of the touch area as it lay when touched. Half of touchSize leads
  // to the handle's centre, and start from there to the dial's.
  const under = (point: { x: number; y: number }) =>
    dialValue(start.x + point.x - touchSize / 2, start.y + point.y - touchSize / 2, scale);
  const finger = useFinger({
    disabled,
    onTouch: () => {
      // Only here may start change: x and y follow the value during a drag and would be added
      // twice.
      Object.assign(start, { x, y });
      grab(value);
    },
    onMove: point => move(under(point)),
    onLift: point => release(under(point)),
  });

  return (
    <View style={[styles.dial, { width: size, height: size }, disabled && styles.disabled]}>
      <Ring {...scale} size={size} colour={colour} marks={marks} text={palette().muted} />
      <View style={styles.centre} pointerEvents="none">
        {props.renderCenterView(value)}
      </View>
      <View
        {...adjustable({
          label,
          value,
          min,
          max,
          text: format(value),
          disabled,
          onStep: direction => put(Math.min(Math.max(value + direction * step, min), max)),
        })}
        {...finger}
        style={[styles.touch, finger.style, { left: size / 2 + x - touchSize / 2, top: size / 2 + y - touchSize / 2 }]}
      >
        <View pointerEvents="none" style={[styles.handle, { backgroundColor: colour(value) }]} />
      </View>
    </View>
  );
}

type RingProps = Scale & Pick<Props, 'colour' | 'marks'> & { size: number; text: string };

/**
 * A stroke has one colour, so the ring is made of short arcs.
 */
const PARTS = 96;

/**
 * The value isn't among the props, so a drag leaves the ring as it is, provided that colour and
 * marks stay the same objects between renders.
 */
const Ring = memo(({ size, colour, marks, text, ...scale }: RingProps) => {
  const radius = (size - HANDLE) / 2;
  const { min, max } = scale;
  const at = (value: number, from = radius) => {
    const { x, y } = onCircle(turnOf(value, scale), from);
    return `${(size / 2 + x).toFixed(2)} ${(size / 2 + y).toFixed(2)}`;
  };
  const part = (max - min) / PARTS;
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="none">
      <Svg width={size} height={size}>
        {Array.from({ length: PARTS }, (_, index) => {
          // From 0 to 143 a part is about 1.49 wide and takes the colour at its middle. The last
          // one is cut off at max, so it doesn't run into the gap.
          const from = min + index * part;
          // They overlap a little, so that no gap shows between them.
          const to = Math.min(max, from + 1.2 * part);
          // An arc spans at most 4.5°, hence the flag 0 for the short way round; the 1 draws it
          // clockwise.
          return (
            <Path
              key={index}
              d={`M${at(from)}A${radius} ${radius} 0 0 1 ${at(to)}`}
              stroke={colour(from + part / 2)}
              strokeWidth={RING}
              fill="none"
            />
          );
        })}
        {marks.map(mark => {
          const { x, y } = onCircle(turnOf(mark.value, scale), radius - RING - 10);
          return (
            <Text
              key={mark.value}
              x={size / 2 + x}
              y={size / 2 + y + 4}
              fill={text}
              fontSize={12}
              fontFamily={svgFont}
              textAnchor="middle"
            >
              {mark.text}
            </Text>
          );
        })}
      </Svg>
    </View>
  );
});

const styles = StyleSheet.create({
  dial: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
  centre: { alignItems: 'center' },
  touch: {
    position: 'absolute',
    width: touchSize,
    height: touchSize,
    alignItems: 'center',
    justifyContent: 'center',
  },
  handle: {
    width: HANDLE,
    height: HANDLE,
    borderRadius: HANDLE / 2,
    borderWidth: 4,
    borderColor: '#ffffff',
    boxShadow: '0 1px 6px #00000080',
  },
});
