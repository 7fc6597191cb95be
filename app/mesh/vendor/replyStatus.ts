import { after, type Field, reader } from '../../core/ble/fields';
import type { Bytes } from '../../platform/mesh/contract';

// The second byte of most vendor answers

/** A write was done. */
export const DONE = 0;
/** A value follows. */
export const VALUE = 254;

/** Reads the value of an answer; nothing for one that holds none, or not the whole of it. */
export function valueReader<Value>(value: Field<Value>) {
  const read = reader(after(2, value));
  return (data: Bytes) => ((data[1] & 0xff) === VALUE ? read(data) : undefined);
}
