/** The lowest id of a range that is still free; nothing when all are taken. Stored ids may be texts. */
export function freeId(taken: readonly (number | string)[], first: number, last: number): number | undefined {
  const ids = new Set(taken.map(Number));
  for (let id = first; id <= last; id += 1) {
    if (!ids.has(id)) return id;
  }
  return undefined;
}
