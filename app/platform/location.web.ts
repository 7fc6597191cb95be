import type { Position } from './location';

export const requestLocation = async () => (await currentPosition()) !== 'refused';

export async function isLocationAllowed() {
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  return state === 'granted';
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
