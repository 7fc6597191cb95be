import { memo } from 'react';
import { G, Line, Text } from 'react-native-svg';
import { svgFont } from '../look/svgFont';

type Props = {
  /** Outer radius. */
  r: number;
  /** Colour of marks and hours. */
  stroke: string;
};

/** Every two hours of the day, clockwise, from one o'clock on: noon stands at the top and midnight at the bottom. */
const hours = ['2', '4', '6PM', '8', '10', '12AM', '2', '4', '6AM', '8', '10', '12PM'];

/** A point on a circle; the angle, in degrees, starts at the right and grows clockwise. */
function onCircle(angle: number, radius: number) {
  const turn = (angle * Math.PI) / 180;
  return { x: Math.cos(turn) * radius, y: Math.sin(turn) * radius };
}

/** The face of a 24-hour clock around the origin of the drawing it is part of, with a mark every half hour. */
export const ClockFace = memo(({ r, stroke }: Props) => (
  <G>
    {Array.from({ length: 48 }, (_, mark) => {
      const [outer, inner] = [r - 5, r - 12].map(radius => onCircle(mark * 7.5, radius));
      return (
        <Line
          key={mark}
          x1={outer.x}
          y1={outer.y}
          x2={inner.x}
          y2={inner.y}
          stroke={stroke}
          strokeWidth={mark % 4 === 0 ? 3 : 1}
        />
      );
    })}
    {hours.map((hour, index) => {
      const { x, y } = onCircle(index * 30 - 60, r - 26);
      return (
        <Text key={index} x={x} y={y + 4} fill={stroke} fontSize={12} fontFamily={svgFont} textAnchor="middle">
          {hour}
        </Text>
      );
    })}
  </G>
));
