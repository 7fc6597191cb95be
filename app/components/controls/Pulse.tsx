/*
 * Covers its parent with a border and a tint in the accent colour, which start to fade as soon as
 * it is mounted. It runs once per mount, so another pulse needs a new key.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, type ViewStyle } from 'react-native';
import { isNativeMotion } from '../look/glide';
import { fade, palette } from '../look/palette';

const PULSE_MS = 900;

/** Lights its parent up once, and fades. */
export function Pulse({ borderRadius }: Pick<ViewStyle, 'borderRadius'>) {
  // Created once, so that a render in mid-fade doesn't start from full again.
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const fading = Animated.timing(opacity, {
      toValue: 0,
      duration: PULSE_MS,
      easing: Easing.in(Easing.quad),
      useNativeDriver: isNativeMotion,
    });
    fading.start();
    return () => fading.stop();
  }, [opacity]);
  const { accent } = palette();
  return (
    <Animated.View
      style={[styles.pulse, { opacity, borderRadius, borderColor: accent, backgroundColor: fade(accent, 0.3) }]}
    />
  );
}

const styles = StyleSheet.create({ pulse: { ...StyleSheet.absoluteFill, borderWidth: 2, pointerEvents: 'none' } });
