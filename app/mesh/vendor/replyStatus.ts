import type { Bytes } from '../../platform/mesh/contract';

// The second byte of most vendor answers

/** A write was done. */
export const DONE = 0;
/** A value follows. */
export const VALUE = 254;

/** The value in an answer; nothing when it holds none. */
export const readValue = (data: Bytes): Bytes | undefined => ((data[1] & 0xff) === VALUE ? data.slice(2) : undefined);
