import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  Platform,
  ScrollView,
  StyleSheet,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { I18n } from '../../core/I18n';
import { glide } from '../look/glide';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { radius, space, touchSize } from '../look/style';
import { keyboard } from '../page/keyboard';
import { useInsets } from '../page/useInsets';
import { useScrollLock } from './useScrollLock';

type Props<Item> = {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  /** What a screen reader calls the item. */
  nameOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
  /** Gets the list in its new order after every drop. */
  onSort?: (items: Item[]) => void;
  /** In place of sorting: the tiles keep their places, and one is dropped on another. */
  onDrop?: (item: Item, target: Item) => void;
  /** A tile that is let go where it was touched has been pressed. */
  onPress?: (item: Item) => void;
  /** Makes the tiles check boxes. */
  isTicked?: (item: Item) => boolean;
  itemHeight?: number;
  /** More than one makes a grid, whose tiles are dragged as a whole. */
  columns?: number;
};

const GAP = space.s;
/** A drag this near to an edge scrolls the list. */
const EDGE = 56;
const HOLD_MS = 180;
/** A finger that moves less far only presses. */
const SLOP = 8;
/** So many rows beyond the edges are ready for a finger that scrolls. */
const REACH = 8;

function moveItem<Item>(items: readonly Item[], from: number, to: number): Item[] {
  const rest = items.filter((_, index) => index !== from);
  return [...rest.slice(0, to), items[from], ...rest.slice(to)];
}

const earlier = ['earlier', 'ArrowUp', 'ArrowLeft'];
const later = ['later', 'ArrowDown', 'ArrowRight'];
const presses = ['activate', 'Enter', ' '];

/**
 * A list that is put in order by dragging, or a grid whose tiles are dropped on each other. It scrolls by itself: stand
 * it on a page that doesn't.
 */
