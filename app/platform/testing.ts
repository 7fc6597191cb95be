import { seededRandom } from './seededRandom';

export { seededRandom };

type Random = ReturnType<typeof seededRandom>;

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

/** Half of a character. It is a text, but no address can hold it. */
const HALF = '\ud800';

// The last one can't be made a text.
const STRANGERS: readonly unknown[] = [undefined, null, 'x', HALF, 7, true, [], [null], {}, { toString: 1 }];

/** A copy in which one field, at any depth, is missing, null, half a character or of another type. */
export function spoilt(value: unknown, random: Random, mayBeMissing = true): unknown {
  const keys = typeof value === 'object' && value !== null ? Object.keys(value) : [];
  if (keys.length === 0 || random(6) === 0) {
    const others = STRANGERS.filter(
      other => (other === HALF || kindOf(other) !== kindOf(value)) && (mayBeMissing || other !== undefined),
    );
    return others[random(others.length)];
  }
  const key = keys[random(keys.length)];
  const copy = (Array.isArray(value) ? [...value] : { ...(value as object) }) as Record<string, unknown>;
  // A table without one of its ids isn't spoilt: it says that this is gone
  copy[key] = spoilt(copy[key], random, !/^\d+$/.test(key));
  return copy;
}
