import { seededRandom } from './seededRandom';

export { seededRandom };

type Random = ReturnType<typeof seededRandom>;

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

const STRANGERS = [undefined, null, 'x', 7, true, [], [null], {}];

/** A copy in which one field, at any depth, is missing, null or of another type. */
export function spoilt(value: unknown, random: Random, mayBeMissing = true): unknown {
  const keys = typeof value === 'object' && value !== null ? Object.keys(value) : [];
  if (keys.length === 0 || random(6) === 0) {
    const others = STRANGERS.filter(other => kindOf(other) !== kindOf(value) && (mayBeMissing || other !== undefined));
    return others[random(others.length)];
  }
  const key = keys[random(keys.length)];
  const copy = (Array.isArray(value) ? [...value] : { ...(value as object) }) as Record<string, unknown>;
  // A table without one of its ids isn't spoilt: it says that this is gone
  copy[key] = spoilt(copy[key], random, !/^\d+$/.test(key));
  return copy;
}
