import { fireEvent, render, screen } from '@testing-library/react-native';
import { Animated, ScrollView } from 'react-native';
import { Label } from '../look/Label';
import { Pager } from './Pager';

const scroller = () => screen.UNSAFE_getByType(ScrollView);
const layOut = (width: number) => fireEvent(scroller(), 'layout', { nativeEvent: { layout: { width } } });

test('pages that were turned while they were hidden stand right when they come back', () => {
  const position = new Animated.Value(2);
  const pager = (index: number) => (
    <Pager count={3} index={index} onIndex={() => {}} position={position} renderPage={page => <Label>{page}</Label>} />
  );
  const { rerender } = render(pager(2));
  layOut(390);
  layOut(0);
  rerender(pager(0));

  const { scrollTo } = scroller().instance;
  scrollTo.mockClear();
  layOut(390);
  expect(scrollTo).toHaveBeenCalledWith({ x: 0, animated: false });
  // A browser may have scrolled them there already, and then says nothing.
  expect(JSON.stringify(position)).toBe('0');
});

test.each([
  [false, [[0]]],
  [true, []],
])('pages that come to rest elsewhere, locked: %s', (locked, told) => {
  jest.useFakeTimers();
  const onIndex = jest.fn();
  render(<Pager count={14} index={11} locked={locked} onIndex={onIndex} renderPage={() => null} />);
  layOut(390);
  scroller().props.onScroll({ nativeEvent: { contentOffset: { x: 0 } } });
  jest.runOnlyPendingTimers();
  expect(onIndex.mock.calls).toEqual(told);
  jest.useRealTimers();
});
