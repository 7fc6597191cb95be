import { type ReactNode, useRef } from 'react';
import { type GestureResponderEvent, Platform, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { UNKNOWN } from '../../core/numberTexts';
import { Gradient } from '../look/Gradient';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space, touchSize } from '../look/style';
import { adjustable } from './adjustable';
import { useHoldPage } from './useFinger';
import { useHeld } from './useHeld';

type Props = {
  label: string;
  /** Missing while nobody knows it. */
  value?: number;
  /** Another way to set the same thing is in force: until it is used, it is faded and names no value. */
  isIdle?: boolean;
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
  /** Colour of the track up to the thumb, in place of the theme's. */
  fill?: string;
  /** Colour of the thumb at a value. */
  thumb?: (value: number) => string;
  /** Stands above the slider and follows it, in place of the text; `put` sets the value from there. */
  header?: (value: number, put: (value: number) => void, text: string) => ReactNode;
  /** Called while the thumb moves, at most every 200 ms. */
  onMove?: (value: number) => void;
  /** Called with the final value. */
  onRelease: (value: number) => void;
};

const THUMB = 24;
/** A finger that has moved less far hasn't chosen a way yet. */
const SLOP = 4;

export function ValueSlider({
  label,
  value,
  isIdle,
  min = 0,
  max = 100,
  step = 1,
  mirrored,
  disabled,
  jumps,
  format = String,
  colours,
  fill,
  thumb,
  header,
  onMove,
  onRelease,
}: Props) {
  const { accent, track, line } = palette();
  const width = useRef(0);
  const touch = useRef({ left: 0, x: 0, y: 0 }).current;

  const within = (number: number) => Math.min(Math.max(number, min), max);
  const held = useHeld(value ?? Number.NaN, { onMove, onRelease });
  const holdPage = useHoldPage();
  const shown = within(held.shown || 0);
  const isBlank = (isIdle || value === undefined) && !held.isHeld;
  const text = isBlank ? UNKNOWN : (format || String)(shown);
  const share = (shown - min) / (max - min);
  const place = mirrored ? 1 - share : share;

  const valueAt = ({ nativeEvent }: GestureResponderEvent) => {
    const under = (nativeEvent.pageX - touch.left - THUMB / 2) / (width.current - THUMB);
    const part = Math.min(Math.max(mirrored ? 1 - under : under, 0), 1);
    return within(min + Math.round((part * (max - min)) / step) * step);
  };

  /** Otherwise the finger means to scroll the page. */
  const isSideways = ({ nativeEvent }: GestureResponderEvent) =>
    Math.abs(nativeEvent.pageX - touch.x) > Math.max(SLOP, 2 * Math.abs(nativeEvent.pageY - touch.y));

  const responder: ViewProps = {
    onStartShouldSetResponderCapture: ({ nativeEvent }) => {
      touch.left = nativeEvent.pageX - nativeEvent.locationX;
      touch.x = nativeEvent.pageX;
      touch.y = nativeEvent.pageY;
      return !disabled && (jumps || isMouse(nativeEvent));
    },
    onMoveShouldSetResponderCapture: event => !disabled && isSideways(event),
    onResponderTerminationRequest: () => false,
    onResponderGrant: event => {
      holdPage(true);
      held.grab(valueAt(event));
      // True keeps an Android list from scrolling.
      return true;
    },
    onResponderMove: event => held.move(valueAt(event)),
    onResponderRelease: event => {
      holdPage(false);
      held.release(valueAt(event));
    },
    // A browser scrolls all the same, and takes the finger with it.
    onResponderTerminate: event => {
      holdPage(false);
      if (isSideways(event)) held.release(valueAt(event));
      else held.drop();
    },
  };

  const put = (next: number) => held.step(within(next));

  const slider = (
    <View style={styles.row}>
      <View
        {...adjustable({
          label,
          value: shown,
          min,
          max,
          text,
          disabled,
          onStep: steps => put(shown + steps * step),
        })}
        {...responder}
        onLayout={event => {
          width.current = event.nativeEvent.layout.width;
        }}
        style={[styles.touch, disabled && styles.disabled, Platform.OS === 'web' && (webTouch as ViewStyle)]}
      >
        <View
          style={[styles.track, { backgroundColor: track, boxShadow: `0 0 0 1px ${line}` }, isBlank && styles.disabled]}
          pointerEvents="none"
        >
          {colours ? (
            <Gradient colours={colours} />
          ) : (
            !isBlank && (
              <View
                style={[
                  styles.fill,
                  { backgroundColor: fill ?? accent },
                  mirrored ? { left: `${100 * place}%`, right: 0 } : { width: `${100 * place}%` },
                ]}
              />
            )
          )}
        </View>
        <View
          pointerEvents="none"
          style={[
            styles.thumb,
            { left: `${100 * place}%`, marginLeft: -THUMB * place, backgroundColor: thumb?.(shown) ?? '#ffffff' },
            isBlank && styles.disabled,
          ]}
        />
      </View>
      {format && !header && (
        <Label kind="note" style={styles.value} aria-hidden>
          {text}
        </Label>
      )}
    </View>
  );
  if (!header) return slider;
  return (
    <View>
      {header(shown, put, text)}
      {slider}
    </View>
  );
}

/** A mouse has a wheel to scroll: its press sets the value. Only browsers tell what an event comes from. */
const isMouse = (event: object) => 'type' in event && event.type === 'mousedown';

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
