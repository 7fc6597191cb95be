import { type ReactElement, type ReactNode, useRef } from 'react';
import { FlatList, type ScrollViewProps, StyleSheet, View } from 'react-native';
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
  /** Rows are added at the end, which stays in sight unless the user has scrolled back. */
  followsEnd?: boolean;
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

/** So near to its end a list counts as being there. */
const NEAR_END = 24;

function useFollowing<Item>() {
  const ref = useRef<FlatList<Item>>(null);
  const place = useRef({ offset: 0, follows: true }).current;
  const handlers: ScrollViewProps = {
    onScroll({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) {
      const isAtEnd = contentSize.height - layoutMeasurement.height - contentOffset.y <= NEAR_END;
      // A list that has grown is away from its end too, but hasn't moved back.
      if (isAtEnd || contentOffset.y < place.offset) place.follows = isAtEnd;
      place.offset = contentOffset.y;
    },
    onContentSizeChange(_width, height) {
      if (place.follows) ref.current?.scrollToOffset({ offset: height, animated: false });
    },
  };
  return { ref, ...handlers };
}

/** A long list in one card. It scrolls by itself, and draws only the rows near the screen. */
export function RowList<Item>({ items, keyOf, renderItem, header, footer, empty, onRefresh, followsEnd }: Props<Item>) {
  const { bottom } = useInsets();
  const following = useFollowing<Item>();
  return (
    <FlatList
      {...(followsEnd && following)}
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
