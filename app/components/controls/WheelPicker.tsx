import { useEffect, useRef, useState } from 'react';
import { Platform, Pressable, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import { Label } from '../look/Label';
import { palette } from '../look/palette';
import { radius, type } from '../look/style';
import { adjustable } from './adjustable';
import { useSettled } from './useSettled';

type Props = {
  label: string;
  items: string[];
  index: number;
  onChange: (index: number) => void;
};

const ITEM = 44;
const AROUND = 2;

/** Turns through a short list; what stands in the middle is chosen. */
export function WheelPicker({ label, items, index, onChange }: Props) {
  const wheel = useRef<ScrollView>(null);
  const resting = useRef(-1);
  // Whenever it changes, a phone jumps there.
  const [start] = useState({ x: 0, y: index * ITEM });

  const turn = (to: number) => {
    if (to >= 0 && to < items.length) onChange(to);
  };
  const settle = useSettled(100, (place: number) => {
    if (place === resting.current) return;
    resting.current = place;
    turn(place);
  });

  useEffect(() => {
    if (resting.current === index) return;
    // A busy browser pauses in a glide, which would pass for the user's choice. So would the place that is being left.
    wheel.current?.scrollTo({ y: index * ITEM, animated: resting.current >= 0 && Platform.OS !== 'web' });
    if (resting.current >= 0) settle(index);
    resting.current = index;
  }, [index, settle]);

  return (
    <View
      {...adjustable({
        label,
        value: index,
        min: 0,
        max: items.length - 1,
        text: items[index] ?? '',
        onStep: steps => turn(Math.min(Math.max(index + steps, 0), items.length - 1)),
      })}
      style={styles.wheel}
    >
      <View style={[styles.middle, { backgroundColor: palette().field }]} pointerEvents="none" />
      <ScrollView
        ref={wheel}
        // The wheel around it takes the keys.
        tabIndex={-1}
        nestedScrollEnabled
        showsVerticalScrollIndicator={false}
        snapToInterval={ITEM}
        decelerationRate="fast"
        scrollEventThrottle={16}
        contentOffset={start}
        contentContainerStyle={styles.items}
        style={Platform.OS === 'web' && (snapping as ViewStyle)}
        onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
          // A browser hides a screen that another covers, and then tells that the wheel is at its top.
          if (layoutMeasurement.height > 0) settle(Math.round(contentOffset.y / ITEM));
        }}
      >
        {items.map((item, at) => (
          <Pressable
            key={at}
            tabIndex={-1}
            onPress={() => turn(at)}
            style={[styles.item, Platform.OS === 'web' && (snapped as ViewStyle)]}
          >
            <Label colour={at === index ? 'text' : 'muted'} style={at === index && type.title}>
              {item}
            </Label>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

// The browser's own snapping; phones have `snapToInterval`.
const snapping = { scrollSnapType: 'y mandatory' };
const snapped = { scrollSnapAlign: 'center' };

const styles = StyleSheet.create({
  wheel: { flex: 1, minWidth: 48, height: ITEM * (2 * AROUND + 1) },
  middle: { position: 'absolute', top: ITEM * AROUND, left: 0, right: 0, height: ITEM, borderRadius: radius.small },
  items: { paddingVertical: ITEM * AROUND },
  item: { height: ITEM, alignItems: 'center', justifyContent: 'center' },
});
