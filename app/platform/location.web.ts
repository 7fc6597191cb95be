/*
 * Asks the browser for the position, within the same limits of time and age as on the phone.
 */
import type { Position } from './location';

/**
 * Permission is asked for by seeking a position, so a search that merely fails counts as allowed.
 */
export const requestLocation = async () => (await currentPosition()) !== 'refused';

/** Older browsers can't tell without asking the user. */
export async function isLocationAllowed() {
  // Without `permissions` this gives undefined, and the answer is false.
  const permission = await navigator.permissions?.query({ name: 'geolocation' });
  return permission?.state === 'granted';
}

export function currentPosition(): Promise<Position> {
  return new Promise(resolve => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude }),
      error => resolve(error.code === error.PERMISSION_DENIED ? 'refused' : 'failed'),
      { timeout: 5000, maximumAge: 10_000 },
    );
  });
}
