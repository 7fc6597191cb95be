import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path, Text } from 'react-native-svg';
import { palette } from '../look/palette';
import { svgFont } from '../look/svgFont';
import { ClockFace } from './ClockFace';
import { dialPoint, type Scale } from './dial';

/** Values that the ring names, or the face of a 24-hour clock. */
export type DialMarks = readonly { value: number; text: string }[] | 'clock';

type Props = Scale & {
  size: number;
  radius: number;
  /** One for each part, joined by commas: a text tells by itself whether it has changed. */
  colours: string;
  marks?: DialMarks;
  /** Colour of the marks. */
  text: string;
};

export const RING_PARTS = 96;
const WIDTH = 20;

/** What the handles of a dial run on. */
export const DialRing = memo(({ size, radius, colours, marks = [], text, ...scale }: Props) => {
  const { min, max } = scale;
  const at = (value: number) => {
    const { x, y } = dialPoint(value, radius, scale);
    return `${x.toFixed(2)} ${y.toFixed(2)}`;
  };
  const turnTo = (value: number) => `A${radius} ${radius} 0 0 1 ${at(value)}`;
  const part = (max - min) / RING_PARTS;
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="none" aria-hidden>
      <Svg width={size} height={size} viewBox={`${-size / 2} ${-size / 2} ${size} ${size}`}>
        {/* White light would be lost on a white card. */}
        <Path
          d={`M${at(min)}${turnTo((min + max) / 2)}${turnTo(max)}`}
          stroke={palette().line}
          strokeWidth={WIDTH + 2}
          fill="none"
        />
        {colours.split(',').map((colour, index) => {
          const from = min + index * part;
          // They overlap a little, so that no gap shows between them.
          const to = Math.min(max, from + 1.2 * part);
          return <Path key={index} d={`M${at(from)}${turnTo(to)}`} stroke={colour} strokeWidth={WIDTH} fill="none" />;
        })}
        {marks === 'clock' ? (
          <ClockFace r={radius - WIDTH / 2 - 4} stroke={text} />
        ) : (
          marks.map(mark => {
            const { x, y } = dialPoint(mark.value, radius - WIDTH - 10, scale);
            return (
              <Text key={mark.value} x={x} y={y + 4} fill={text} fontSize={12} fontFamily={svgFont} textAnchor="middle">
                {mark.text}
              </Text>
            );
          })
        )}
      </Svg>
    </View>
  );
});
