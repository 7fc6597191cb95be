import { useEffect, useMemo, useRef, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { appEvents } from '../../core/events';
import { Touch } from '../controls/Touch';
import { Gradient } from '../look/Gradient';
import { Label } from '../look/Label';
import { hasFiles } from '../look/Picture';
import { fade, mix, palette } from '../look/palette';
import { radius, space, touchSize } from '../look/style';

type Props = {
  tabs: readonly string[];
  activeTab: number;
  goToPage: (page: number) => void;
  /** In place of going to the first page as if its tab had been pressed. */
  onNewTabs?: () => void;
  /** The `position` of the pages. */
  scrollValue: Animated.Value;
};

type Span = { left: number; width: number };

const UNDERLINE = 15;
/** Where a tab runs out of the bar. */
const FADE = 24;
/** How far down the page the bar stands: its ground has that share of the lower colour. */
const PLACE = 0.09;

/** Where the underline begins for each tab: it stands in the middle below it. */
export const underlinePlaces = (spans: readonly Span[]) =>
  spans.map(({ left, width }) => left + (width - UNDERLINE) / 2);

/** How far the row has to be scrolled for the tab that the pages are moving to to come into the middle. */
export function rowScroll(position: number, spans: readonly Span[], barWidth: number): number {
  const page = Math.floor(position);
  const part = position - page;
  const tab = spans[page];
  const shown = (1 - part) * tab.width + part * (spans[page + 1]?.width ?? 0);
  return Math.max(0, tab.left + part * tab.width - (barWidth - shown) / 2);
}

/** The rooms of a page by name, in a row that moves along with the pages. */
export function CustomTabBar({ tabs, activeTab, goToPage, onNewTabs, scrollValue }: Props) {
  const { text, base, page } = palette();
  const ground = mix(page, base, PLACE);
  const row = useRef<ScrollView>(null);
  const [barWidth, setBarWidth] = useState(0);
  const [measured, setMeasured] = useState<Readonly<Record<number, Span>>>({});
  const count = tabs.length;
  const spans = useMemo(
    () => Array.from({ length: count }, (_, page) => measured[page] ?? []).flat(),
    [count, measured],
  );
  const isReady = barWidth > 0 && spans.length === count;

  useEffect(() => {
    if (!isReady) return;
    const follow = (position: number) => {
      if (position < 0 || position > spans.length - 1) return;
      row.current?.scrollTo({ x: rowScroll(position, spans, barWidth), animated: false });
    };
    const listener = scrollValue.addListener(({ value }) => follow(value));
    return () => scrollValue.removeListener(listener);
  }, [isReady, spans, barWidth, scrollValue]);

  // Other tabs than before begin with the first.
  const labels = tabs.join('\n');
  const shownLabels = useRef(labels);
  useEffect(() => {
    if (shownLabels.current === labels) return;
    shownLabels.current = labels;
    if (!labels) return;
    if (onNewTabs) onNewTabs();
    else goToPage(0);
  }, [labels, goToPage, onNewTabs]);

  const places = underlinePlaces(spans);
  const place =
    places.length > 1
      ? scrollValue.interpolate({ inputRange: [...places.keys()], outputRange: places, extrapolate: 'clamp' })
      : places[0];
  return (
    <View style={styles.bar}>
      <ScrollView
        ref={row}
        horizontal
        role="tablist"
        showsHorizontalScrollIndicator={false}
        onLayout={event => setBarWidth(event.nativeEvent.layout.width)}
        contentContainerStyle={styles.row}
      >
        {tabs.map((label, page) => (
          <View
            key={`${page} ${label}`}
            onLayout={({ nativeEvent: { layout } }) =>
              setMeasured(before => ({ ...before, [page]: { left: layout.x, width: layout.width } }))
            }
          >
            <Touch
              label={label}
              role="tab"
              selected={page === activeTab}
              onPress={() => goToPage(page)}
              onLongPress={() => appEvents.emit('edit_place', page)}
              style={styles.tab}
            >
              <Label kind="strong" colour={page === activeTab ? 'text' : 'muted'} numberOfLines={1}>
                {label}
              </Label>
            </Touch>
          </View>
        ))}
        {isReady && (
          <Animated.View
            pointerEvents="none"
            style={[styles.underline, { backgroundColor: text, transform: [{ translateX: place }] }]}
          />
        )}
      </ScrollView>
      {/* On a theme's picture it would be a stripe. */}
      {!hasFiles() && (
        <View style={styles.fade} pointerEvents="none">
          <Gradient colours={[fade(ground, 0), ground]} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 1, flexShrink: 1 },
  fade: { position: 'absolute', top: 0, bottom: 0, right: 0, width: FADE },
  row: { flexGrow: 1, justifyContent: 'space-around', paddingRight: FADE - space.l },
  tab: { minHeight: touchSize, justifyContent: 'center', paddingHorizontal: space.l },
  underline: { position: 'absolute', left: 0, bottom: 4, width: UNDERLINE, height: 3, borderRadius: radius.small },
});
