import type { RhythmPoint } from '../../core/home/homeTypes';
import { clockText } from '../../core/numberTexts';
import { within } from '../../core/within';
import type { TextKey } from '../../i18n/en';
import {
  BEDTIME,
  DAY,
  MIDDAY,
  minuteOf,
  NIGHT,
  NIGHT_END,
  NIGHT_MARGIN,
  SUNRISE,
  SUNSET,
} from '../../mesh/rhythm/astro';
import { type SunRiseSet, umbrixSunRiseSet } from '../../mesh/rhythm/sunTimes';
import type { HomePosition } from '../common/homePosition';

/** Of the points that the user sets; the sixth only ends the night light. */
export const POINT_NAMES: readonly TextKey[] = ['sunrise', 'noon', 'sunset', 'sleep_model', 'rhythm_tips5'];

const hours = (hour: number) => 60 * hour;

const USUAL_BEDTIME = hours(22);

/** Where the dial lets sunrise, noon, sunset and bedtime be, in minutes; bedtime reaches into the next day. */
export const RANGES = [
  [hours(4), hours(10)],
  [hours(11), hours(13)],
  [hours(16), hours(20)],
  [hours(21), hours(26)],
] as const;

const USUAL_SUN: SunRiseSet = { sunRiseTime: hours(6.5), sunSetTime: hours(18) };

/** Today's, in whole minutes. */
export function sunAt(position: HomePosition | undefined): SunRiseSet {
  if (!position) return USUAL_SUN;
  const { longitude, latitude, timeZone } = position;
  const now = new Date();
  const sun = umbrixSunRiseSet(longitude, latitude, timeZone, now.getMonth() + 1, now.getDate());
  return { sunRiseTime: Math.trunc(sun.sunRiseTime), sunSetTime: Math.trunc(sun.sunSetTime) };
}

export const bedtimeOf = (points: readonly RhythmPoint[]) => minuteOf(points[BEDTIME]) ?? USUAL_BEDTIME;

/** Every point with a time. Those that have none take the sun's, as far as a day's order allows: it may never set. */
export function withAllTimes(points: readonly RhythmPoint[], sun: SunRiseSet): RhythmPoint[] {
  const sunrise = minuteOf(points[SUNRISE]) ?? within(sun.sunRiseTime, RANGES[SUNRISE]);
  const sunset = within(sun.sunSetTime, RANGES[SUNSET]);
  const bedtime = bedtimeOf(points);
  const minutes = [sunrise, MIDDAY, sunset, bedtime, bedtime + NIGHT_MARGIN, Math.max(sunrise - NIGHT_MARGIN, 0)];
  return points.map((point, at) => ({ ...point, time: clockText(minuteOf(point) ?? minutes[at]) }));
}

/** The points of a day that follows the sun. */
export const withBedtimeOnly = (points: readonly RhythmPoint[]): RhythmPoint[] =>
  points.map((point, at) => ({ ...point, time: at === BEDTIME ? clockText(bedtimeOf(points)) : '' }));

/** Where the four handles of the dial stand. */
export const handlesOf = (points: readonly RhythmPoint[]) =>
  RANGES.map((_, at) => {
    const minute = minuteOf(points[at]) ?? 0;
    return at === BEDTIME && minute < MIDDAY ? minute + DAY : minute;
  });

/** Midnight is "24:00", and what follows belongs to the next day. */
const ofItsDay = (minute: number) => (minute > DAY ? minute - DAY : minute);

export const handleText = (minute: number) => clockText(ofItsDay(minute));

/** The times that a handle sets, by their points: the night light keeps to bedtime and sunrise. */
export function timesAt(handle: number, minute: number): [point: number, time: string][] {
  const own: [number, string] = [handle, handleText(minute)];
  if (handle === SUNRISE) return [own, [NIGHT_END, clockText(minute - NIGHT_MARGIN)]];
  return handle === BEDTIME ? [own, [NIGHT, clockText(ofItsDay(minute) + NIGHT_MARGIN)]] : [own];
}

/** The hours that bedtime can have in a day that follows the sun: the dark ones, and the one that it has. */
export const nightHours = ({ sunRiseTime, sunSetTime }: SunRiseSet, present: number) =>
  Array.from({ length: 24 }, (_, hour) => hour).filter(
    hour => hour === present || hour < Math.trunc(sunRiseTime / 60) || hour > Math.trunc(sunSetTime / 60),
  );
