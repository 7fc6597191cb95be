import type { SunTimes } from '../../platform/mesh/contract';

/** In minutes of the local day. */
export type SunRiseSet = { sunRiseTime: number; sunSetTime: number };

type Point = [x: number, y: number];

/** The value at `x` on the line through the points. */
function interpolate(points: Point[], x: number) {
  const next = Math.max(
    1,
    points.findIndex(([end]) => x <= end),
  );
  const [[x0, y0], [x1, y1]] = points.slice(next - 1);
  return y0 + ((y1 - y0) * (x - x0)) / (x1 - x0);
}

const monthLengths = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];

/** Day of a leap year, from 1. */
export const zq_days = (month: number, day: number) =>
  monthLengths.slice(0, month - 1).reduce((days, length) => days + length, day);

/** The sun's declination in degrees, from solstice to equinox in straight lines. */
const angel_of_sun = (dayOfYear: number) =>
  interpolate(
    [
      [-10, -23.26],
      [81, 0],
      [173, 23.26],
      [266, 0],
      [356, -23.26],
      [447, 0],
    ],
    dayOfYear,
  );

const radians = (degrees: number) => (degrees * Math.PI) / 180;

const minuteOfDay = (hours: number) => Math.min(1439, Math.max(0, Math.floor(hours * 60)));

/** Sunrise and sunset of one day in whole minutes; `zone` is the clock's lead over UTC in hours. */
export function sunRiseSetTime(
  longitude: number,
  latitude: number,
  zone: number,
  month: number,
  day: number,
): SunRiseSet {
  const declination = angel_of_sun(zq_days(month, day));
  // Beyond ±1 the sun stays up, or down, all day
  const cosine = Math.min(1, Math.max(-1, Math.tan(radians(latitude)) * Math.tan(radians(declination))));
  const halfDay = 12 - (Math.acos(cosine) / Math.PI) * 12;
  // Beyond the date line clocks are a whole day ahead of the sun
  const noon = (12 + zone - longitude / 15 + 24) % 24;
  return { sunRiseTime: minuteOfDay(noon - halfDay), sunSetTime: minuteOfDay(noon + halfDay) };
}

/** What devices need to know of a place's whole year. */
export const sunTimesOfYear = (longitude: number, latitude: number, zone: number) =>
  [
    [1, 1],
    [6, 21],
    [12, 21],
  ].flatMap(([month, day]) => {
    const { sunRiseTime, sunSetTime } = sunRiseSetTime(longitude, latitude, zone, month, day);
    return [sunRiseTime, sunSetTime];
  }) as SunTimes;

/** Sunrise and sunset of a day as the devices reckon them: between those of 1 January, 21 June and 21 December. */
export function umbrixSunRiseSet(
  longitude: number,
  latitude: number,
  zone: number,
  month: number,
  day: number,
): SunRiseSet {
  const [rise1, set1, rise2, set2, rise3, set3] = sunTimesOfYear(longitude, latitude, zone);
  const today = (january: number, june: number, december: number) =>
    interpolate(
      [
        [1, january],
        [173, june],
        [356, december],
        [366, january],
      ],
      zq_days(month, day),
    );
  return { sunRiseTime: today(rise1, rise2, rise3), sunSetTime: today(set1, set2, set3) };
}
