import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { RhythmPoint } from '../../core/home/homeTypes';
import { clockText } from '../../core/numberTexts';
import type { AstroPoint } from '../../platform/mesh/contract';

/**
 * The six points of a rhythm as lamps take them. Either each has a time of its own, or the day follows the sun: then
 * only bedtime has one, and a lamp learns it by the beginning of the night light.
 */

export const [SUNRISE, NOON, SUNSET, BEDTIME, NIGHT, NIGHT_END] = [0, 1, 2, 3, 4, 5];
export const POINT_COUNT = 6;

/** In minutes. */
export const DAY = 1440;
export const MIDDAY = DAY / 2;
/** The night light begins so many minutes after bedtime, and ends as many before sunrise. */
export const NIGHT_MARGIN = 2;

/** Minutes after midnight; nothing for a point without a time. */
export function minuteOf(point: Pick<RhythmPoint, 'time'> | undefined): number | undefined {
  const [hour, minute] = (point?.time ?? '').split(':').map(Number);
  return minute === undefined ? undefined : 60 * hour + minute;
}

/** Lamps take a minute of 0 for "no time". */
function offsetsOf(points: readonly RhythmPoint[]): number[] {
  const minutes = points.map(minuteOf);
  const bedtime = minutes[BEDTIME];
  if (minutes[SUNRISE] === undefined) {
    return minutes.map((_, index) => (index === NIGHT && bedtime !== undefined ? bedtime + NIGHT_MARGIN : 0));
  }
  // So a bedtime of midnight is the end of the day, and its night light follows that.
  const isAtMidnight = (index: number) => bedtime === 0 && (index === BEDTIME || index === NIGHT);
  return minutes.map((minute, index) => (minute === undefined ? 0 : minute + (isAtMidnight(index) ? DAY : 0)));
}

/** One JSON text for each point. */
export function astroTexts(points: readonly RhythmPoint[]): string[] {
  const offsets = offsetsOf(points);
  return points.map(({ level, temp }, index) => {
    const point: AstroPoint = {
      index,
      offsetMinute: offsets[index],
      funcId: constant.ZQ_PROFILE_FUNCTION_ID_CTL,
      funcPara: [BleUtil.percent2Level(level), BleUtil.percent2Level(temp), 0].flatMap(BleUtil.u16),
    };
    return JSON.stringify(point);
  });
}

const percentAt = (bytes: readonly number[], at: number) => BleUtil.zqLevel2Percent(BleUtil.byte2short(bytes, at));

/** What a lamp has told of its points, by their places. */
export function readAstro(entries: readonly AstroPoint[]): Pick<RhythmPoint, 'level' | 'temp' | 'time'>[] {
  const night = entries[NIGHT]?.offsetMinute ?? 0;
  return entries.slice(0, POINT_COUNT).map(({ offsetMinute, funcPara }, index) => {
    const byNight = index === BEDTIME && night >= NIGHT_MARGIN ? clockText(night - NIGHT_MARGIN) : '';
    const time = offsetMinute > 0 ? clockText(offsetMinute) : byNight;
    return { level: percentAt(funcPara, 0), temp: percentAt(funcPara, 2), time };
  });
}
