/*
 * Checks when RowList jumps to its end as its content grows, with the jump itself mocked.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FlatList } from 'react-native';
import { RowList } from './RowList';

test('a list follows its end, but not while the user reads further up', () => {
  const scrolls = jest.spyOn(FlatList.prototype, 'scrollToOffset').mockImplementation();
  render(<RowList followsEnd items={['first']} keyOf={String} renderItem={() => null} />);
  const list = screen.UNSAFE_getByType(FlatList);
  const scroll = (y: number, height: number) =>
    fireEvent.scroll(list, {
      nativeEvent: { contentOffset: { y }, contentSize: { height }, layoutMeasurement: { height: 600 } },
    });
  const followsTo = (height: number) => {
    scrolls.mockClear();
    fireEvent(list, 'contentSizeChange', 390, height);
    return scrolls.mock.calls.length > 0;
  };

  expect(followsTo(1000)).toBe(true);
  // More rows came before the list told where it had got to.
  scroll(400, 1200);
  // The end is 1200 - 600 - 400 = 200 away, but the offset has only grown, so the list still
  // follows.
  expect(followsTo(1200)).toBe(true);
  // Going from 400 back to 100 ends the following.
  scroll(100, 1200);
  expect(followsTo(1300)).toBe(false);
  // 1300 - 600 - 700 = 0: at the end it follows again.
  scroll(700, 1300);
  expect(followsTo(1400)).toBe(true);
});
