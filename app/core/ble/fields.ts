import type { Bytes } from '../../platform/mesh/contract';
import { byte2int, byte2intBe, byte2short, byte2shortBe, byteArrayToFloat } from './bytes';

/**
 * What devices answer is read by tables of fields in wire order. Such a table knows how long its message is, so that
 * one that was cut off, or answers something else, is never taken for values.
 */
export type Field<Value> = {
  /** In bytes. */
  readonly length: number;
  readonly read: (bytes: Bytes, at: number) => Value;
};

export const uint8: Field<number> = { length: 1, read: (bytes, at) => bytes[at] & 0xff };
export const uint16: Field<number> = { length: 2, read: byte2short };
export const int32: Field<number> = { length: 4, read: byte2int };
export const uint16Be: Field<number> = { length: 2, read: byte2shortBe };
export const int32Be: Field<number> = { length: 4, read: byte2intBe };

/** A device that doesn't know a value tells no number. */
export const float32: Field<number | undefined> = {
  length: 4,
  read(bytes, at) {
    const value = byteArrayToFloat(bytes, at);
    return Number.isFinite(value) ? value : undefined;
  },
};

/** One behind the other. */
export function fields<Values extends object>(table: { [Name in keyof Values]-?: Field<Values[Name]> }): Field<Values> {
  const entries = Object.entries<Field<unknown>>(table);
  return {
    length: entries.reduce((sum, [, { length }]) => sum + length, 0),
    read(bytes, start) {
      let at = start;
      const values = entries.map(([name, field]) => {
        const value = field.read(bytes, at);
        at += field.length;
        return [name, value];
      });
      return Object.fromEntries(values);
    },
  };
}

/** A field behind so many bytes that say nothing. */
export const after = <Value>(skipped: number, field: Field<Value>): Field<Value> => ({
  length: skipped + field.length,
  read: (bytes, at) => field.read(bytes, at + skipped),
});

/** As many as the message holds, but at least `least`. Nothing can stand behind them. */
export const list = <Value>(item: Field<Value>, least = 0): Field<Value[]> => ({
  length: least * item.length,
  read: (bytes, start) =>
    Array.from({ length: Math.floor((bytes.length - start) / item.length) }, (_, place) =>
      item.read(bytes, start + place * item.length),
    ),
});

/** A field that stands for something else. */
export const as = <From, To>(field: Field<From>, turn: (value: From) => To): Field<To> => ({
  length: field.length,
  read: (bytes, at) => turn(field.read(bytes, at)),
});

/** Reads a whole message; nothing when it is too short. */
export const reader =
  <Value>(field: Field<Value>) =>
  (bytes: Bytes): Value | undefined =>
    bytes.length < field.length ? undefined : field.read(bytes, 0);
