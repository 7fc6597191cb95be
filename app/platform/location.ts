import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';

/** Degrees, or why there is none: the user refused it, or no fix came in time. */
export type Position = { latitude: number; longitude: number } | 'refused' | 'failed';

/** In ms. */
const TIMEOUT = 5000;
const GREATEST_AGE = 10_000;

/** Asks the user, unless the answer is known; true when the app may know where the phone is. */
export const requestLocation = async () => (await requestForegroundPermissionsAsync()).granted;

/** The same, without asking. */
export const isLocationAllowed = async () => (await getForegroundPermissionsAsync()).granted;

/** Where the phone roughly is, as of the last ten seconds. */
export async function currentPosition(): Promise<Position> {
  try {
    if (!(await requestLocation())) return 'refused';
    const timeout = new Promise<undefined>(resolve => setTimeout(resolve, TIMEOUT, undefined));
    // It is asked for again and again: Android shouldn't offer to switch its location on each time.
    const search = { accuracy: Accuracy.Low, mayShowUserSettingsDialog: false };
    const fix =
      (await getLastKnownPositionAsync({ maxAge: GREATEST_AGE })) ??
      (await Promise.race([getCurrentPositionAsync(search), timeout]));
    return fix ? { latitude: fix.coords.latitude, longitude: fix.coords.longitude } : 'failed';
  } catch {
    return 'failed';
  }
}
