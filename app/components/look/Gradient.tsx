/*
 * Fills the parent with an SVG rectangle painted by a linear gradient, which takes no touches and
 * is hidden from screen readers.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

/**
 * Stops are placed by index / (length - 1): three colours stand at 0, 0.5 and 1.
 */
type Props = {
  /** Evenly spread, from the left or the top. */
  colours: string[];
  falls?: boolean;
};

/** Fills its parent with a run of colours. */
export function Gradient({ colours, falls }: Props) {
  // Unique to each instance, so that the rectangle's `url(#…)` finds its own gradient when several
  // are drawn.
  const id = useId();
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="none" aria-hidden>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id={id} x1="0" y1="0" x2={falls ? 0 : 1} y2={falls ? 1 : 0}>
            {colours.map((colour, index) => (
              <Stop key={index} offset={index / (colours.length - 1)} stopColor={colour} />
            ))}
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
