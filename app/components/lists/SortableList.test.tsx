/*
 * Works SortableList by finger, keys and screen reader actions, and checks the order or the pair
 * of items it reports. Timers are faked because a tile has to be held before it moves, and `drag`
 * runs them between touching and moving. The list is told its size by hand after rendering, since
 * nothing is laid out in a test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Label } from '../look/Label';
import { SortableList } from './SortableList';

const onSort = jest.fn();

const HEIGHT = 500;
const ROW = 52 + 8;

function draw(columns: number, items = ['Hall', 'Bath', 'Attic', 'Cellar', 'Porch']) {
  onSort.mockClear();
  const self = (name: string) => name;
  render(
    <SortableList
      items={items}
      keyOf={self}
      nameOf={self}
      renderItem={name => <Label>{name}</Label>}
      onSort={onSort}
      columns={columns}
      itemHeight={52}
    />,
  );
  fireEvent(scroller(), 'layout', { nativeEvent: { layout: { width: 332, height: HEIGHT } } });
}

const scroller = () => screen.UNSAFE_root.findByType('RCTScrollView' as never);

/**
 * Tied to the end of the label, so that other words may stand before the name.
 */
const handle = (name: string) => screen.getByRole('button', { name: new RegExp(`${name}$`) });

function drag(name: string, dx: number, dy: number) {
  const at = (pageX: number, pageY: number) => ({ nativeEvent: { pageX, pageY, locationY: 20 }, preventDefault() {} });
  fireEvent(handle(name), 'responderGrant', at(100, 100));
  // A tile has to be held for a moment.
  act(() => jest.runOnlyPendingTimers());
  fireEvent(handle(name), 'responderMove', at(100 + dx, 100 + dy));
  fireEvent(handle(name), 'responderRelease', at(100 + dx, 100 + dy));
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a row takes the place where it is dropped', () => {
  draw(1);
  // 125 / 60 is about two rows, which takes Bath from index 1 to 3. With one column the way
  // sideways changes nothing.
  drag('Bath', 200, 125);
  expect(onSort).toHaveBeenCalledWith(['Hall', 'Attic', 'Cellar', 'Bath', 'Porch']);
});

test('a tile moves across its grid, but not out of it', () => {
  draw(3);
  // Cellar starts below Hall, at index 3. A third of the width to the right and about one row up
  // lead to index 1.
  drag('Cellar', 110, -55);
  expect(onSort).toHaveBeenLastCalledWith(['Hall', 'Cellar', 'Bath', 'Attic', 'Porch']);
});

test('a tile is pressed, or dropped on another by finger or by keys; behind the last one it falls back', () => {
  const [onDrop, onPress] = [jest.fn(), jest.fn()];
  const self = (name: string) => name;
  const grid = { keyOf: self, nameOf: self, renderItem: () => null, columns: 2, itemHeight: 52, onDrop, onPress };
  render(<SortableList items={['Hall', 'Bath', 'Attic']} {...grid} />);
  fireEvent(scroller(), 'layout', { nativeEvent: { layout: { width: 332, height: HEIGHT } } });

  // So small a move still counts as a press.
  drag('Hall', 2, 2);
  // From the right of the first row to Attic, at the left of the second.
  drag('Bath', -150, 60);
  // Straight down from Bath is the free place behind Attic, so nothing is reported.
  drag('Bath', 0, 60);
  // Two steps lead from Hall past Bath to Attic, where Enter drops it.
  for (const key of ['ArrowRight', 'ArrowRight', 'Enter'])
    fireEvent(handle('Hall'), 'keyDown', { key, preventDefault() {} });
  expect(onPress.mock.calls).toEqual([['Hall']]);
  expect(onDrop.mock.calls).toEqual([
    ['Bath', 'Attic'],
    ['Hall', 'Attic'],
  ]);
});

test('a screen reader moves rows by their actions', () => {
  draw(1);
  const move = (name: string, actionName: string) =>
    fireEvent(handle(name), 'accessibilityAction', { nativeEvent: { actionName } });
  move('Hall', 'earlier');
  expect(onSort).not.toHaveBeenCalled();
  move('Hall', 'later');
  expect(onSort).toHaveBeenCalledWith(['Bath', 'Hall', 'Attic', 'Cellar', 'Porch']);
});

test('of a long list, what the user sees is there, and little else', () => {
  const rooms = Array.from({ length: 500 }, (_, index) => `Room ${index}`);
  draw(1, rooms);
  // The last offset is 500 * 60 - 500 = 29500, the very end of the list.
  for (const y of [0, 100, 9_000, 9_479, 500 * ROW - HEIGHT]) {
    fireEvent(scroller(), 'scroll', { nativeEvent: { contentOffset: { y } } });
    // At 100 these are the rooms 1 to 9. A row that is cut off by the lower edge isn't asked for.
    const seen = rooms.slice(Math.floor(y / ROW), Math.floor((y + HEIGHT) / ROW));
    expect(seen.every(name => screen.queryByText(name))).toBe(true);
    expect(screen.getAllByRole('button').length).toBeLessThan(40);
  }
});
