import { ScrollView, StyleSheet, View } from 'react-native';
import { Touch } from '../controls/Touch';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';

type Props = { labels: string[]; index: number; onChange: (index: number) => void };

/** A few choices side by side, one of which is on show. */
export function Tabs({ labels, index, onChange }: Props) {
  const { card, accent } = palette();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.scroll}
      contentContainerStyle={styles.row}
    >
      <View role="tablist" style={[styles.tabs, { backgroundColor: card }]}>
        {labels.map((label, at) => (
          <Touch
            key={label}
            label={label}
            role="tab"
            selected={at === index}
            onPress={() => onChange(at)}
            style={[styles.tab, at === index && { backgroundColor: accent }]}
          >
            <Label kind="strong" colour={at === index ? 'onAccent' : 'muted'} numberOfLines={1}>
              {label}
            </Label>
          </Touch>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0 },
  row: { flexGrow: 1 },
  tabs: { flexGrow: 1, flexDirection: 'row', padding: space.xs, borderRadius: radius.round },
  tab: {
    flexGrow: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.round,
  },
});
