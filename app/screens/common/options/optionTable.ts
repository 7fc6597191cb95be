import type { Wheel } from '../../../components/dialogs/WheelSheet';
import { I18n } from '../../../core/I18n';
import type { PictureName } from '../../../core/theme/pictures';

export type Option<Value = number> = {
  name: string;
  value: Value;
  /** A second, smaller line. */
  note?: string;
  picture?: PictureName;
  /** Neighbours with the same number share a card. */
  card?: number;
};

/** A whole number is typed. */
export type CustomField = {
  kind: 'field';
  /** "Customize" when absent. */
  label?: string;
  /** Asks for the number: stands in the empty field, and below one that holds none in range. */
  hint: string;
  unit?: string;
  min?: number;
  max?: number;
};

/** A number is set on wheels, in a sheet. */
export type CustomWheels = {
  kind: 'wheels';
  /** Of the sheet; the list's own when absent. */
  title?: string;
  wheels: readonly Wheel[];
  text: (value: number) => string;
};

/** All that one list of options has of its own. */
export type OptionTable<Value = number> = {
  title: string;
  options: readonly Option<Value>[];
  /** What is in force: ticked, or else shown in the custom row. */
  value?: Value;
  /** When the choice is handed on: at Done (when absent), at the tap, or however the screen closes. */
  answers?: 'done' | 'tap' | 'closing';
  /** The screen doesn't leave after its answer: it offers a copy, say, or shows another table. */
  stays?: boolean;
  /** Done without a choice just leaves, in place of asking for one. */
  optional?: boolean;
  /** Any number of rows can be ticked; these are at first. */
  several?: readonly Value[];
  /** A last row for a number of the user's own. */
  custom?: Value extends number ? CustomField | CustomWheels : never;
  /** Why Done refuses a value, if it does. */
  faultOf?: (value: Value) => string | undefined;
  /** A field above the rows narrows them down by name. */
  search?: boolean;
  /** Of every row that has none of its own. */
  picture?: PictureName;
};

/** Options that are named after their values. */
export const optionsOf = <Value>(values: readonly Value[], nameOf: (value: Value) => string): Option<Value>[] =>
  values.map(value => ({ name: nameOf(value), value }));

/** From `first` to `last`, both included. */
export const steps = (first: number, last: number, step = 1) =>
  Array.from({ length: Math.floor((last - first) / step) + 1 }, (_, count) => first + count * step);

/** The wheels of a time in seconds. */
export const timeWheels = (largest: 'hour' | 'minute'): Wheel[] =>
  [
    { unit: I18n.t('hour'), step: 3600, count: 60 },
    { unit: I18n.t('minute'), step: 60, count: 60 },
    { unit: I18n.t('second'), name: I18n.t('seconds'), step: 1, count: 60 },
  ].slice(largest === 'hour' ? 0 : 1);
