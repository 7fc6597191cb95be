/*
 * Turns a timer's days and time into the text that the app shows. A day is its index in DAY_NAMES,
 * 0 for Sunday, and an empty list means once. whenText joins what repeatText and timeText make,
 * but leaves the days out for a timer that runs once.
 */
import type { TimerTime, Weekdays } from '../../core/home/timerTypes';
import { I18n } from '../../core/I18n';
import { twoDigits } from '../../core/numberTexts';
import type { TextKey } from '../../i18n/en';

export const DAY_NAMES: readonly TextKey[] = [
  'sunday',
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
];

export const EVERY_DAY: Weekdays = [...DAY_NAMES.keys()];

/** The repeats that have a name of their own. */
export const REPEATS: readonly { name: TextKey; days: Weekdays }[] = [
  { name: 'execution_once', days: [] },
  { name: 'every_day', days: EVERY_DAY },
  { name: 'working_day', days: [1, 2, 3, 4, 5] },
  { name: 'week_day', days: [0, 6] },
];

export function repeatText(days: Weekdays) {
  // Compares the days in their order: [0, 6] finds its name, while [6, 0] would be listed day by
  // day.
  const named = REPEATS.find(repeat => repeat.days.join() === days.join());
  return named ? I18n.t(named.name) : days.map(day => I18n.t(DAY_NAMES[day])).join(' · ');
}

/** "7:05" */
export const timeText = ({ hour, minute }: TimerTime) => `${hour}:${twoDigits(minute)}`;

const NOON = 12;

/** "Every day Afternoon 13:05" */
export function whenText(time: TimerTime) {
  const moment = `${I18n.t(time.hour < NOON ? 'morning' : 'afternoon')} ${timeText(time)}`;
  return time.days.length > 0 ? `${repeatText(time.days)} ${moment}` : moment;
}
