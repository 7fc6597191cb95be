import { useEffect, useState, useSyncExternalStore } from 'react';
import { AccessibilityInfo, Animated, KeyboardAvoidingView, Platform, Pressable, StyleSheet } from 'react-native';
import { toast } from '../../core/screen/ToastUtil';
import { isNativeMotion } from '../look/glide';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { columnWidth, radius, space } from '../look/style';

const FADE = 180;
const ABOVE_TABS = 100;

/** The message at the lower edge, or above the keyboard. It leaves by itself, or when it is touched. */
export function Toast() {
  const message = useSyncExternalStore(toast.watch, () => toast.value);
  const [shown] = useState(() => new Animated.Value(0));
  const { popup, line } = palette();

  useEffect(() => {
    if (!message) return;
    // Elsewhere the role has the message read out.
    if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(message.text);
    const fade = (toValue: number) =>
      Animated.timing(shown, { toValue, duration: FADE, useNativeDriver: isNativeMotion });
    const run = Animated.sequence([fade(1), Animated.delay(message.ms), fade(0)]);
    run.start(({ finished }) => finished && toast.set(undefined));
    return () => run.stop();
  }, [message, shown]);

  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [space.m, 0] });
  return (
    // It is there before the message: it has to hear the keyboard come.
    <KeyboardAvoidingView
      behavior="padding"
      keyboardVerticalOffset={space.l - ABOVE_TABS}
      style={styles.layer}
      pointerEvents="box-none"
    >
      {message && (
        <Animated.View style={[styles.place, { opacity: shown, transform: [{ translateY }] }]} pointerEvents="box-none">
          <Pressable
            role="alert"
            aria-live="polite"
            style={[styles.toast, { backgroundColor: popup, borderColor: line }]}
            onPress={() => toast.set(undefined)}
          >
            <Label style={styles.text}>{message.text}</Label>
          </Pressable>
        </Animated.View>
      )}
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end' },
  place: { marginBottom: ABOVE_TABS, marginHorizontal: space.l, alignItems: 'center' },
  toast: {
    maxWidth: columnWidth - 2 * space.l,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.card,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: '0 4px 16px #00000059',
  },
  text: { textAlign: 'center' },
});
