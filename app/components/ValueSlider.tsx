import { type ReactNode, useRef, useState } from 'react';
import { type GestureResponderEvent, Platform, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { adjustable } from './adjustable';
import { Gradient } from './Gradient';
import { Label } from './Label';
import { palette } from './palette';
import { radius, space, touchSize } from './style';
import { useHeld } from './useHeld';

type Props = {
  label: string;
  value: number;
  min?: number;
  max?: number;
  step?: number;
  /** The left end is `max`. */
  mirrored?: boolean;
  disabled?: boolean;
  /** A tap sets the value as well as a drag: not in lists, where a finger may only mean to scroll. */
  jumps?: boolean;
  /** The text of a value, such as "2700K"; false shows none. */
  format?: false | ((value: number) => string);
  /** Colours of the track from its left end, such as those of the hues. */
  colours?: string[];
  /** Colour of the thumb at a value. */
  thumb?: (value: number) => string;
  /** Stands above the slider and follows it, in place of the text. */
  header?: (value: number) => ReactNode;
  /** Called while the thumb moves, at most every 200 ms. */
  onMove?: (value: number) => void;
  /** Called with the final value. */
  onRelease: (value: number) => void;
};

const THUMB = 24;

export function ValueSlider({
  label,
  value,
  min = 0,
  max = 100,
  step = 1,
  mirrored,
  disabled,
  jumps,
  format = String,
  colours,
  thumb,
  header,
  onMove,
  onRelease,
}: Props) {
  const { accent, track, line } = palette();
  const [width, setWidth] = useState(THUMB);
  const touch = useRef({ left: 0, x: 0, y: 0, hasMoved: false }).current;

  const within = (number: number) => Math.min(Math.max(number, min), max);
  const held = useHeld(value, { onMove, onRelease });
  const shown = within(held.shown || 0);
  const share = (shown - min) / (max - min);
  const left = (mirrored ? 1 - share : share) * (width - THUMB);

  const valueAt = ({ nativeEvent }: GestureResponderEvent) => {
    const place = (nativeEvent.pageX - touch.left - THUMB / 2) / (width - THUMB);
    const part = Math.min(Math.max(mirrored ? 1 - place : place, 0), 1);
    return within(min + Math.round((part * (max - min)) / step) * step);
  };

  const responder: ViewProps = {
    onStartShouldSetResponderCapture: ({ nativeEvent }) => {
      touch.left = nativeEvent.pageX - nativeEvent.locationX;
      touch.x = nativeEvent.pageX;
      touch.y = nativeEvent.pageY;
      touch.hasMoved = false;
      return !disabled && (jumps || Platform.OS === 'web');
    },
    onMoveShouldSetResponderCapture: ({ nativeEvent }) =>
      !disabled && Math.abs(nativeEvent.pageX - touch.x) > 2 * Math.abs(nativeEvent.pageY - touch.y),
    onResponderTerminationRequest: () => false,
    onResponderGrant: event => {
      held.grab(valueAt(event));
      // True keeps the page from scrolling.
      return true;
    },
    onResponderMove: event => {
      touch.hasMoved = true;
      held.move(valueAt(event));
    },
    onResponderRelease: event => held.release(valueAt(event)),
    // The browser began to scroll under a finger that had only touched the slider.
    onResponderTerminate: event => (touch.hasMoved ? held.release(valueAt(event)) : held.drop()),
  };

  const slider = (
    <View style={styles.row}>
      <View
        {...adjustable({
          label,
          value: shown,
          min,
          max,
          text: format ? format(shown) : String(shown),
          disabled,
          onStep: direction => held.step(within(shown + direction * step)),
        })}
        {...responder}
        onLayout={event => setWidth(event.nativeEvent.layout.width)}
        style={[styles.touch, disabled && styles.disabled, Platform.OS === 'web' && (webTouch as ViewStyle)]}
      >
        <View style={[styles.track, { backgroundColor: track, boxShadow: `0 0 0 1px ${line}` }]} pointerEvents="none">
          {colours ? (
            <Gradient colours={colours} />
          ) : (
            <View
              style={[
                styles.fill,
                { backgroundColor: accent, width: left + THUMB / 2 },
                mirrored && { left: left + THUMB / 2, width: undefined, right: 0 },
              ]}
            />
          )}
        </View>
        <View style={[styles.thumb, { left, backgroundColor: thumb?.(shown) ?? '#ffffff' }]} pointerEvents="none" />
      </View>
      {format && !header && (
        <Label kind="note" colour="muted" style={styles.value} aria-hidden>
          {format(shown)}
        </Label>
      )}
    </View>
  );
  if (!header) return slider;
  return (
    <View>
      {header(shown)}
      {slider}
    </View>
  );
}

/** Sideways belongs to the slider; up and down still scrolls the page. */
const webTouch = { touchAction: 'pan-y', userSelect: 'none', cursor: 'pointer' };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  touch: { flex: 1, height: touchSize, justifyContent: 'center' },
  disabled: { opacity: 0.4 },
  track: { height: 6, borderRadius: radius.round, overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, bottom: 0 },
  thumb: {
    position: 'absolute',
    width: THUMB,
    height: THUMB,
    borderRadius: radius.round,
    borderWidth: 3,
    borderColor: '#ffffff',
    boxShadow: '0 1px 4px #00000066',
  },
  value: { minWidth: 44, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
