import * as v from 'valibot';

/**
 * What the shapes of all doors are made of. Devices and servers of many ages speak to the app, so they are generous:
 * fields that nobody knows do no harm, a number may come as a text, and null says the same as nothing.
 */

export type Shape<Value = unknown> = v.GenericSchema<unknown, Value>;
export type Shaped<S extends Shape> = v.InferOutput<S>;

const finite = v.custom<number>(Number.isFinite);

/** A value that is right as it stands skips the shape. Nearly all are, and a large home has tens of thousands. */
const unless = <Value>(isRight: (input: unknown) => boolean, shape: Shape<Value>): Shape<Value> => ({
  ...shape,
  '~run': (dataset, config) =>
    isRight(dataset.value) ? { typed: true, value: dataset.value as Value } : shape['~run'](dataset, config),
});

export const number = unless(Number.isFinite, v.pipe(v.string(), v.decimal(), v.toNumber(), finite));

export const text = unless(input => typeof input === 'string', v.pipe(finite, v.toString()));

/** True or false, also as 1 or 0. */
export const flag = unless(input => typeof input === 'boolean', v.pipe(number, v.toBoolean()));

/** A number, for which true and false stand as 1 and 0. */
export const bit = unless(Number.isFinite, v.union([number, v.pipe(v.boolean(), v.toNumber())]));

export const numbers: Shape<number[]> = v.array(number);

/** `AA:BB:CC:DD:EE:FF` */
export const addressText: Shape<string> = v.pipe(v.string(), v.regex(/^[\da-f]{2}(?::[\da-f]{2}){5}$/i));

/** An id as the key of a table. */
export const idText = v.pipe(v.string(), v.regex(/^-?\d+$/));

/** A field that may be missing. */
export const maybe = <Value>(shape: Shape<Value>) =>
  v.optional(
    v.pipe(
      v.nullable(shape),
      v.transform(value => value ?? undefined),
    ),
  );

/** A field that has this value when it is missing. */
export const orElse = <Value>(shape: Shape<Value>, absent: NoInfer<Value> & {}) =>
  v.nullish(shape, absent) as Shape<Value>;

/** A field that counts as missing when it is spoilt. */
export const ifGood = <Value>(shape: Shape<Value>) => v.optional(v.fallback(v.optional(shape), undefined));

/** A field that has its usual value when it is missing or spoilt. */
export const orUsual = <Value>(shape: Shape<Value>, usual: NoInfer<Value> & {}) =>
  v.fallback(shape, usual) as Shape<Value>;

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Valibot's own objects and records take a list for one. */
export const anyRecord = v.custom<Record<string, unknown>>(isRecord);

/** A table that is taken whole or not at all: what it lacks may be removed. Of lists, `v.array` does the same. */
export const wholeTable = <Value>(key: v.GenericSchema<string>, value: Shape<Value>): Shape<Record<string, Value>> =>
  v.pipe(anyRecord, v.record(key, value));

/** A list whose bad entries are left out. */
export const goodOnes = <Value>(item: Shape<Value>): Shape<Value[]> =>
  v.pipe(
    v.custom<unknown[]>(Array.isArray),
    v.transform(items => {
      const good: Value[] = [];
      for (const input of items) {
        const result = v.safeParse(item, input);
        if (result.success) good.push(result.output);
      }
      return good;
    }),
  );

/** The same, and empty when there is no list. */
export const listOf = <Value>(item: Shape<Value>): Shape<Value[]> => v.fallback(goodOnes(item), () => []);

/** A table whose bad entries are left out. */
export const goodEntries = <Value>(key: Shape<string>, value: Shape<Value>): Shape<Record<string, Value>> =>
  v.pipe(
    anyRecord,
    v.transform(table => {
      const good: Record<string, Value> = {};
      for (const name of Object.keys(table)) {
        const result = v.safeParse(value, table[name]);
        if (result.success && v.is(key, name) && name !== '__proto__') good[name] = result.output;
      }
      return good;
    }),
  );

/** The JSON text of a shape, or the value itself where somebody has parsed it already. */
export const json = <Value>(shape: Shape<Value>): Shape<Value> =>
  v.pipe(
    v.unknown(),
    v.rawTransform(({ dataset: { value }, addIssue, NEVER }) => {
      try {
        return typeof value === 'string' ? JSON.parse(value) : value;
      } catch {
        addIssue();
        return NEVER;
      }
    }),
    shape,
  );

/**
 * What came in, if it has the shape. Otherwise the log tells of `what` and the field at fault, and never of a value: it
 * may be a password.
 */
export function checked<Value>(shape: Shape<Value>, input: unknown, what: string): { value: Value } | undefined {
  const result = v.safeParse(shape, input, { abortEarly: true });
  if (result.success) return { value: result.output };
  const field = v.getDotPath(result.issues[0]);
  console.warn(`${what} could not be read${field ? `, at ${field}` : ''}`);
  return undefined;
}

/** The same for a shape whose value is never `undefined`. */
export const readAs = <Value>(shape: Shape<Value>, input: unknown, what: string) => checked(shape, input, what)?.value;