export function SortableList<Item>(props: Props<Item>) {
  const { items, keyOf, nameOf, renderItem, onSort, onDrop, onPress, isTicked, itemHeight = 56, columns = 1 } = props;
  const { bottom } = useInsets();
  const [size, setSize] = useState({ width: 0, height: 0 });
  /** How far the list is scrolled, in steps: what lies far from there isn't drawn. */
  const [near, setNear] = useState(0);
  const [drag, setDrag] = useState<{ from: number; to: number; isByKeys?: boolean }>();
  const scroller = useRef<ScrollView>(null);
  /** Where the items are drawn now, by key. */
  const places = useRef<Places>(new Map()).current;
  const touch = useRef({ x: 0, y: 0, dx: 0, dy: 0, top: 0, scroll: 0, scrollAtStart: 0, hasMoved: false }).current;
  const holding = useRef<ReturnType<typeof setTimeout>>(undefined);

  const isGrid = columns > 1;
  const cellWidth = (size.width - 2 * space.l - GAP * (columns - 1)) / columns;
  const rowHeight = itemHeight + GAP;
  const contentHeight = Math.ceil(items.length / columns) * rowHeight + 2 * space.l + bottom;
  const slot = (index: number) => ({
    x: (index % columns) * (cellWidth + GAP),
    y: Math.floor(index / columns) * rowHeight,
  });
  const reach = REACH * rowHeight;
  const isNear = (y: number) => y > near - reach && y < near + size.height + 2 * reach;

  const move = (from: number, to: number) => {
    if (to === from || !items[from] || !items[to]) return;
    if (onDrop) onDrop(items[from], items[to]);
    else onSort?.(moveItem(items, from, to));
  };

  /** For keys and screen readers: the list follows the item that they move, or the one that they aim at. */
  const step = (from: number, by: number) => {
    const to = (drag?.to ?? from) + by;
    if (!items[to]) return;
    if (onDrop) setDrag({ from, to, isByKeys: true });
    else move(from, to);
    const { y } = slot(to);
    const next = Math.max(Math.min(Math.max(touch.scroll, y + rowHeight + space.l - size.height), y), 0);
    if (next !== touch.scroll) scroller.current?.scrollTo({ y: next, animated: false });
  };

  /** Puts the dragged item under the finger and makes room where it would fall. */
  const follow = (from: number) => {
    const start = slot(from);
    const x = start.x + touch.dx;
    const y = start.y + touch.dy + touch.scroll - touch.scrollAtStart;
    places.get(keyOf(items[from]))?.setValue({ x, y });
    const column = Math.min(Math.max(Math.round(x / (cellWidth + GAP)), 0), columns - 1);
    const row = Math.max(Math.round(y / rowHeight), 0);
    const under = row * columns + column;
    // Behind the last tile there is nothing to drop on.
    const to = onDrop && !items[under] ? from : Math.min(under, items.length - 1);
    if (drag?.to !== to) setDrag({ from, to });
  };

  // The finger rests near an edge: the list scrolls under it.
  useEffect(() => {
    if (!drag || drag.isByKeys) return;
    const timer = setInterval(() => {
      const y = touch.y + touch.dy - touch.top;
      const speed = !touch.hasMoved ? 0 : y < EDGE ? -8 : y > size.height - EDGE ? 8 : 0;
      const next = Math.min(Math.max(touch.scroll + speed, 0), Math.max(contentHeight - size.height, 0));
      if (speed && next !== touch.scroll) scroller.current?.scrollTo({ y: next, animated: false });
    }, 16);
    return () => clearInterval(timer);
  }, [drag, touch, size.height, contentHeight]);

  useScrollLock(scroller, drag !== undefined);

  const responder = (index: number): ViewProps => {
    const lift = () => {
      touch.scrollAtStart = touch.scroll;
      setDrag({ from: index, to: index });
    };
    const letGo = () => {
      clearTimeout(holding.current);
      setDrag(undefined);
    };
    const drop = (event: GestureResponderEvent) => {
      letGo();
      if (!onPress || touch.hasMoved) return drag && move(drag.from, drag.to);
      // A browser would go on to click at whatever the press brings under the finger.
      event.preventDefault();
      onPress(items[index]);
    };
    return {
      onStartShouldSetResponder: () => true,
      onResponderTerminationRequest: () => !drag,
      onResponderGrant: ({ nativeEvent }: GestureResponderEvent) => {
        const { pageX, pageY, locationY } = nativeEvent;
        const top = pageY - locationY - slot(index).y - space.l + touch.scroll;
        Object.assign(touch, { x: pageX, y: pageY, dx: 0, dy: 0, top, hasMoved: false });
        // A finger on a tile may mean to scroll; a mouse doesn't.
        const waits = isGrid && (nativeEvent as unknown as Event).type !== 'mousedown';
        if (waits) holding.current = setTimeout(lift, HOLD_MS);
        else lift();
        // True keeps the list from scrolling under the finger.
        return !waits;
      },
      onResponderMove: ({ nativeEvent }: GestureResponderEvent) => {
        touch.dx = isGrid ? nativeEvent.pageX - touch.x : 0;
        touch.dy = nativeEvent.pageY - touch.y;
        touch.hasMoved ||= Math.hypot(touch.dx, touch.dy) > SLOP;
        if (drag) follow(drag.from);
        else if (touch.hasMoved) clearTimeout(holding.current);
      },
      onResponderRelease: drop,
      onResponderTerminate: onPress ? letGo : drop,
    };
  };

  const handle = (item: Item, index: number): ViewProps => {
    const act = (name: string) => {
      if (earlier.includes(name)) step(index, -1);
      else if (later.includes(name)) step(index, 1);
      else if (drag?.isByKeys && (name === 'Escape' || presses.includes(name))) {
        setDrag(undefined);
        if (name !== 'Escape') move(drag.from, drag.to);
      } else if (onPress && presses.includes(name)) onPress(item);
      else return false;
      return true;
    };
    return {
      accessible: true,
      role: isTicked ? 'checkbox' : 'button',
      'aria-checked': isTicked?.(item),
      'aria-label': onPress ? nameOf(item) : `${I18n.t('sort')}, ${nameOf(item)}`,
      tabIndex: 0,
      accessibilityActions: [
        ...(onPress ? [{ name: 'activate' }] : []),
        { name: 'earlier', label: I18n.t('move_up') },
        { name: 'later', label: I18n.t('move_down') },
      ],
      onAccessibilityAction: event => act(event.nativeEvent.actionName),
      onBlur: () => drag?.isByKeys && setDrag(undefined),
      ...responder(index),
      ...keyboard(act),
    };
  };

  const order = drag && !onDrop ? moveItem([...items.keys()], drag.from, drag.to) : [...items.keys()];
  const slots = new Map(order.map((index, place) => [index, slot(place)]));

  return (
    <ScrollView
      ref={scroller}
      scrollEnabled={!drag}
      scrollEventThrottle={16}
      onScroll={event => {
        touch.scroll = event.nativeEvent.contentOffset.y;
        setNear(touch.scroll - (touch.scroll % reach));
        if (drag && !drag.isByKeys) follow(drag.from);
      }}
      onLayout={event => {
        const { width, height } = event.nativeEvent.layout;
        setSize({ width, height });
      }}
      contentContainerStyle={{ height: contentHeight }}
    >
      {size.width > 0 &&
        items.map((item, index) => {
          const isLifted = drag?.from === index;
          const { x, y } = slots.get(index) ?? slot(index);
          if (!isLifted && !isNear(y)) return null;
          return (
            <Cell
              key={keyOf(item)}
              id={keyOf(item)}
              places={places}
              x={x}
              y={y}
              isLifted={isLifted}
              isAimedAt={!!onDrop && drag?.to === index}
              style={[{ width: cellWidth, height: itemHeight }, isGrid ? webTile : styles.row]}
              {...(isGrid && handle(item, index))}
            >
              <View style={isGrid ? styles.tile : styles.content}>{renderItem(item)}</View>
              {!isGrid && (
                <View {...handle(item, index)} style={[styles.handle, webHandle]}>
                  <Picture name="PAIXU_ICON" />
                </View>
              )}
            </Cell>
          );
        })}
    </ScrollView>
  );
}

