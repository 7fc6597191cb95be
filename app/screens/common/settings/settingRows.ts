import type { PictureName } from '../../../core/theme/pictures';
import type { TextKey } from '../../../i18n/en';
import type { DayPeriod } from '../period/period';

/** What a page of settings is made of. A value that is missing hasn't been read yet. */
export type SettingRow = { label: TextKey; picture?: PictureName; isDisabled?: boolean } & (
  | { kind: 'value'; value?: string; note?: string; swatch?: string; press?: () => void }
  | { kind: 'switch'; isOn?: boolean; turn: (on: boolean) => void }
  | { kind: 'level'; percent?: number; min?: number; set: (percent: number, isFinal: boolean) => void }
  | { kind: 'name'; text: string; placeholder?: TextKey; fault?: string; type: (text: string) => void }
  | { kind: 'period'; period?: DayPeriod; followsSun?: boolean; set: (period: DayPeriod) => void }
  | { kind: 'action'; warns?: boolean; press: () => void }
);

export type SettingCard = { title?: TextKey; rows: SettingRow[] };

/** A card of the rows that apply. */
export const card = (rows: readonly (SettingRow | false)[], title?: TextKey): SettingCard => ({
  title,
  rows: rows.filter(row => row !== false),
});

/** A row that shows a value, or opens something, or both. */
export const valueRow = (label: TextKey, value?: string, press?: () => void, isDisabled?: boolean): SettingRow => ({
  kind: 'value',
  label,
  value,
  press,
  isDisabled,
});

export const linkRow = (label: TextKey, press: () => void, isDisabled?: boolean) =>
  valueRow(label, undefined, press, isDisabled);

export const switchRow = (
  label: TextKey,
  isOn: boolean | undefined,
  turn: (on: boolean) => void,
  isDisabled?: boolean,
): SettingRow => ({ kind: 'switch', label, isOn, turn, isDisabled });
