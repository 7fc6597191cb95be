/*
 * Fades in the message that the toast cell holds, keeps it for its own time, fades it out and then
 * empties the cell. One animated value between 0 and 1 drives both the opacity and a short slide.
 * The number of open dialogs only decides at which edge the message stands, so a dialog that opens
 * meanwhile doesn't start the fade again.
 */
import { useEffect, useState } from 'react';
import { AccessibilityInfo, Animated, KeyboardAvoidingView, Platform, StyleSheet } from 'react-native';
import { toast } from '../../core/screen/ToastUtil';
import { isNativeMotion } from '../look/glide';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { columnWidth, radius, space } from '../look/style';
import { useCell } from '../page/useCell';
import { useInsets } from '../page/useInsets';
import { openDialogs } from './toastPlace';

const FADE = 180;
const ABOVE_TABS = 100;

/** The message at the lower edge or above the keyboard, and at the top while a dialog is open. It takes no touch. */
export function Toast() {
  const message = useCell(toast);
  const isAtTop = useCell(openDialogs) > 0;
  const { top } = useInsets();
  // Kept in state so that one value lasts over all renders: a message that replaces another fades
  // in from wherever that one had got to.
  const [shown] = useState(() => new Animated.Value(0));
  const { popup, text } = palette();

  useEffect(() => {
    if (!message) return;
    // Elsewhere the role has the message read out.
    if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(message.text);
    const fade = (toValue: number) =>
      Animated.timing(shown, { toValue, duration: FADE, useNativeDriver: isNativeMotion });
    // A message with 2000 ms takes 180 + 2000 + 180 = 2360 ms in all.
    const run = Animated.sequence([fade(1), Animated.delay(message.ms), fade(0)]);
    // A run that was stopped reports `finished` as false. Without this check the cleanup for a
    // replaced message would empty the cell and so remove its successor.
    run.start(({ finished }) => finished && toast.set(undefined));
    return () => run.stop();
  }, [message, shown]);

  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [space.m, 0] });
  return (
    // It is there before the message: it has to hear the keyboard come.
    <KeyboardAvoidingView
      behavior="padding"
      keyboardVerticalOffset={space.l - ABOVE_TABS}
      style={[styles.layer, isAtTop ? { paddingTop: top + space.xs } : styles.low]}
      pointerEvents="none"
    >
      {message && (
        <Animated.View
          accessible
          role="alert"
          aria-live="polite"
          style={[styles.toast, { backgroundColor: text, opacity: shown, transform: [{ translateY }] }]}
        >
          <Label style={[styles.text, { color: popup }]}>{message.text}</Label>
        </Animated.View>
      )}
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center' },
  low: { justifyContent: 'flex-end' },
  toast: {
    maxWidth: columnWidth - 2 * space.l,
    marginBottom: ABOVE_TABS,
    marginHorizontal: space.l,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.card,
    boxShadow: '0 4px 16px #00000059',
  },
  text: { textAlign: 'center' },
});
