import { Animated, Easing, Platform } from 'react-native';

/** The browser has no native driver for animations. */
export const isNativeMotion = Platform.OS !== 'web';

/** Moves an animated value calmly to its new place. */
export function glide(value: Animated.Value, toValue: number): void;
export function glide(value: Animated.ValueXY, toValue: { x: number; y: number }): void;
export function glide(value: Animated.Value | Animated.ValueXY, toValue: number | { x: number; y: number }) {
  Animated.timing(value, {
    toValue,
    duration: 160,
    easing: Easing.out(Easing.quad),
    useNativeDriver: isNativeMotion,
  }).start();
}
