/*
 * Draws a ring with handles and turns the movement of a finger into values. All values live in one
 * array: a Handle works out its own new value with the geometry of ./dial, the view puts it into a
 * copy of the array, and that goes to useHeld. What useHeld gives back as shown sets the places,
 * texts and colours. Its callbacks carry whole arrays, so a ref notes the handle changed last, and
 * the caller is told one value and its index.
 */
import { type ReactNode, useRef } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { within } from '../../core/within';
import { adjustable } from '../controls/adjustable';
import { useFinger } from '../controls/useFinger';
import { useHeld } from '../controls/useHeld';
import { Picture } from '../look/Picture';
import { onLight, palette } from '../look/palette';
import { radius, touchSize } from '../look/style';
import { type DialMarks, DialRing, RING_PARTS } from './DialRing';
import { dialPoint, dialValue, nearestIn, type Range, type Scale } from './dial';

type DialHandle = {
  label: string;
  value: number;
  /** The whole scale when absent. */
  range?: Range;
  picture?: PictureName;
};

type Values = readonly number[];

type Props = Scale & {
  handles: readonly DialHandle[];
  size?: number;
  /** How a value is read out. */
  format: (value: number) => string;
  /** The colour of the ring at each value, as "#rrggbb", while the handles stand where they are shown. */
  colouring: (handles: Values) => (value: number) => string;
  marks?: DialMarks;
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (value: number, handle: number) => void;
  /** Without it the dial only shows. */
  onRelease?: (value: number, handle: number) => void;
  /** `dragged` is the handle that a finger holds. */
  renderCenterView?: (handles: Values, dragged: number | undefined) => ReactNode;
};

const HANDLE = 36;

/** A dial whose handles are dragged around a ring, each within its range. */
export function CircleView(props: Props) {
  const { handles, min, max, step = 1, angle = 0, size = 280, format, marks, onMove, onRelease } = props;
  const scale = { min, max, step, angle };
  // Leaves room for half a handle at the edge: a size of 280 gives 122, and 122 + 18 ends at 140.
  const ringRadius = (size - HANDLE) / 2;

  const moved = useRef<number>(undefined);
  const tell = (to: Props['onMove']) => (values: Values) => {
    if (moved.current !== undefined) to?.(values[moved.current], moved.current);
  };
  const held = useHeld<Values>(
    handles.map(({ value }) => value),
    { onMove: tell(onMove), onRelease: tell(onRelease) },
  );
  const { shown } = held;
  // Makes the callback of one handle from a function that takes all values. The index is noted
  // first, because `tell` reads it and would otherwise pick the value of the handle moved before.
  // With [30, 90] shown, 95 for handle 1 passes on [30, 95].
  const change = (handle: number, how: (values: Values) => void) => (value: number) => {
    moved.current = handle;
    how(shown.map((other, at) => (at === handle ? value : other)));
  };

  // A tap on the ring brings the only handle there; a finger that scrolls the page doesn't.
  const ringTaps: ViewProps = {
    onStartShouldSetResponder: () => true,
    onResponderRelease: ({ nativeEvent }) => {
      const [x, y] = [nativeEvent.locationX - size / 2, nativeEvent.locationY - size / 2];
      // The touch is first led to the nearest value that the handle may take, and counts only
      // within half a touch size of that place. Far from the ring, or well past an end of the
      // range, it does nothing.
      const value = nearestIn(handles[0].range ?? [min, max], dialValue(x, y, scale), scale);
      const place = dialPoint(value, ringRadius, scale);
      if (Math.hypot(x - place.x, y - place.y) < touchSize / 2) change(0, held.release)(value);
    },
  };

  const colour = props.colouring(shown);
  const part = (max - min) / RING_PARTS;
  // Each part takes the colour at its middle: from 0 to 144 a part is 1.5 wide, and the first is
  // asked for at 0.75. So the colouring must accept values between steps, and for a handle past
  // the bottom also values beyond `max`.
  const colours = Array.from({ length: RING_PARTS }, (_, at) => colour(min + (at + 0.5) * part));
  return (
    <View style={[styles.dial, { width: size, height: size }]}>
      <DialRing
        {...scale}
        size={size}
        radius={ringRadius}
        colours={colours.join()}
        marks={marks}
        text={palette().muted}
      />
      {onRelease && handles.length === 1 && <View {...ringTaps} style={StyleSheet.absoluteFill} />}
      <View style={styles.centre} pointerEvents="box-none">
        {props.renderCenterView?.(shown, held.isDragged ? moved.current : undefined)}
      </View>
      {handles.map(({ label, range = [min, max], picture }, at) => (
        <Handle
          key={at}
          {...{ label, range, picture, scale, ringRadius }}
          value={shown[at]}
          text={format(shown[at])}
          colour={colour(shown[at])}
          isFixed={!onRelease}
          onGrab={change(at, held.grab)}
          onMove={change(at, held.move)}
          onRelease={change(at, held.release)}
          onStep={change(at, held.step)}
        />
      ))}
    </View>
  );
}

