/*
 * Runs `showWaiting` on a test page, with fake timers in place of real waiting. App and mesh
 * events bring the overlay up; the tests then move the clock or emit answers, and look at the
 * overlay, the toast and the dialog of the page. Toast and loading kind are shared by the whole
 * app, so both are set anew before each test.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { Loading } from '../../../core/screen/Loading';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toast } from '../../../core/screen/ToastUtil';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import type { HomePage } from '../HomePage';
import { openPage } from '../testing';
import { endReading, showWaiting } from './waiting';

const { JOIN, RENAME, DELETE, ADD, ADD_ALL, SAVE_SCENE, CLOUD, GIVE_ROOMS, DELETE_MANY, SHARED_HOME } = LoadingKind;

let home: HomePage;
let calls: ReturnType<typeof recordCalls>;

beforeEach(() => {
  jest.useFakeTimers();
  calls = recordCalls();
  toast.set(undefined);
  constant.LOADING_TYPE = JOIN;
  home = openPage(showWaiting);
});

const isUp = () => Loading.tip.value !== undefined;
const wait = (kind: number) => appEvents.emit('loading', kind);

describe('nobody answers: the overlay comes down by itself and says what failed', () => {
  // Each row gives what starts the waiting, the seconds until the overlay falls, and the toast;
  // undefined means that it falls without a word. The last two rows get their time from
  // `showWaiting` itself, not from the loading kind.
  test.each([
    ['joining', () => wait(JOIN), 10, 'Please try again'],
    ['renaming', () => wait(RENAME), 5, 'Failed to modify the name, please try again'],
    ['deleting', () => wait(DELETE), 5, 'Delete failed, please try again'],
    ['adding a device', () => wait(ADD), 15, 'Add failed, please try again'],
    ['adding all', () => wait(ADD_ALL), 5, undefined],
    ['asking the cloud', () => wait(CLOUD), 10, 'Please check the network!'],
    ['giving rooms', () => wait(GIVE_ROOMS), 600, undefined],
    ['deleting many', () => wait(DELETE_MANY), 5, undefined],
    ['fetching a shared home', () => wait(SHARED_HOME), 30, 'Sync data timed out, please check the network'],
    ['joining a network of the list', () => appEvents.emit('add_mesh', 1), 8, 'Please try again'],
    ['the mesh asks to wait', () => meshEvents.emit('load', 2), 5, 'Please try again'],
  ])('%s', (_, begin, seconds, told) => {
    begin();
    // One millisecond short of the limit, so a timer that is too short fails here and one that is
    // too long fails below.
    jest.advanceTimersByTime(1000 * seconds - 1);
    expect(isUp()).toBe(true);
    jest.advanceTimersByTime(1);
    expect([isUp(), toast.value?.text]).toEqual([false, told]);
  });

  test('saving, as long as the screen said', () => {
    // This kind has no time of its own, so `loading` falls back on this value.
    constant.LOADING_TIME = 7000;
    wait(SAVE_SCENE);
    jest.advanceTimersByTime(6999);
    expect(isUp()).toBe(true);
    jest.advanceTimersByTime(1);
    expect(isUp()).toBe(false);
  });
});

test('a device that could not be added is given up, and the phone returns to its network', () => {
  wait(ADD);
  jest.advanceTimersByTime(15_000);
  // Both calls come from `scanStopDevice`, which the time-out runs for `ADD` alone.
  expect(calls).toEqual([['API_scan_nearby_dev', false, -60], ['joinNet']]);
});

test('adding all devices ends in a question', () => {
  wait(ADD_ALL);
  jest.advanceTimersByTime(5000);
  expect(home.state.dialog).toBe('flashing');
});

describe('a join', () => {
  const status = (value: number) => meshEvents.emit('onMeshStatus', value);
  // Runs after the outer `beforeEach`, so each test here starts with the overlay up for `JOIN`.
  beforeEach(() => {
    wait(JOIN);
    status(3);
  });

  test('that hangs is given up after ten seconds', () => {
    jest.advanceTimersByTime(10_000);
    expect([isUp(), toast.value?.text]).toEqual([false, 'Please try again']);
  });

  test('that succeeds keeps the user waiting for the names, but not for ever', () => {
    jest.advanceTimersByTime(9000);
    status(1);
    // Each of these reports gives a fresh 30 seconds: the join is in at 9 s, the second report
    // comes at 29 s, and the overlay falls at 59 s instead of 10.
    meshEvents.emit('load', 0);
    jest.advanceTimersByTime(20_000);
    meshEvents.emit('load', 1);
    jest.advanceTimersByTime(29_999);
    expect([isUp(), toast.value]).toEqual([true, undefined]);
    jest.advanceTimersByTime(1);
    expect(isUp()).toBe(false);
  });

  test('ends with the names, or when they can’t be read', () => {
    status(1);
    endReading();
    expect(isUp()).toBe(false);
  });

  test('with a wrong password says so', () => {
    // Hides at once, without the clock moving; the toast is told only while `LOGIN_MESH` isn't
    // set.
    status(9);
    expect([isUp(), toast.value?.text]).toEqual([false, 'Wrong password']);
  });
});

test('a failed join while devices are being added offers another one, until the phone is back', () => {
  wait(ADD);
  // With `JOIN` as the loading type the same status would change nothing, and the time-out would
  // speak.
  meshEvents.emit('onMeshStatus', 4);
  expect([isUp(), home.state.dialog]).toEqual([false, 'joinFailed']);
  meshEvents.emit('onMeshStatus', 1);
  expect(home.state.dialog).toBeUndefined();
});

test('a second reason to wait changes neither the text nor the time, only what is told at the end', () => {
  wait(JOIN);
  const tip = Loading.tip.value;
  jest.advanceTimersByTime(9000);
  wait(GIVE_ROOMS);
  expect(Loading.tip.value).toBe(tip);
  // The ten seconds of `JOIN` still count, 9 and 1, though giving rooms alone would get 600. Its
  // kind has replaced the first, and it has no text for failure, so no toast appears.
  jest.advanceTimersByTime(1000);
  expect([isUp(), toast.value]).toEqual([false, undefined]);
});

test('reading names doesn’t uncover work that goes on', () => {
  wait(ADD_ALL);
  // Emits nothing for a kind that outlasts reading, so the overlay stays until its own time is up.
  endReading();
  expect(isUp()).toBe(true);
});

test('leaving the page uncovers the app', () => {
  wait(GIVE_ROOMS);
  home.end();
  expect(isUp()).toBe(false);
});
