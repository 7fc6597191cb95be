import type { Period } from '../../../components/controls/TimePicker';
import { I18n } from '../../../core/I18n';
import { clockText } from '../../../core/numberTexts';
import type { ActiveLimitEntry } from '../../../platform/mesh/contract';

/** As devices number them. */
export const PeriodKind = { ALL_DAY: 0, CUSTOM: 1, DAY: 2, NIGHT: 3 } as const;

/** The part of the day in which something holds. The times count only for a custom one; the wheels open on them. */
export type DayPeriod = Period & { kind: number };

export type Window = [startHour: number, startMinute: number, endHour: number, endMinute: number];

export const allDay: DayPeriod = { kind: PeriodKind.ALL_DAY, startHour: 0, startMinute: 0, endHour: 0, endMinute: 0 };

const timesOf = ({ startHour, startMinute, endHour, endMinute }: Period): Window => [
  startHour,
  startMinute,
  endHour,
  endMinute,
];

/** Four times, of which all zeros mean the whole day. */
export function periodBetween(...window: Window): DayPeriod {
  const [startHour, startMinute, endHour, endMinute] = window;
  const kind = window.some(Boolean) ? PeriodKind.CUSTOM : PeriodKind.ALL_DAY;
  return { kind, startHour, startMinute, endHour, endMinute };
}

/** Of a rule that a lamp keeps for a sensor. */
export const periodOfRule = (rule: ActiveLimitEntry): DayPeriod => ({
  ...periodBetween(...timesOf(rule)),
  kind: rule.type & 0xf,
});

/** The `type` of the rule for a sensor's unit. */
export const ruleType = (unitIndex: number, { kind }: DayPeriod) => (unitIndex << 4) | kind;

/** What is sent: zeros, unless the period is a custom one. */
export const windowOf = (period: DayPeriod) => timesOf(period.kind === PeriodKind.CUSTOM ? period : allDay);

/** "All day", "Day", "Night" or "08:30--20:00". */
export function periodText({ kind, startHour, startMinute, endHour, endMinute }: DayPeriod) {
  if (kind === PeriodKind.CUSTOM) {
    return `${clockText(60 * startHour + startMinute)}--${clockText(60 * endHour + endMinute)}`;
  }
  if (kind === PeriodKind.DAY) return I18n.t('day_time');
  return I18n.t(kind === PeriodKind.NIGHT ? 'night' : 'all_day');
}
