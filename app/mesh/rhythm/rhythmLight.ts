import type { RhythmPoint } from '../../core/home/homeTypes';
import type { SunRiseSet } from './sunTimes';

/** In percent. */
type RhythmLight = { level: number; temp: number };

const NOON = 720;
const DAY = 1440;

/** Minute of the day; a set time counts from two minutes later on. 0 for none. */
function minuteOf(time: string) {
  const [hour, minute] = String(time).split(':').map(Number);
  return minute === undefined ? 0 : hour * 60 + minute + 2;
}

/** When each of the six points applies. Without a time for the first one the day follows the sun. */
function minutesOf(points: readonly RhythmPoint[], { sunRiseTime, sunSetTime }: SunRiseSet) {
  const times = points.map(({ time }) => minuteOf(time));
  const asleep = times[3];
  if (times[0] !== 0) return times;
  return [Math.trunc(sunRiseTime), NOON, Math.trunc(sunSetTime), asleep - 2, asleep, Math.trunc(sunRiseTime) - 2];
}

/** The light that a rhythm's six points give at a second of the day, as lamps reckon it. */
export function umbrixCaclDynamic(points: readonly RhythmPoint[], second: number, sun: SunRiseSet): RhythmLight {
  const minutes = minutesOf(points, sun);
  const isBetween = (from: number, to: number) => 60 * minutes[from] <= second && second <= 60 * minutes[to];

  // The night light lasts over midnight
  const isNight = second >= 60 * minutes[4] || second <= 60 * minutes[5];
  const index = isNight ? 4 : ([5, 0, 1, 2, 3].find(point => isBetween(point, (point + 1) % 6)) ?? 0);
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
