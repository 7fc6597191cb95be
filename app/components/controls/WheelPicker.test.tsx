/*
 * Hands scroll events straight to the wheel's `ScrollView` and lets the clock run past the 100 ms
 * after which a place counts as chosen.
 */
import { act, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { WheelPicker } from './WheelPicker';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['turned to its top chooses the first item', 220, [[0]]],
  ['hidden by the browser keeps its choice', 0, []],
])('a wheel that is %s', (_, height, choices) => {
  const onChange = jest.fn();
  render(<WheelPicker label="Hour" items={['00', '01', '02']} index={2} onChange={onChange} />);
  // Offset 0 means item 0, but a wheel without height ignores the event.
  const nativeEvent = { contentOffset: { y: 0 }, layoutMeasurement: { height } };
  screen.UNSAFE_getByType(ScrollView).props.onScroll({ nativeEvent });
  act(() => jest.advanceTimersByTime(1000));
  expect(onChange.mock.calls).toEqual(choices);
});

test('a step holds over the place that the wheel was just passing', () => {
  const onChange = jest.fn();
  const wheel = (index: number) => (
    <WheelPicker label="Hour" items={['00', '01', '02']} index={index} onChange={onChange} />
  );
  render(wheel(1));
  const nativeEvent = { contentOffset: { y: 44 }, layoutMeasurement: { height: 220 } };
  screen.UNSAFE_getByType(ScrollView).props.onScroll({ nativeEvent });
  // The new index replaces the pending choice of item 1 by 2, where the wheel already rests, so
  // nothing is told; otherwise 1 would undo the step.
  screen.rerender(wheel(2));
  act(() => jest.advanceTimersByTime(1000));
  expect(onChange).not.toHaveBeenCalled();
});
