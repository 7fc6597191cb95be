import { clockText } from '../../core/numberTexts';

/** Colour temperature of daylight at each full hour from 5:00 to 19:00, in kelvin. */
const HOURS = [1800, 2605, 4494, 4995, 5218, 5309, 5363, 5402, 5363, 5309, 5218, 4995, 4494, 2605, 1800];

const SLOTS_IN_HOUR = 6;

/** The day is told in slots of ten minutes: from 5:00 to 19:00. */
export const FIRST_SLOT = 30;
export const LAST_SLOT = 114;

/** The light of the sun at a time of day, in kelvin. */
export function sunKelvin(slot: number): number {
  const hour = Math.floor((slot - FIRST_SLOT) / SLOTS_IN_HOUR);
  const part = (slot - FIRST_SLOT) % SLOTS_IN_HOUR;
  const [from, to = from] = HOURS.slice(hour, hour + 2);
  return from + Math.trunc((part * (to - from)) / SLOTS_IN_HOUR);
}

const WARMEST = 1800;
const RANGE = 3700;

/** As a percentage of what the lamp can do. */
export const sunPercent = (slot: number) => Math.trunc((100 * (sunKelvin(slot) - WARMEST)) / RANGE);

const slots = Array.from({ length: LAST_SLOT - FIRST_SLOT + 1 }, (_, index) => FIRST_SLOT + index);

/** The time whose light comes closest to a percentage. The sun has each light twice: it is the time nearer to `slot`. */
export function sunSlot(percent: number, slot: number): number {
  const distance = (other: number) => 1000 * Math.abs(sunPercent(other) - percent) + Math.abs(other - slot);
  return slots.reduce((best, other) => (distance(other) < distance(best) ? other : best));
}

/** "06:30" */
export const slotTime = (slot: number) => clockText(10 * slot);
