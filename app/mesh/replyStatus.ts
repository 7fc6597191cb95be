import type { Bytes } from '../platform/mesh/contract';

// The second byte of most vendor answers

/** A write was done. */
export const isDone = (data: Bytes) => data[1] === 0;

/** What follows the status of an answer to a read; nothing when it holds no value. */
export const readValue = (data: Bytes): Bytes | undefined => ((data[1] & 0xff) === 254 ? data.slice(2) : undefined);
