/*
 * Lays a card with a spinner and a text over its children for as long as the tip cell holds a text
 * key. The other cells of Loading are read only within Wait, which is mounted when the tip comes
 * and unmounted when it goes, so each wait starts its clock afresh. A counted progress goes before
 * the share of time in the bar, and a note goes before the count in the text.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { countText } from '../../core/numberTexts';
import { Loading } from '../../core/screen/Loading';
import type { TextKey } from '../../i18n/en';
import { Bar } from '../controls/Progress';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { columnWidth, radius, space } from '../look/style';
import { Coverable } from '../page/Coverable';
import { useCell } from '../page/useCell';

/** Covers what it is given while the user has to wait. */
export function LoadingOverlay({ children }: { children?: ReactNode }) {
  const tip = useCell(Loading.tip);
  return (
    <>
      <Coverable isCovered={tip !== undefined}>{children}</Coverable>
      {tip && <Wait tip={tip} />}
    </>
  );
}

/** A longer wait shows how far it is. */
const SHORT_WAIT_MS = 3000;
const TICK_MS = 250;

/** How much of the time that the wait was given has passed, from 0 to 1; nothing while it is short, or has no limit. */
function useTimeShare() {
  const limit = useCell(Loading.limit);
  // Date.now is handed over as the initialiser, so it is called on mounting and the start stays
  // fixed while `now` moves on.
  const [opened] = useState(Date.now);
  const [now, setNow] = useState(opened);
  useEffect(() => {
    // Without a limit there is no share to work out, so no timer redraws the card.
    if (!limit) return;
    const timer = setInterval(() => setNow(Date.now()), TICK_MS);
    return () => clearInterval(timer);
  }, [limit]);
  // The limit is a point in time, not a length. Opened at 10000 with a limit of 20000, this gives
  // nothing until 13000, then 0.3, and 0.5 at 15000.
  return limit && now - opened >= SHORT_WAIT_MS ? (now - opened) / (limit - opened) : undefined;
}

function Wait({ tip }: { tip: TextKey }) {
  const { scrim, popup, line, accent } = palette();
  const progress = useCell(Loading.progress);
  const note = useCell(Loading.note);
  const timeShare = useTimeShare();
  const share = progress ? progress.done / progress.count : timeShare;
  // An empty note still counts as given: it hides the count, and the second line is left out.
  const detail = note ?? (progress && countText(progress.done, progress.count));
  return (
    <View style={[styles.layer, { backgroundColor: scrim }]}>
      <View
        accessible
        role="progressbar"
        aria-label={I18n.t(tip)}
        aria-valuetext={detail}
        aria-busy
        style={[styles.card, { backgroundColor: popup, borderColor: line }]}
      >
        <View style={styles.row}>
          <ActivityIndicator color={accent} aria-hidden />
          <View style={styles.texts}>
            <Label>{I18n.t(tip)}</Label>
            {!!detail && (
              <Label kind="note" colour="muted">
                {detail}
              </Label>
            )}
          </View>
        </View>
        {share !== undefined && <Bar value={share} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', padding: space.l },
  card: {
    width: '100%',
    maxWidth: columnWidth - 2 * space.l,
    gap: space.l,
    padding: space.xl,
    borderRadius: radius.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  texts: { flex: 1, gap: 2 },
});
