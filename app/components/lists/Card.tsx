import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';

type Props = { title?: string; note?: string; style?: StyleProp<ViewStyle>; children?: ReactNode };

/** Rows that belong together, with a line between them. */
export function Card({ title, note, style, children }: Props) {
  const { card, line } = palette();
  return (
    <View style={[styles.section, style]}>
      {!!title && (
        <Label kind="note" colour="muted" role="heading" style={styles.title}>
          {title}
        </Label>
      )}
      <View style={[styles.card, { backgroundColor: card }]}>
        {Children.toArray(children).map((row, index) => (
          <View key={isValidElement(row) ? row.key : index} style={index > 0 && [styles.line, { borderColor: line }]}>
            {row}
          </View>
        ))}
      </View>
      {!!note && (
        <Label kind="note" colour="muted" style={styles.title}>
          {note}
        </Label>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.s },
  title: { paddingHorizontal: space.l },
  card: { borderRadius: radius.card, overflow: 'hidden' },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
});