type HandleProps = DialHandle &
  Record<'onGrab' | 'onMove' | 'onRelease' | 'onStep', (value: number) => void> & {
    range: Range;
    scale: Required<Scale>;
    ringRadius: number;
    text: string;
    colour: string;
    isFixed: boolean;
  };

/** A finger that moves less far only taps. */
const SLOP = 3;

function Handle({ label, value, range, picture, scale, ringRadius, text, colour, isFixed, ...on }: HandleProps) {
  const isWrapping = range[1] > scale.max;
  // Values beyond `max` must stay as they are where the range passes the bottom: on a closed ring
  // from 0 to 144, 150 is a turn of 375 degrees and lies at 15.
  const { x, y } = dialPoint(isWrapping ? value : within(value, [scale.min, scale.max]), ringRadius, scale);

  // The handle keeps its place under the finger, wherever on it that came down.
  const drag = useRef({ from: { x, y }, touched: { x: 0, y: 0 }, isMoving: false }).current;
  // Adds the finger's way to where the handle stood when touched; the current x and y already
  // include part of that way. Past the slop it stays a drag, even if the finger comes back. Until
  // then the value is returned untouched, so a tap doesn't round one that lies between two steps.
  const under = (point: { x: number; y: number }) => {
    const [dx, dy] = [point.x - drag.touched.x, point.y - drag.touched.y];
    drag.isMoving ||= Math.hypot(dx, dy) > SLOP;
    return drag.isMoving ? nearestIn(range, dialValue(drag.from.x + dx, drag.from.y + dy, scale), scale) : value;
  };
  const finger = useFinger({
    onTouch: touched => {
      Object.assign(drag, { from: { x, y }, touched, isMoving: false });
      on.onGrab(value);
    },
    onMove: point => {
      const next = under(point);
      if (next !== value) on.onMove(next);
    },
    onLift: point => on.onRelease(under(point)),
  });

  const place = [styles.touch, { transform: [{ translateX: x }, { translateY: y }] }];
  const disc = (
    <View pointerEvents="none" style={[styles.handle, { backgroundColor: colour }]}>
      {picture && <Picture name={picture} size={20} colour={onLight(colour)} />}
    </View>
  );
  // Stands after the hooks, which have to run in the same order when `isFixed` changes.
  if (isFixed) {
    return (
      <View accessible role="img" aria-label={`${label}, ${text}`} style={place}>
        {disc}
      </View>
    );
  }
  const onStep = (steps: number) => {
    // From between two steps the first one leads to the nearest in that direction.
    const from = (steps > 0 ? Math.floor : Math.ceil)((value - scale.min) / scale.step);
    on.onStep(within(scale.min + (from + steps) * scale.step, range));
  };
  return (
    <View
      {...adjustable({ label, value, min: range[0], max: range[1], text, onStep })}
      {...finger}
      style={[place, finger.style]}
    >
      {disc}
    </View>
  );
}

const styles = StyleSheet.create({
  dial: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
  centre: { alignItems: 'center' },
  touch: {
    position: 'absolute',
    left: '50%',
    top: '50%',
    width: touchSize,
    height: touchSize,
    margin: -touchSize / 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
  },
  handle: {
    width: HANDLE,
    height: HANDLE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    borderWidth: 3,
    borderColor: '#ffffff',
    boxShadow: '0 1px 6px #00000080',
  },
});
