import { twoDigits } from '../numberTexts';

/** Local time of so many seconds since 1970, "2026-07-05 09:03:00". */
export function formatDateByDate(seconds: number) {
  const date = new Date(seconds * 1000);
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':');
  return `${day} ${time}`;
}

/** The local time now, in the same form. */
export const formatDate = () => formatDateByDate(Date.now() / 1000);

/** The local year of so many seconds since 1970. */
export const formatDateByDateGetYear = (seconds: number) => new Date(seconds * 1000).getFullYear();
