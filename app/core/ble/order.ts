/** Comparators for lists of records. Ids that are texts count as numbers. */
const ascending =
  <Key extends string>(key: Key) =>
  (a: { [K in Key]?: number | string }, b: { [K in Key]?: number | string }) =>
    Number(a[key] ?? 0) - Number(b[key] ?? 0);

export const dataSort = ascending('sort');
export const roomIdSort = ascending('roomId');
export const groupIdSort = ascending('groupId');
