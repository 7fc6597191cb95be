/** Numbers are written one way everywhere, and one that hasn't been read doesn't look like 0. */

export const UNKNOWN = '–';

const withUnit = (unit: string) => (value: number | undefined) => (value === undefined ? UNKNOWN : `${value}${unit}`);

export const percentText = withUnit('%');
export const kelvinText = withUnit('K');
export const signalText = withUnit(' dBm');
export const degreesText = withUnit('°');

/** "2 / 5" */
export const countText = (done: number, total: number) => `${done} / ${total}`;

export const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0');

/** Minutes after midnight as "06:30". */
export const clockText = (minutes: number) => `${twoDigits(minutes / 60)}:${twoDigits(minutes % 60)}`;
