import { View } from 'react-native';
import Svg, { Circle, Defs, G, LinearGradient, Path, RadialGradient, Stop } from 'react-native-svg';
import { palette } from '../../components/look/palette';

const WARM = '#ffcf8a';

type Point = [x: number, y: number];

const house: Point[] = [
  [160, 52],
  [262, 132],
  [262, 262],
  [58, 262],
  [58, 132],
];
/** Devices around the house, each with the corners that it reaches. */
const around: [Point, number[]][] = [
  [
    [44, 58],
    [0, 4],
  ],
  [
    [280, 66],
    [0, 1],
  ],
  [
    [304, 200],
    [1, 2],
  ],
  [
    [16, 206],
    [3, 4],
  ],
];

const line = (from: Point, to: Point) => `M${from}L${to}`;

/** A house of linked devices with a lit lamp in it; smaller where there is no room. */
export function StartPicture({ size }: { size: number }) {
  const { accent, text } = palette();
  return (
    <View aria-hidden style={{ width: size, height: size, flexShrink: 1 }}>
      <Svg width="100%" height="100%" viewBox="0 0 320 320">
        <Defs>
          <RadialGradient id="glow" cx="160" cy="172" r="150" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor={WARM} stopOpacity="0.55" />
            <Stop offset="0.4" stopColor={WARM} stopOpacity="0.16" />
            <Stop offset="1" stopColor={WARM} stopOpacity="0" />
          </RadialGradient>
          <LinearGradient id="light" x1="0" y1="166" x2="0" y2="262" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor={WARM} stopOpacity="0.75" />
            <Stop offset="1" stopColor={WARM} stopOpacity="0.04" />
          </LinearGradient>
        </Defs>
        <Circle cx="160" cy="172" r="150" fill="url(#glow)" />
        <Path d="M136 166L92 262H228L184 166Z" fill="url(#light)" />
        <G stroke={accent} fill="none" strokeLinecap="round" strokeLinejoin="round">
          <Path
            d={around.map(([point, corners]) => corners.map(corner => line(point, house[corner])).join('')).join('')}
            strokeWidth="1.5"
            strokeOpacity="0.35"
          />
          <Path d={`M${house.join('L')}Z`} strokeWidth="5" />
        </G>
        <Path d="M160 52V140" stroke={text} strokeWidth="2.5" />
        <Path d="M128 168a32 32 0 0 1 64 0z" fill={text} />
        <Path d="M149 168a11 11 0 0 0 22 0z" fill={WARM} />
        {house.map(([x, y]) => (
          <Circle key={`${x} ${y}`} cx={x} cy={y} r="8" fill={accent} />
        ))}
        {around.map(([[x, y]]) => (
          <Circle key={`${x} ${y}`} cx={x} cy={y} r="4" fill={accent} fillOpacity="0.6" />
        ))}
      </Svg>
    </View>
  );
}
