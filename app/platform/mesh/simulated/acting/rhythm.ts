import type { AstroPoint } from '../../contract';
import { readU16, u16 } from '../bytes';
import { type Light, WHITE } from '../light';
import type { Unit } from '../node';

const DAY = 1440;

/** Here the sun rises and sets at the same times all year, in minutes of the day. */
export const SUNRISE = 6 * 60;
export const SUNSET = 18 * 60;

/** When each point applies that has no minute of its own. */
const SUN_MINUTES = [SUNRISE, 12 * 60, SUNSET, 22 * 60, 22 * 60 + 2, SUNRISE - 2];

/** Sunrise, noon, sunset, bedtime, and the night light twice; a minute of 0 follows the sun. */
export const defaultPoints: readonly AstroPoint[] = [
  [0, 30, 0],
  [0, 100, 100],
  [0, 50, 30],
  [22 * 60, 10, 0],
  [0, 5, 0],
  [0, 5, 0],
].map(([offsetMinute, level, temperature], index) => ({
  index,
  offsetMinute,
  funcId: WHITE,
  funcPara: [...u16(655 * level), ...u16(655 * temperature), 0, 0],
}));

const minutesFrom = (start: number, end: number) => (((end - start) % DAY) + DAY) % DAY;

/** The light at a minute of the day: on the line from the last point to the next. */
export function rhythmLight({ light, settings }: Unit, minute: number): Light {
  const points = (settings.astroPoints?.length ? settings.astroPoints : defaultPoints)
    .map(({ index, offsetMinute, funcPara }) => ({
      since: minutesFrom(offsetMinute > 0 ? offsetMinute : SUN_MINUTES[index], minute),
      funcPara,
    }))
    .sort((one, other) => one.since - other.since);
  const [last, next] = [points[0], points[points.length - 1]];
  const share = last.since / (last.since + DAY - next.since);
  const between = (at: number) => {
    const start = readU16(last.funcPara, at);
    return Math.round(start + share * (readU16(next.funcPara, at) - start));
  };
  return { ...light, on: true, functionId: WHITE, level: Math.max(1, between(0)), temperature: between(2) };
}
