/*
 * Runs a small screen on fake timers to check what stops when it ends: its subscription, its
 * repeating timer and the loading overlay. `open` calls `mounted` itself, which subscribes the
 * screen before a test emits anything. `appEvents` and `Loading` are shared between the tests, and
 * each test ends its screen.
 */
import { appEvents } from '../events';
import { Loading } from './Loading';
import { type Navigation, Screen } from './Screen';

class Lamp extends Screen<undefined, { units: number; ticks: number }> {
  state = { units: 0, ticks: 0 };

  mounted() {
    this.listen(appEvents, 'devices_change', units => this.setState({ units }));
    this.every(1000, () => this.setState({ ticks: this.state.ticks + 1 }));
  }
}

const open = () => {
  const screen = new Lamp(undefined, {} as Navigation);
  screen.mounted();
  return screen;
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a screen hears events and timers until it ends', () => {
  const screen = open();
  const draw = jest.fn();
  screen.watch(draw);
  appEvents.emit('devices_change', 3);
  jest.advanceTimersByTime(2000);
  expect(screen.state).toEqual({ units: 3, ticks: 2 });
  // One draw for the event and one for each of the two ticks.
  expect(draw).toHaveBeenCalledTimes(3);

  screen.end();
  appEvents.emit('devices_change', 4);
  jest.advanceTimersByTime(2000);
  expect(screen.state).toEqual({ units: 3, ticks: 2 });
});

test('the loading overlay leaves when the work is done, the time is up or the screen ends', () => {
  const screen = open();
  const timedOut = jest.fn();

  const done = screen.showLoading(5000, 'loading_tip3', timedOut);
  expect(Loading.tip.value).toBe('loading_tip3');
  done();
  expect(Loading.tip.value).toBeUndefined();
  jest.advanceTimersByTime(5000);
  // Calling the result also stopped the timer, so the time limit passes unheard.
  expect(timedOut).not.toHaveBeenCalled();

  // The second wait begins anew: the first one's time doesn't count.
  screen.showLoading(5000, undefined, timedOut);
  jest.advanceTimersByTime(4000);
  screen.showLoading(5000, undefined, timedOut);
  jest.advanceTimersByTime(4000);
  // 8000 ms after the first wait began, but only 4000 ms into the second.
  expect(Loading.tip.value).toBe('modal_txt11');
  jest.advanceTimersByTime(1000);
  expect(Loading.tip.value).toBeUndefined();
  expect(timedOut).toHaveBeenCalledTimes(1);

  screen.showLoading(5000);
  screen.end();
  expect(Loading.tip.value).toBeUndefined();
});
