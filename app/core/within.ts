/** The value, or the end of the range that it lies beyond. */
export const within = (value: number, [from, to]: readonly [number, number]) => Math.min(Math.max(value, from), to);
