import { constant } from '../../core/constant';
import { SyncStorage } from '../../core/SyncStorage';
import type { Screen } from '../../core/screen/Screen';
import { sunTimesOfYear } from '../../mesh/rhythm/sunTimes';
import { utcOffset } from '../../mesh/settings/clock';
import { currentPosition } from '../../platform/location';

/** Degrees, and the hours that the phone's clock is ahead of UTC. */
export type HomePosition = { longitude: number; latitude: number; timeZone: number };

/** The store has the place of each home under its uuid, and under none the place where the phone was last. */
const prefixes = () => [constant.UUID, ''];

/** Where the home is, as far as is known without asking. */
export function storedHomePosition(): HomePosition | undefined {
  return prefixes()
    .map(prefix => ({
      longitude: Number(SyncStorage.getText(`${prefix}longitude`)),
      latitude: Number(SyncStorage.getText(`${prefix}latitude`)),
      timeZone: utcOffset(),
    }))
    .find(({ longitude, latitude }) => longitude && latitude);
}

/** Tells the stored position at once, if there is one, and the phone's own when it is found while the screen is open. */
export function followHomePosition(screen: Pick<Screen, 'untilEnd'>, onPosition: (position: HomePosition) => void) {
  const stored = storedHomePosition();
  if (stored) onPosition(stored);

  let isOpen = true;
  screen.untilEnd(() => {
    isOpen = false;
  });
  // The fix belongs to the home in which it was asked for.
  const keptUnder = prefixes();
  currentPosition().then(fix => {
    if (typeof fix === 'string') return;
    for (const prefix of keptUnder) {
      SyncStorage.putValue(`${prefix}longitude`, String(fix.longitude));
      SyncStorage.putValue(`${prefix}latitude`, String(fix.latitude));
    }
    if (isOpen) onPosition({ ...fix, timeZone: utcOffset() });
  });
}

/** The six times that devices need of a year; without a position those of the equator, 06:00 and 18:00. */
export const sunTimesAt = (
  { longitude, latitude, timeZone }: HomePosition = { longitude: 0, latitude: 0, timeZone: 0 },
) => sunTimesOfYear(longitude, latitude, timeZone);
