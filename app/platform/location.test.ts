/*
 * Takes `currentPosition` through its outcomes with a mocked expo-location and fake timers.
 */
import { getCurrentPositionAsync, getLastKnownPositionAsync, requestForegroundPermissionsAsync } from 'expo-location';
import { currentPosition } from './location';

jest.mock('expo-location', () => ({
  Accuracy: {},
  requestForegroundPermissionsAsync: jest.fn(),
  getLastKnownPositionAsync: jest.fn(),
  getCurrentPositionAsync: jest.fn(),
}));

const fix = { coords: { latitude: 48.1, longitude: 11.6, accuracy: 900 } };
/**
 * Never settles, so in the last row only the timeout can end the race, and in the second the last
 * known position must be enough.
 */
const never = new Promise(() => {});

/**
 * Without the accuracy, which `toEqual` would object to.
 */
const found = { latitude: 48.1, longitude: 11.6 };

test.each([
  ['refused', false, null, fix, 'refused'],
  ['known from a moment ago', true, fix, never, found],
  ['found', true, null, fix, found],
  ['not found in time', true, null, never, 'failed'],
])('a position that is %s', async (_, granted, last, current, expected) => {
  jest.useFakeTimers();
  jest.mocked(requestForegroundPermissionsAsync).mockResolvedValue({ granted } as never);
  jest.mocked(getLastKnownPositionAsync).mockResolvedValue(last as never);
  jest.mocked(getCurrentPositionAsync).mockReturnValue(Promise.resolve(current) as never);
  const position = currentPosition();
  // As long as the timeout in `currentPosition`; with less, the last row would wait forever.
  await jest.advanceTimersByTimeAsync(5000);
  expect(await position).toEqual(expected);
});
