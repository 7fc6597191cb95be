/*
 * Draws a part of the chromaticity plane with its axes, a line and named spots, and turns finger
 * positions into chromaticities for the caller. The measured width sets one scale, from which the
 * height, the drawing, the marker and the finger's place are all worked out. What stays still is
 * kept apart in a memoised drawing, so that a moving marker doesn't redraw it. The plot holds no
 * value of its own: the marker moves when the caller passes a new one.
 */
import { memo, useId, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Svg, { Circle, ClipPath, Defs, G, Image, Path, Text } from 'react-native-svg';
import { useFinger } from '../../controls/useFinger';
import { Label } from '../../look/Label';
import { palette } from '../../look/palette';
import { svgFont } from '../../look/svgFont';
import type { Chromaticity } from './CIE1931Util';
import { DIAGRAM_HEIGHT, DIAGRAM_WIDTH, diagramPicture } from './diagramPicture';
import { outline } from './outline';

/** A part of the plane of all colours. */
export type Area = { left: number; right: number; bottom: number; top: number };

/** A line over the colours. */
export type Line = { points: readonly Chromaticity[]; width: number };
/** A named point of it. */
export type Spot = { at: Chromaticity; name: string };

type Props = {
  area: Area;
  line: Line;
  spots?: readonly Spot[];
  /** Another light is in force: all is faded. */
  isIdle?: boolean;
  /** What the finger moves. */
  marker: Chromaticity;
  colour: string;
  /** Stands above the marker. */
  note?: string;
  /** What screen readers say, and what keys do. */
  control: ViewProps;
  /**
   * These three get the plain result of the conversion, which isn't held within the area or the
   * outline of visible colours; whoever listens has to bring the point into range.
   */
  onTouch: (point: Chromaticity) => void;
  onMove: (point: Chromaticity) => void;
  onLift: (point: Chromaticity) => void;
};

/**
 * Pixels kept free around the area for the labels of the axes. They belong to the scale, so the
 * marker and the finger shift with them.
 */
const LEFT = 24;
const RIGHT = 16;
const BOTTOM = 20;
const TOP = 16;
const MARKER = 26;
/**
 * Half of it is taken off to centre the note on the marker. Near the left axis the note stops at
 * LEFT: for a marker at 40 it would begin at 8, and begins at 24 instead.
 */
const NOTE_WIDTH = 64;
/** Over the colours, which are bright in every theme. */
const INK = '#10151cc0';

/** Both axes have the same scale. */
function scaleOf(area: Area, width: number) {
  // Pixels for one unit of x or y. A width of 360 and an area of 0.8 by 0.9 give 320 / 0.8 = 400,
  // and a height of 16 + 360 + 20 = 396.
  const points = (width - LEFT - RIGHT) / (area.right - area.left);
  return {
    points,
    height: TOP + (area.top - area.bottom) * points + BOTTOM,
    // Screens count y downwards, hence the distance from the top. With 400 pixels to a unit and a
    // top of 0.9, the point (0.3, 0.3) lands at (144, 256).
    toScreen: ({ x, y }: Chromaticity) => ({ x: LEFT + (x - area.left) * points, y: TOP + (area.top - y) * points }),
    // Exactly undoes toScreen; a change to one must be made to the other, or the marker no longer
    // lies under the finger.
    toPlane: ({ x, y }: { x: number; y: number }) => ({
      x: area.left + (x - LEFT) / points,
      y: area.top - (y - TOP) / points,
    }),
  };
}

/** The CIE 1931 chromaticity diagram or a part of it, with a marker that follows the finger. */
export function XyPlot({ area, line, spots, isIdle, marker, colour, note, control, onTouch, onMove, onLift }: Props) {
  // Stays 0 until the first layout. The margins alone would then make the scale negative, so
  // nothing is drawn before a width is known.
  const [width, setWidth] = useState(0);
  const { muted } = palette();
  const { height, toScreen, toPlane } = scaleOf(area, width);
  const finger = useFinger({
    onTouch: point => onTouch(toPlane(point)),
    onMove: point => onMove(toPlane(point)),
    onLift: point => onLift(toPlane(point)),
  });
  const { x, y } = toScreen(marker);
  return (
    <View
      {...control}
      {...finger}
      onLayout={event => setWidth(event.nativeEvent.layout.width)}
      style={[styles.plot, finger.style, width > 0 && { height }]}
    >
      {width > 0 && (
        <View pointerEvents="none" style={isIdle && styles.idle}>
          <Diagram width={width} area={area} line={line} spots={spots} muted={muted} />
          <View style={[styles.marker, { backgroundColor: colour, left: x - MARKER / 2, top: y - MARKER / 2 }]} />
          {!!note && (
            <Label kind="note" style={[styles.note, { left: Math.max(x - NOTE_WIDTH / 2, LEFT), top: y - MARKER - 8 }]}>
              {note}
            </Label>
          )}
        </View>
      )}
    </View>
  );
}

/**
 * Two points become "M24.00 16.00L30.50 20.00". The path stays open; the outline gets its closing
 * Z where it is used.
 */
const path = (points: readonly { x: number; y: number }[]) =>
  `M${points.map(({ x, y }) => `${x.toFixed(2)} ${y.toFixed(2)}`).join('L')}`;

/** The multiples of `step` between two ends. */
function ticks(from: number, to: number, step: number) {
  // The 0.001 keeps an end that is itself a multiple when the division comes out a hair off. From
  // 0.25 to 0.67 in steps of 0.05 the multiples 5 to 13 are taken, so the ticks run from 0.25 to
  // 0.65.
  const first = Math.ceil(from / step - 0.001);
  // Each tick is multiplied out rather than added to the one before, so rounding errors don't pile
  // up.
  return Array.from({ length: Math.floor(to / step + 0.001) - first + 1 }, (_, index) => (first + index) * step);
}

/**
 * The memo compares these by identity: an area, line or list of spots built anew at each render
 * would redraw everything with each move. The colour of the labels is passed in, so that a change
 * of it redraws them.
 */
type DiagramProps = Pick<Props, 'area' | 'line' | 'spots'> & { width: number; muted: string };

/** Whatever doesn't move. */
const Diagram = memo(({ width, area, line, spots = [], muted }: DiagramProps) => {
  // Clip paths are found by their id, so each plot needs its own; two plots with different scales
  // would otherwise clash.
  const colours = useId();
  const { points, height, toScreen } = scaleOf(area, width);
  // The picture starts at x 0 and its own top, even if the area doesn't. For an area from 0.25
  // with a top of 0.47, at 1000 pixels to a unit, that is (-226, -414); the second clip path cuts
  // off what sticks out.
  const corner = toScreen({ x: 0, y: DIAGRAM_HEIGHT });
  const [start, end] = [toScreen({ x: area.left, y: area.top }), toScreen({ x: area.right, y: area.bottom })];
  // An area 0.8 wide gets a tick at each 0.1, one 0.42 wide at each 0.05, which then needs two
  // decimals.
  const step = area.right - area.left > 0.5 ? 0.1 : 0.05;
  const digits = step < 0.1 ? 2 : 1;
  const label = { fill: muted, fontSize: 9, fontFamily: svgFont, textAnchor: 'middle' } as const;
  const name = { ...label, fontSize: 12 };
  return (
    <Svg width={width} height={height}>
      <Defs>
        <ClipPath id={colours}>
          <Path d={`${path(outline.map(toScreen))}Z`} />
        </ClipPath>
        <ClipPath id={`${colours}-area`}>
          <Path d={`M${start.x} ${start.y}H${end.x}V${end.y}H${start.x}Z`} />
        </ClipPath>
      </Defs>
      <G clipPath={`url(#${colours}-area)`}>
        <Image
          href={{ uri: diagramPicture() }}
          x={corner.x}
          y={corner.y}
          width={DIAGRAM_WIDTH * points}
          height={DIAGRAM_HEIGHT * points}
          preserveAspectRatio="none"
          clipPath={`url(#${colours})`}
        />
      </G>
      <Path d={`M${start.x} ${start.y}V${end.y}H${end.x}`} stroke={muted} fill="none" />
      {ticks(area.left, area.right, step).map(x => (
        <Text key={x} {...label} x={toScreen({ x, y: 0 }).x} y={end.y + 14}>
          {x.toFixed(digits)}
        </Text>
      ))}
      {ticks(area.bottom, area.top, step)
        .filter(y => y > area.bottom)
        .map(y => (
          <Text key={y} {...label} x={LEFT - 12} y={toScreen({ x: 0, y }).y + 3}>
            {y.toFixed(digits)}
          </Text>
        ))}
      <Text {...name} x={start.x} y={start.y - 5}>
        y
      </Text>
      <Text {...name} x={end.x + 9} y={end.y + 3}>
        x
      </Text>
      <Path d={path(line.points.map(toScreen))} stroke={INK} strokeWidth={line.width} fill="none" />
      {spots.map(spot => {
        const { x, y } = toScreen(spot.at);
        return (
          <G key={spot.name}>
            <Circle cx={x} cy={y} r={3} fill={INK} />
            {/* Below where the marker reaches. */}
            <Text {...label} x={x + 10} y={y + MARKER / 2 + 14} fontSize={10} fill={INK}>
              {spot.name}
            </Text>
          </G>
        );
      })}
    </Svg>
  );
});

const styles = StyleSheet.create({
  plot: { width: '100%', overflow: 'hidden' },
  idle: { opacity: 0.45 },
  marker: {
    position: 'absolute',
    width: MARKER,
    height: MARKER,
    borderRadius: MARKER / 2,
    borderWidth: 3,
    borderColor: '#ffffff',
    boxShadow: '0 1px 4px #00000080',
  },
  note: { position: 'absolute', width: NOTE_WIDTH, textAlign: 'center', fontWeight: '600', color: INK },
});