type Places = Map<string, Animated.ValueXY>;
type CellProps = ViewProps & {
  id: string;
  places: Places;
  x: number;
  y: number;
  isLifted: boolean;
  isAimedAt: boolean;
};

/** One item; it glides to its slot unless it is under the finger. */
function Cell({ id, places, x, y, isLifted, isAimedAt, style, ...view }: CellProps) {
  const [place] = useState(() => new Animated.ValueXY({ x, y }));
  useEffect(() => {
    places.set(id, place);
    return () => {
      places.delete(id);
    };
  }, [id, places, place]);
  useEffect(() => {
    if (!isLifted) glide(place, { x, y });
  }, [place, x, y, isLifted]);
  const { card, popup, accent } = palette();
  return (
    <Animated.View
      {...view}
      style={[
        styles.cell,
        { backgroundColor: isLifted ? popup : card, borderColor: isLifted ? accent : 'transparent' },
        isLifted && styles.lifted,
        isAimedAt && !isLifted && { boxShadow: `0 0 0 3px ${accent}` },
        style,
        { transform: place.getTranslateTransform() },
      ]}
    />
  );
}

const dragged = { touchAction: 'none', userSelect: 'none', cursor: 'grab' };
const webHandle = Platform.OS === 'web' && (dragged as ViewStyle);
const webTile = Platform.OS === 'web' && ({ userSelect: 'none', cursor: 'pointer' } as ViewStyle);

const styles = StyleSheet.create({
  cell: { position: 'absolute', top: space.l, left: space.l, borderRadius: radius.card, borderWidth: 1 },
  lifted: { zIndex: 1, boxShadow: '0 6px 16px #00000066' },
  row: { flexDirection: 'row', alignItems: 'center' },
  content: { flex: 1 },
  tile: { flex: 1, pointerEvents: 'none' },
  handle: { width: touchSize + space.s, height: '100%', alignItems: 'center', justifyContent: 'center' },
});
