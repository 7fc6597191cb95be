import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type Animated, ScrollView, StyleSheet, View } from 'react-native';
import { useSettled } from '../controls/useSettled';
import { Coverable } from '../page/Coverable';

type Props = {
  count: number;
  index: number;
  onIndex: (index: number) => void;
  renderPage: (index: number) => ReactNode;
  /** Follows the finger: 1.5 is halfway from the second page to the third. */
  position?: Animated.Value;
  /** Pages don't follow the finger; only `index` changes them. */
  locked?: boolean;
};

/** Pages side by side, changed by swiping. A page is drawn once it or its neighbour has been shown. */
export function Pager({ count, index, onIndex, renderPage, position, locked }: Props) {
  /** `start` is where the pages stand when the width is new: a phone jumps there whenever it changes. */
  const [{ width, start }, setFrame] = useState({ width: 0, start: 0 });
  const scroller = useRef<ScrollView>(null);
  const resting = useRef(index);
  /** The page that the view is gliding to by itself. */
  const aim = useRef<number>(undefined);
  const settle = useSettled(100, (page: number) => {
    // Locked pages aren't swiped: a browser scrolls them back when it hides them.
    if (locked || page === resting.current || aim.current !== undefined) return;
    resting.current = page;
    onIndex(page);
  });
  const [drawn] = useState(() => new Set<number>());
  for (const near of [index - 1, index, index + 1]) drawn.add(near);

  useEffect(() => {
    if (!width) return;
    const isTurned = resting.current !== index;
    resting.current = index;
    if (isTurned) aim.current = index;
    else position?.setValue(index);
    scroller.current?.scrollTo({ x: index * width, animated: isTurned });
  }, [index, width, position]);

  return (
    <ScrollView
      ref={scroller}
      horizontal
      pagingEnabled
      scrollEnabled={!locked}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      contentOffset={{ x: start, y: 0 }}
      onLayout={({ nativeEvent: { layout } }) => {
        // Hidden, it has no width and can't turn its pages: it does so when it comes back.
        if (!layout.width) return;
        const left = index * layout.width;
        if (layout.width !== width) setFrame({ width: layout.width, start: left });
        aim.current = undefined;
        // Where the pages stand there already, nothing tells of it.
        position?.setValue(index);
        scroller.current?.scrollTo({ x: left, animated: false });
      }}
      onTouchStart={() => {
        aim.current = undefined;
      }}
      onScroll={event => {
        if (!width) return;
        const place = event.nativeEvent.contentOffset.x / width;
        if (aim.current !== undefined && Math.abs(place - aim.current) < 0.01) aim.current = undefined;
        position?.setValue(place);
        settle(Math.round(place));
      }}
      style={styles.pager}
    >
      {Array.from({ length: count }, (_, page) => (
        <View key={page} style={[styles.page, { width }]}>
          <Coverable isCovered={page !== index}>{width > 0 && drawn.has(page) && renderPage(page)}</Coverable>
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  pager: { flex: 1 },
  // Lists on the page scroll by themselves.
  page: { height: '100%' },
});
