import { useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { constant } from '../core/constant';
import { adjustable } from './adjustable';
import { Gradient } from './Gradient';
import { Label } from './Label';
import { palette } from './palette';
import { radius, space, touchSize } from './style';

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
  /** Called while the thumb moves, at most every 200 ms. */
  onMove?: (value: number) => void;
  /** Called with the final value. */
  onRelease: (value: number) => void;
};

const THUMB = 24;

export function ValueSlider(props: Props) {
  const { label, value, min = 0, max = 100, step = 1, mirrored, disabled, format = String, colours, onRelease } = props;
  const { accent, track } = palette();
  const [width, setWidth] = useState(THUMB);
  const touch = useRef({ left: 0, x: 0, y: 0, sentAt: 0, hasMoved: false }).current;

  // The value under the finger. Once released it stays until the owner's value is no longer the one from before.
  const [held, setHeld] = useState<{ value: number; over?: number }>();
  useEffect(() => setHeld(now => (now?.over === undefined ? now : undefined)), [value]);
  const isHeld = held && (held.over === undefined || held.over === value);

  const within = (number: number) => Math.min(Math.max(number, min), max);
  const shown = within((isHeld ? held.value : value) || 0);
  const share = (shown - min) / (max - min);
  const left = (mirrored ? 1 - share : share) * (width - THUMB);

  const valueAt = ({ nativeEvent }: GestureResponderEvent) => {
    const place = (nativeEvent.pageX - touch.left - THUMB / 2) / (width - THUMB);
    const part = Math.min(Math.max(mirrored ? 1 - place : place, 0), 1);
    return within(min + Math.round((part * (max - min)) / step) * step);
  };
  const release = (released: number) => {
    setHeld({ value: released, over: value });
    onRelease(released);
  };

  const responder = {
    onStartShouldSetResponder: ({ nativeEvent }: GestureResponderEvent) => {
      touch.left = nativeEvent.pageX - nativeEvent.locationX;
      touch.x = nativeEvent.pageX;
      touch.y = nativeEvent.pageY;
      touch.hasMoved = false;
      return !disabled && (props.jumps || Platform.OS === 'web');
    },
    onMoveShouldSetResponder: ({ nativeEvent }: GestureResponderEvent) =>
      !disabled && Math.abs(nativeEvent.pageX - touch.x) > 2 * Math.abs(nativeEvent.pageY - touch.y),
    onResponderTerminationRequest: () => false,
    onResponderGrant: (event: GestureResponderEvent) => {
      touch.sentAt = Date.now();
      setHeld({ value: valueAt(event) });
    },
    onResponderMove: (event: GestureResponderEvent) => {
      touch.hasMoved = true;
      const moved = valueAt(event);
      if (moved !== held?.value) setHeld({ value: moved });
      if (Date.now() - touch.sentAt <= constant.DELAY_SEND_DATA) return;
      touch.sentAt = Date.now();
      props.onMove?.(moved);
    },
    onResponderRelease: (event: GestureResponderEvent) => release(valueAt(event)),
    // The page began to scroll under a finger that had only touched the slider.
    onResponderTerminate: (event: GestureResponderEvent) =>
      touch.hasMoved ? release(valueAt(event)) : setHeld(undefined),
  };

  return (
    <View style={styles.row}>
      <View
        {...adjustable({
          label,
          value: shown,
          min,
          max,
          text: format ? format(shown) : String(shown),
          disabled,
          onStep: direction => release(within(shown + direction * step)),
        })}
        {...responder}
        onLayout={event => setWidth(event.nativeEvent.layout.width)}
        style={[styles.touch, disabled && styles.disabled, Platform.OS === 'web' && (webTouch as ViewStyle)]}
      >
        <View style={[styles.track, { backgroundColor: track }]} pointerEvents="none">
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
        <View
          style={[styles.thumb, { left, backgroundColor: props.thumb?.(shown) ?? '#ffffff' }]}
          pointerEvents="none"
        />
      </View>
      {format && (
        <Label kind="note" colour="muted" style={styles.value} aria-hidden>
          {format(shown)}
        </Label>
      )}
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
