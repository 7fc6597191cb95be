/*
 * Drives toasts and the loading overlay through the functions the rest of the app calls, with
 * `Overlays` mounted to draw them, and checks what is on show after each step. Timers are faked,
 * so a toast ages only when a test moves the clock.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Loading } from '../../core/screen/Loading';
import { toastLong, toastShort } from '../../core/screen/ToastUtil';
import { Button } from '../controls/Button';
import { Overlays } from './Overlays';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a message takes the place of the last one and stays for its own time', () => {
  render(<Overlays />);
  act(() => toastLong('Joining'));
  act(() => jest.advanceTimersByTime(2000));
  act(() => toastShort('Joined'));
  expect(screen.queryByText('Joining')).toBeNull();
  // The first message began 4000 ms ago and the second 2000 ms ago: a timer left from the first
  // must not take the second away.
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.getByRole('alert')).toHaveTextContent('Joined');
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.queryByRole('alert')).toBeNull();
});

test('the loading overlay shows the tip of the last call until it is hidden, and nobody reaches the screen below', () => {
  render(
    <Overlays>
      <Button label="Done" />
    </Overlays>,
  );
  act(() => Loading.show('loading_tip2'));
  act(() => Loading.show('loading_tip4'));
  expect(screen.getByRole('progressbar', { name: 'Group configuration data synchronization' })).toBeOnTheScreen();
  expect(screen.queryByRole('button')).toBeNull();
  // One call ends the wait although `show` ran twice: the calls replace each other and aren't
  // counted.
  act(() => Loading.hidden());
  expect(screen.queryByRole('progressbar')).toBeNull();
  expect(screen.getByRole('button')).toBeOnTheScreen();
});

test('a wait that can be counted says how far it is, and the next one begins without that', () => {
  render(<Overlays />);
  act(() => Loading.show());
  act(() => Loading.progress.set({ done: 2, count: 5 }));
  expect(screen.getByText('2 / 5')).toBeOnTheScreen();
  act(() => Loading.hidden());
  // Nothing resets the progress here, so the old count must have gone with the earlier wait.
  act(() => Loading.show());
  expect(screen.queryByText('2 / 5')).toBeNull();
  act(() => Loading.hidden());
});
