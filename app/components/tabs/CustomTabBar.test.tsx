import { fireEvent, render, screen } from '@testing-library/react-native';
import { Animated } from 'react-native';
import { appEvents } from '../../core/events';
import { CustomTabBar, rowScroll, underlinePlaces } from './CustomTabBar';

const spans = [
  { left: 0, width: 80 },
  { left: 80, width: 120 },
  { left: 200, width: 100 },
];

test('the underline stands below the middle of each tab', () => {
  const [first, second, last] = underlinePlaces(spans);
  expect((first + second) / 2).toBe(82.5);
  expect(last).toBe(242.5);
});

test.each([
  ['the first tab stays where it is', 0, 0],
  ['half way, what is between two tabs does', 1.5, 145],
  ['the last tab does', 2, 200],
])('%s', (_, position, x) => expect(rowScroll(position, spans, 100)).toBe(x));

test('a long press names the place of a tab, and other tabs than before begin with the first', () => {
  const goToPage = jest.fn();
  const edited = jest.fn();
  appEvents.addListener('edit_place', edited);
  const bar = (...tabs: string[]) => (
    <CustomTabBar tabs={tabs} activeTab={1} goToPage={goToPage} scrollValue={new Animated.Value(1)} />
  );
  render(bar('Kitchen', 'All devices'));
  screen.rerender(bar('Kitchen', 'All devices'));
  screen.rerender(bar());
  expect(goToPage).not.toHaveBeenCalled();
  screen.rerender(bar('Kitchen', 'Hall', 'All devices'));
  expect(goToPage).toHaveBeenCalledWith(0);

  fireEvent(screen.getByRole('tab', { name: 'All devices' }), 'longPress');
  expect(edited).toHaveBeenCalledWith(2);
  fireEvent.press(screen.getByRole('tab', { name: 'Hall' }));
  expect(goToPage).toHaveBeenLastCalledWith(1);
});
