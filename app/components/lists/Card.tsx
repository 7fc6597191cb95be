/*
 * Stacks its children in one rounded box, with an optional heading above and a note below.
 * Children.toArray drops null, undefined and booleans, so a row left out by a condition leaves
 * neither a wrapper nor a line behind. Elements hand their key on to the wrapper, while plain text
 * goes by its index.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';

type Props = {
  title?: string;
  /** Beside the title. */
  picture?: PictureName;
  note?: string;
  /**
   * Laid on the whole section with heading and note, not on the box of rows.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * A fragment counts as one row, with no lines between what it holds.
   */
  children?: ReactNode;
};

/** Rows that belong together, with a line between them. */
export function Card({ title, picture, note, style, children }: Props) {
  const { card, line, muted } = palette();
  return (
    <View style={[styles.section, style]}>
      {!!title && (
        <View style={[styles.title, styles.head]}>
          {picture && <Picture name={picture} size={16} colour={muted} />}
          <Label kind="note" colour="muted" role="heading" aria-level={2}>
            {title}
          </Label>
        </View>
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
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  card: { borderRadius: radius.card, overflow: 'hidden' },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
});
