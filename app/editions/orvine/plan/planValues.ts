/*
 * Holds the tables from which the plan's values get their titles, texts and choices, and the
 * functions that write slots, lengths and seconds. `planOptions` describes what is picked from a
 * list or slider, `planTimes` what is a time, and `isTime` tells the two kinds apart. Two lists
 * then divide the values between motion sensor and photocell.
 */
import { I18n } from '../../../core/I18n';
import { clockText, percentText } from '../../../core/numberTexts';
import type { OrvineOption } from '../../../core/screen/routeTypes';
import type { TextKey } from '../../../i18n/en';
import { steps } from '../../../screens/common/options/optionTable';
import { type PlanTime, type PlanValue, SLOT_MINUTES, SLOTS_A_DAY, SLOTS_AN_HOUR } from './dayPlan';

/** What the values of a day plan are called, how they are written, and what they may be. */

export function holdTimeText(seconds: number) {
  if (seconds < 60) return `${seconds}s`;
  // Fractions are kept: 90 seconds become "1.5min".
  if (seconds < 3600) return `${seconds / 60}min`;
  return seconds === 3600 ? '1hour' : `${seconds / 3600}hours`;
}

/** A lamp may report a slot beyond the day: that is shown in the day's first hour. */
export const withinDay = (slot: number) => (slot < SLOTS_A_DAY ? slot : slot % SLOTS_AN_HOUR);

/**
 * Slot 39 is 390 minutes, so 06:30.
 */
export const slotText = (slot: number) => clockText(withinDay(slot) * SLOT_MINUTES);

/** "6Hour30Minute" */
export function lengthText(slots: number) {
  // A third period's length is what the other two leave of the day, and is negative when they
  // exceed it. It is written as 0 then.
  const length = Math.max(0, slots);
  const hours = Math.trunc(length / SLOTS_AN_HOUR);
  const minutes = (length % SLOTS_AN_HOUR) * SLOT_MINUTES;
  const hoursText = hours > 0 ? `${hours}${I18n.t('robot_hour')}` : '';
  // Minutes are dropped only after whole hours: 36 slots are "6Hour", while 0 slots still give
  // "0Minute" instead of an empty text.
  return hours > 0 && minutes === 0 ? hoursText : `${hoursText}${minutes}${I18n.t('robot_minute')}`;
}

/**
 * `text` turns a stored value into what is read, so the two may differ in unit: a `luxMin` of 15
 * is written "150Lux".
 */
type PlanOption = {
  title: TextKey;
  text(value: number): string;
  values: readonly number[];
  /** A level is set on a slider, which begins here. */
  lowestLevel?: number;
};

/**
 * In seconds, from 5 seconds to 2 hours.
 */
const HOLD_TIMES = [5, 30, 60, 180, 300, 600, 1200, 1800, 3600, 7200];
const PERCENTS = steps(0, 100);

const holdTime = (title: TextKey): PlanOption => ({ title, text: holdTimeText, values: HOLD_TIMES });
const standby = (title: TextKey): PlanOption => ({ title, text: percentText, values: PERCENTS, lowestLevel: 0 });
/**
 * Moves just the slider's beginning to 1; `values` still holds 0.
 */
const triggered = (title: TextKey): PlanOption => ({ ...standby(title), lowestLevel: 1 });

/**
 * The record's type demands an entry for each `OrvineOption`, so a new option won't compile until
 * it is described here.
 */
export const planOptions: Record<OrvineOption, PlanOption> = {
  detectionArea: { title: 'detection_area', text: percentText, values: steps(25, 100, 25) },
  t1NormalLevel: standby('time1_normal_level'),
  t2NormalLevel: standby('time2_normal_level'),
  t3NormalLevel: standby('time3_normal_level'),
  t1TriggerLevel: triggered('time1_trigger_level'),
  t2TriggerLevel: triggered('time2_trigger_level'),
  t3TriggerLevel: triggered('time3_trigger_level'),
  triggerTimeout: holdTime('trigger_timeout'),
  controlTimeout: holdTime('control_timeout'),
  luxTriggerLevel: triggered('lux_trigger_level'),
  luxTriggerTimeout: holdTime('lux_trigger_timeout'),
  luxMin: { title: 'lux_min', text: tens => `${10 * tens}Lux`, values: steps(1, 15) },
};

/** The label of a time of day and, where it can be one, of a length. */
export const planTimes: Record<PlanTime, { start: TextKey; length?: TextKey }> = {
  t1StartTime: { start: 'time1_start_time', length: 'time1_work_time' },
  t2StartTime: { start: 'time2_start_time', length: 'time2_work_time' },
  t3StartTime: { start: 'time3_start_time', length: 'time3_work_time' },
  luxStartTime: { start: 'lux_start_time' },
  luxEndTime: { start: 'lux_end_time' },
};

/**
 * Rests on the keys of `planTimes`: a name added there is taken for a time everywhere this is
 * asked.
 */
export const isTime = (name: PlanValue): name is PlanTime => name in planTimes;

/**
 * Together with `PHOTOCELL_VALUES` this names every `PlanValue` exactly once. The type doesn't
 * enforce that, so a new value has to be added to one of the lists by hand.
 */
export const MOTION_VALUES: readonly PlanValue[] = [
  'detectionArea',
  't1StartTime',
  't1NormalLevel',
  't1TriggerLevel',
  't2StartTime',
  't2NormalLevel',
  't2TriggerLevel',
  't3StartTime',
  't3NormalLevel',
  't3TriggerLevel',
  'triggerTimeout',
  'controlTimeout',
];

export const PHOTOCELL_VALUES: readonly PlanValue[] = [
  'luxStartTime',
  'luxEndTime',
  'luxTriggerLevel',
  'luxTriggerTimeout',
  'luxMin',
];
