/*
 * Shows either the camera with a frame and a sweeping line, or an explanation with a button while
 * leave is missing. One state decides between them; it is set when the view appears, at each
 * return to the foreground and by the button. Codes reach onScan only after empty and repeated
 * ones are dropped.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { I18n } from '../core/I18n';
import { Camera, requestCamera } from '../platform/camera';
import { onForeground } from '../platform/life';
import { openAppSettings } from '../platform/links';
import { Empty } from './Empty';
import { isNativeMotion } from './glide';
import { palette } from './palette';
import { radius } from './style';

/**
 * Both the side of the frame and the way of the line, which thus runs out of sight at the lower
 * edge.
 */
const FRAME = 220;

/** The camera, looking for QR codes. It asks for leave itself; a code is told once until another one is seen. */
export function ScanView({ onScan }: { onScan: (text: string) => void }) {
  const [isAllowed, setAllowed] = useState(false);
  // A ref, since a new code needs no new drawing. Only the latest is remembered: A, A, B, A is
  // told as A, B, A.
  const last = useRef('');

  useEffect(() => {
    const ask = async () => setAllowed(await requestCamera());
    ask();
    // The user may come back from the phone's settings.
    const subscription = onForeground(inFront => inFront && ask());
    return () => subscription.remove();
  }, []);

  // Where the request is refused, the phone's settings are the way left. Coming back from them
  // runs `ask` again, so a grant made there is noticed.
  const askAgain = async () => {
    if (await requestCamera()) setAllowed(true);
    else await openAppSettings();
  };

  if (!isAllowed) {
    return (
      <Empty
        picture="ZHUTI_ICON_SCAN"
        text={`${I18n.t('permission_tips1')}\n${I18n.t('permission_tips2')}`}
        action={I18n.t('authority_tips2')}
        onAction={askAgain}
      />
    );
  }
  return (
    <View style={styles.view}>
      <Camera
        onQrCode={text => {
          if (!text || text === last.current) return;
          last.current = text;
          onScan(text);
        }}
      />
      <View style={styles.centre} pointerEvents="none">
        <View style={[styles.frame, { borderColor: palette().accent }]}>
          <ScanLine />
        </View>
      </View>
    </View>
  );
}

function ScanLine() {
  // Made once by the initialiser, so that drawing again doesn't put the line back to the top.
  const [place] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const sweep = Animated.timing(place, {
      toValue: FRAME,
      duration: 1500,
      easing: Easing.inOut(Easing.quad),
      useNativeDriver: isNativeMotion,
    });
    const loop = Animated.loop(sweep);
    loop.start();
    return () => loop.stop();
  }, [place]);
  return (
    <Animated.View style={[styles.line, { backgroundColor: palette().accent, transform: [{ translateY: place }] }]} />
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, overflow: 'hidden' },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  frame: { width: FRAME, height: FRAME, borderWidth: 2, borderRadius: radius.card, overflow: 'hidden' },
  line: { height: 2 },
});
