/*
 * Checks that a pager whose page changes while its width is 0 scrolls to the new page as soon as
 * it has a width again.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { Label } from '../look/Label';
import { Pager } from './Pager';

const scroller = () => screen.UNSAFE_getByType(ScrollView);
const layOut = (width: number) => fireEvent(scroller(), 'layout', { nativeEvent: { layout: { width } } });

test('pages that were turned while they were hidden stand right when they come back', () => {
  const pager = (index: number) => (
    <Pager count={3} index={index} onIndex={() => {}} renderPage={page => <Label>{page}</Label>} />
  );
  const { rerender } = render(pager(2));
  layOut(390);
  layOut(0);
  rerender(pager(0));

  const { scrollTo } = scroller().instance;
  // Forgets the scrolls made so far, so that the one expected below can only come from the layout
  // that follows.
  scrollTo.mockClear();
  layOut(390);
  expect(scrollTo).toHaveBeenCalledWith({ x: 0, animated: false });
});
