import type { RhythmPoint } from '../../core/home/homeTypes';
import { BEDTIME, DAY, MIDDAY, minuteOf, NIGHT, NIGHT_END, NIGHT_MARGIN, SUNRISE } from './astro';
import type { SunRiseSet } from './sunTimes';

/** In percent. */
type RhythmLight = { level: number; temp: number };

/** A set time counts from two minutes later on; 0 for none. */
function startOf(point: RhythmPoint) {
  const minute = minuteOf(point);
  return minute === undefined ? 0 : minute + NIGHT_MARGIN;
}

/** When each of the six points applies. Without a time for the first one the day follows the sun. */
function minutesOf(points: readonly RhythmPoint[], { sunRiseTime, sunSetTime }: SunRiseSet) {
  const times = points.map(startOf);
  // A bedtime after midnight ends this day, late as it is
  for (const late of [BEDTIME, NIGHT]) if (times[late] < MIDDAY) times[late] += DAY;
  if (times[SUNRISE] !== 0) return times;
  const [sunrise, sunset, asleep] = [Math.trunc(sunRiseTime), Math.trunc(sunSetTime), times[BEDTIME]];
  return [sunrise, MIDDAY, sunset, asleep - NIGHT_MARGIN, asleep, sunrise - NIGHT_MARGIN];
}

/** The light that a rhythm's six points give at a second of the day, as lamps reckon it. */
export function umbrixCaclDynamic(points: readonly RhythmPoint[], secondOfDay: number, sun: SunRiseSet): RhythmLight {
  const minutes = minutesOf(points, sun);
  const second = secondOfDay < 60 * (minutes[NIGHT] - DAY) ? secondOfDay + 60 * DAY : secondOfDay;
  const isBetween = (from: number, to: number) => 60 * minutes[from] <= second && second <= 60 * minutes[to];

  // The night light lasts over midnight
  const isNight = second >= 60 * minutes[NIGHT] || second <= 60 * minutes[NIGHT_END];
  const index = isNight ? NIGHT : ([5, 0, 1, 2, 3].find(point => isBetween(point, (point + 1) % 6)) ?? 0);
  const next = (index + 1) % 6;
  const length = 60 * (minutes[next] - minutes[index] + (isNight ? DAY : 0));
  const elapsed = Math.min(length, second - 60 * minutes[index]);

  const start = points[index];
  if (elapsed <= 0) return { level: start.level, temp: start.temp };
  const change = (from: number, to: number) => ((to - from) * elapsed) / length;
  return {
    level: start.level + Math.trunc(change(start.level, points[next].level)),
    temp: Math.trunc(start.temp + change(start.temp, points[next].temp)),
  };
}
