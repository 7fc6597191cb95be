import { within } from '../../core/within';

/** Values around a circle, clockwise from the bottom; `angle` is the gap there, in degrees. */
export type Scale = { min: number; max: number; step?: number; angle?: number };

/** On a closed ring `to` may lie beyond the scale's end: the range then goes on past the bottom. */
export type Range = readonly [from: number, to: number];

/** The value at a point around the centre. */
export function dialValue(x: number, y: number, { min, max, step = 1, angle = 0 }: Scale): number {
  const turn = (Math.atan2(-x, y) * 180) / Math.PI;
  const share = ((turn < 0 ? turn + 360 : turn) - angle / 2) / (360 - angle);
  const steps = (within(share, [0, 1]) * (max - min)) / step;
  // Half way between two steps it is the lower one.
  return min + Math.ceil(steps - 0.5) * step;
}

/** The value of the range that is nearest to one of the scale. */
export function nearestIn(range: Range, value: number, { min, max }: Scale): number {
  const nextTurn = value + max - min;
  const distance = (from: number) => Math.abs(within(from, range) - from);
  return within(range[1] > max && distance(nextTurn) < distance(value) ? nextTurn : value, range);
}

/** Where a value lies, seen from the centre. */
export function dialPoint(value: number, radius: number, { min, max, angle = 0 }: Scale) {
  const turn = ((angle / 2 + ((value - min) / (max - min)) * (360 - angle)) * Math.PI) / 180;
  return { x: -Math.sin(turn) * radius, y: Math.cos(turn) * radius };
}
