import * as v from 'valibot';

/**
 * What the shapes of all doors are made of. Devices and servers of many ages speak to the app, so they are generous:
 * fields that nobody knows do no harm, a number may come as a text, and null says the same as nothing.
 */

export type Shape<Value = unknown> = v.GenericSchema<unknown, Value>;
export type Shaped<S extends Shape> = v.InferOutput<S>;

type Glance = (input: unknown) => boolean;

/**
 * Nearly every value is right as it stands, and a large home has tens of thousands. So a shape may have a glance, which
 * says yes only to what the shape would hand on unchanged; records and lists that pass at a glance aren't taken apart.
 */
const glances = new WeakMap<Shape, Glance>();

const glanceOf = (shape: Shape): Glance => glances.get(shape) ?? (() => false);

function withGlance<S extends Shape>(glance: Glance, shape: S): S {
  glances.set(shape, glance);
  return shape;
}

const asItIs = v.any();

const unless = <Value>(isRight: Glance, shape: Shape<Value>): Shape<Value> =>
  withGlance(
    isRight,
    v.lazy(input => (isRight(input) ? asItIs : shape)),
  );

/** What passes a test, and nothing else. */
export const only = <Value>(test: Glance): Shape<Value> => withGlance(test, v.custom<Value>(test));

const finite = v.custom<number>(Number.isFinite);

export const number = unless(Number.isFinite, v.pipe(v.string(), v.decimal(), v.toNumber(), finite));

/** An id or a level of 16 bits, which some phones hand on with a sign. */
export const word = unless(
  input => Number.isFinite(input) && Number(input) >= 0,
  v.pipe(
    number,
    v.transform(value => (value < 0 ? value & 0xffff : value)),
  ),
);

/** Half of a character that takes two places: no address of a server can hold it. */
const HALF = /[\ud800-\udfff]/gu;

/** A text that came as one. */
export const string = v.pipe(
  v.string(),
  v.transform(given => given.replace(HALF, '\ufffd')),
);

export const text = unless(
  input => typeof input === 'string' && input.search(HALF) < 0,
  v.union([string, v.pipe(finite, v.toString())]),
);

/** A name. Of a long one devices may keep only the beginning, and cut within a character. */
export const name = unless(
  input => glanceOf(text)(input) && !String(input).endsWith('\ufffd'),
  v.pipe(
    text,
    v.transform(given => given.replace(/\ufffd+$/, '')),
  ),
);

/** True or false, also as 1 or 0. */
export const flag = unless(input => typeof input === 'boolean', v.pipe(number, v.toBoolean()));

/** A number, for which true and false stand as 1 and 0. */
export const bit = unless(Number.isFinite, v.union([number, v.pipe(v.boolean(), v.toNumber())]));

const ADDRESS = /^[\da-f]{2}(?::[\da-f]{2}){5}$/i;

/** `AA:BB:CC:DD:EE:FF` */
export const addressText = only<string>(input => typeof input === 'string' && ADDRESS.test(input));

/** An id as the key of a table. */
export const idText = v.pipe(v.string(), v.regex(/^-?\d+$/));

function absentOr(shape: Shape): Glance {
  const isRight = glanceOf(shape);
  return input => input === undefined || isRight(input);
}

/** A field that may be missing. */
export const maybe = <Value>(shape: Shape<Value>) =>
  withGlance(
    absentOr(shape),
    v.optional(
      v.pipe(
        v.nullable(shape),
        v.transform(value => value ?? undefined),
      ),
    ),
  );

/** A field that has this value when it is missing. */
export const orElse = <Value>(shape: Shape<Value>, absent: NoInfer<Value> & {}) =>
  withGlance(glanceOf(shape), v.nullish(shape, absent) as Shape<Value>);

/** A field that counts as missing when it is spoilt. */
export const ifGood = <Value>(shape: Shape<Value>) =>
  withGlance(absentOr(shape), v.optional(v.fallback(v.optional(shape), undefined)));

/** A field that has its usual value when it is missing or spoilt. */
export const orUsual = <Value>(shape: Shape<Value>, usual: NoInfer<Value> & {}) =>
  withGlance(glanceOf(shape), v.fallback(shape, usual) as Shape<Value>);

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Valibot's own objects and records take a list for one. */
export const anyRecord = only<Record<string, unknown>>(isRecord);

/** JSON can name a prototype, whose unchecked fields a copy of the record would inherit. */
const isPlain = (value: unknown): value is Record<string, unknown> =>
  isRecord(value) && !Object.hasOwn(value, '__proto__');

/** A record of which a home has hundreds. It keeps the fields that nobody knows. */
export function record<Entries extends Record<string, Shape>>(entries: Entries) {
  const fields = Object.entries(entries).map(([key, shape]) => ({ key, isRight: glanceOf(shape) }));
  return unless(
    input => isPlain(input) && fields.every(({ key, isRight }) => isRight(input[key])),
    v.pipe(anyRecord as Shape, v.looseObject(entries) as Shape<Shaped<v.ObjectSchema<Entries, undefined>>>),
  );
}

/** A table that is taken whole or not at all: what it lacks may be removed. */
export const wholeTable = <Value>(key: v.GenericSchema<string>, value: Shape<Value>): Shape<Record<string, Value>> =>
  v.pipe(anyRecord, v.record(key, value));

function listOfRight(item: Shape): Glance {
  const isRight = glanceOf(item);
  return input => Array.isArray(input) && input.every(isRight);
}

/** A list that is taken whole or not at all. */
export const wholeList = <Value>(item: Shape<Value>): Shape<Value[]> => unless(listOfRight(item), v.array(item));

export const numbers = wholeList(number);

/** A list whose bad entries are left out. */
export const goodOnes = <Value>(item: Shape<Value>): Shape<Value[]> =>
  unless(
    listOfRight(item),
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
    ),
  );

/** The same, and empty when there is no list. */
export const listOf = <Value>(item: Shape<Value>): Shape<Value[]> =>
  withGlance(
    listOfRight(item),
    v.fallback(goodOnes(item), () => []),
  );

/** A table whose bad entries are left out. */
export function goodEntries<Value>(key: Shape<string>, value: Shape<Value>): Shape<Record<string, Value>> {
  const [isKey, isValue] = [glanceOf(key), glanceOf(value)];
  return unless(
    input => isPlain(input) && Object.keys(input).every(name => isKey(name) && isValue(input[name])),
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
    ),
  );
}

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
