import type { ReactElement, ReactNode } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { palette } from '../look/palette';
import { radius, space } from '../look/style';
import { useInsets } from '../page/useInsets';
import { Refresh } from './Refresh';

type Props<Item> = {
  items: readonly Item[];
  keyOf: (item: Item, index: number) => string;
  renderItem: (item: Item, index: number) => ReactNode;
  header?: ReactElement;
  footer?: ReactElement;
  /** Stands in place of the rows when there are none. */
  empty?: ReactElement;
  /** The user pulls the list down to have it read again. */
  onRefresh?: () => void;
};

/** A place in a card that shows so many rows. */
export function CardPlace({ index, count, children }: { index: number; count: number; children: ReactNode }) {
  const { card, line } = palette();
  return (
    <View
      style={[
        { backgroundColor: card, borderColor: line },
        index === 0 ? styles.first : styles.next,
        index === count - 1 && styles.last,
      ]}
    >
      {children}
    </View>
  );
}

/** A long list in one card. It scrolls by itself, and draws only the rows near the screen. */
export function RowList<Item>({ items, keyOf, renderItem, header, footer, empty, onRefresh }: Props<Item>) {
  const { bottom } = useInsets();
  return (
    <FlatList
      data={items}
      keyExtractor={keyOf}
      renderItem={({ item, index }) => (
        <CardPlace index={index} count={items.length}>
          {renderItem(item, index)}
        </CardPlace>
      )}
      ListHeaderComponent={header}
      ListHeaderComponentStyle={styles.header}
      ListFooterComponent={footer}
      ListFooterComponentStyle={styles.footer}
      ListEmptyComponent={empty}
      refreshControl={onRefresh && <Refresh refreshing={false} onRefresh={onRefresh} />}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[styles.list, { paddingBottom: space.xl + bottom }]}
    />
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, padding: space.l },
  header: { gap: space.l, paddingBottom: space.l },
  footer: { gap: space.l, paddingTop: space.l },
  first: { borderTopLeftRadius: radius.card, borderTopRightRadius: radius.card, overflow: 'hidden' },
  next: { borderTopWidth: StyleSheet.hairlineWidth, overflow: 'hidden' },
  last: { borderBottomLeftRadius: radius.card, borderBottomRightRadius: radius.card },
});
