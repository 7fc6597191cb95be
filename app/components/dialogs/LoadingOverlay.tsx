import { type ReactNode, useSyncExternalStore } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { Loading } from '../../core/screen/Loading';
import type { TextKey } from '../../i18n/en';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { columnWidth, radius, space } from '../look/style';
import { Coverable } from '../page/Coverable';

/** Covers what it is given while the user has to wait. */
export function LoadingOverlay({ children }: { children?: ReactNode }) {
  const tip = useSyncExternalStore(Loading.tip.watch, () => Loading.tip.value);
  return (
    <>
      <Coverable isCovered={tip !== undefined}>{children}</Coverable>
      {tip && <Wait tip={tip} />}
    </>
  );
}

function Wait({ tip }: { tip: TextKey }) {
  const { scrim, popup, accent } = palette();
  const progress = useSyncExternalStore(Loading.progress.watch, () => Loading.progress.value);
  return (
    <View style={[styles.layer, { backgroundColor: scrim }]}>
      <View
        accessible
        role="progressbar"
        aria-label={I18n.t(tip)}
        aria-busy
        style={[styles.card, { backgroundColor: popup }]}
      >
        <ActivityIndicator color={accent} aria-hidden />
        <Label style={styles.tip}>{I18n.t(tip)}</Label>
        {progress && <Label colour="muted">{`${progress.done} / ${progress.count}`}</Label>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', padding: space.l },
  card: {
    width: '100%',
    maxWidth: columnWidth - 2 * space.l,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    padding: space.xl,
    borderRadius: radius.card,
  },
  tip: { flexShrink: 1 },
});
