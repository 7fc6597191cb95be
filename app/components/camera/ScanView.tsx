/*
 * Puts the camera behind the permission gate and lays a square frame over its middle, in which a
 * line sweeps downwards again and again. Codes go straight from the camera to the caller. The
 * frame is only drawn: the camera isn't told where it is.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { Camera } from '../../platform/camera';
import { isNativeMotion } from '../look/glide';
import { palette } from '../look/palette';
import { radius } from '../look/style';
import { CameraAccess } from './CameraAccess';

const FRAME = 220;

/** The camera, looking for QR codes. It asks for leave itself; a code is told again and again while it is in sight. */
export function ScanView({ onScan }: { onScan: (text: string) => void }) {
  return (
    <CameraAccess picture="ZHUTI_ICON_SCAN" reason={I18n.t('permission_tips2')}>
      <View style={styles.view}>
        <Camera onQrCode={onScan} />
        <View style={styles.centre} pointerEvents="none">
          <View style={[styles.frame, { borderColor: palette().accent }]}>
            <ScanLine />
          </View>
        </View>
      </View>
    </CameraAccess>
  );
}

function ScanLine() {
  const [place] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // The inside of the frame is 216 high, 220 less two borders of 2, so at its end the line has
    // left the frame and is clipped before it jumps back to the top.
    const sweep = Animated.timing(place, {
      toValue: FRAME,
      duration: 1500,
      easing: Easing.inOut(Easing.quad),
      useNativeDriver: isNativeMotion,
    });
    const loop = Animated.loop(sweep);
    loop.start();
    // Without this the endless loop would outlive the line.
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
