/*
 * Draws a card with two explanations over the whole app while permissions are being asked for. An
 * app event switches it on and off, so whoever asks needs no reference to this component.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { columnWidth, radius, space } from '../look/style';

/**
 * Pairs of title and text. Titles must differ, as they serve as React keys, and the first one also
 * names the dialog for screen readers.
 */
const notices = [
  ['permission_tips3', 'permission_tips4'],
  ['permission_tips5', 'permission_tips6'],
] as const;

/** Says what the app needs its permissions for, while the phone asks for them. */
export function PermissionNotice() {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    // Only the number 1 shows the card; any other value hides it.
    const subscription = appEvents.addListener('requst_permission', asking => setShown(asking === 1));
    return () => subscription.remove();
  }, []);
  if (!isShown) return null;

  const { scrim, popup } = palette();
  return (
    <View style={[styles.layer, { backgroundColor: scrim }]}>
      <ScrollView
        role="dialog"
        aria-label={I18n.t(notices[0][0])}
        style={[styles.card, { backgroundColor: popup }]}
        contentContainerStyle={styles.texts}
      >
        {notices.map(([title, text]) => (
          <View key={title} style={styles.notice}>
            <Label kind="strong">{I18n.t(title)}</Label>
            <Label colour="muted">{I18n.t(text).trim()}</Label>
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * A ScrollView grows by default: `flexGrow: 0` keeps the card as tall as its texts, and it scrolls
 * when they don't fit.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', padding: space.l },
  card: {
    flexGrow: 0,
    width: '100%',
    maxWidth: columnWidth - 2 * space.l,
    marginTop: space.xxl,
    borderRadius: radius.card,
  },
  texts: { gap: space.xl, padding: space.xl },
  notice: { gap: space.s },
});
