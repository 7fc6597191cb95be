import type { ControlRow } from '../../../core/home/deviceTypes';

/** A unit with its place in its zone, and how strongly its device was last heard, in dBm. */
export type HeardUnit = ControlRow & { sort?: number; rssi?: number };

/** A pattern in a name, and the place that it stands for. */
type Place = readonly [pattern: string, place: number];

const pairs = Array.from({ length: 18 }, (_, at): Place => [`${Math.floor(at / 2) + 1}-${(at % 2) + 1}`, at + 1]);
const singles = [10, 11, 12, 1, 2, 3, 4, 5, 6, 7, 8, 9].map((place): Place => [String(place), place]);

/** Installers put the zone into a lamp's name: middle, east or west. Of markers and of patterns the first counts. */
const ZONES = [
  { marker: '中', places: pairs, columns: 2 },
  { marker: '东', places: singles, columns: 1 },
  { marker: '西', places: singles, columns: 1 },
];

const zoneOf = (name: string) => ZONES.find(({ marker }) => name.includes(marker));

export const placeOf = (name: string) => zoneOf(name)?.places.find(([pattern]) => name.includes(pattern))?.[1];

const LAST = Number.MAX_SAFE_INTEGER;

/** The units as yet unheard, by their places; those without one come last. */
export const inPlaces = (units: readonly ControlRow[]): HeardUnit[] =>
  units
    .map(unit => ({ ...unit, isChecked: false, rssi: undefined, sort: placeOf(unit.name) }))
    .sort((a, b) => (a.sort ?? LAST) - (b.sort ?? LAST));

/** A device that is heard no better is too far away to tell where the phone is. */
const TOO_WEAK = -70;

export type Location = { nearest?: HeardUnit; around: readonly HeardUnit[]; columns: number };

/** The unit that is heard best, with the others of its zone. */
export function locate(units: readonly HeardUnit[]): Location {
  let nearest: HeardUnit | undefined;
  for (const unit of units) {
    // 0 is no reading.
    if (unit.rssi && unit.rssi > (nearest?.rssi ?? TOO_WEAK)) nearest = unit;
  }
  if (!nearest) return { nearest, around: [], columns: 1 };
  const { marker = '', columns = 1 } = zoneOf(nearest.name) ?? {};
  return { nearest, around: units.filter(({ name }) => name.includes(marker)), columns };
}
