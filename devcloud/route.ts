import * as v from 'valibot';
import type { Records } from './records';

/** A request, however it arrived. */
export type Request = {
  method: string;
  url: URL;
  headers: Headers;
  /** The body as it was sent. */
  text: string;
};

/** A request as a route gets it. */
export type Call = Request & {
  /** The values of the path's `:names`, and the query. */
  params: Record<string, string>;
  records: Records;
  /** Tells the other phones of a shared network about a change. */
  notify: (notice: Notice) => void;
};

export type Notice = { meshUid: string; fromPhone: string; message: object };

/** An answer that is more than a JSON text with status 200. */
export class Answer {
  constructor(
    readonly body: string | Uint8Array,
    readonly headers: Record<string, string>,
    readonly status = 200,
  ) {}
}

export const json = (body: unknown, headers = {}, status = 200) =>
  new Answer(JSON.stringify(body), { 'Content-Type': 'application/json;charset=UTF-8', ...headers }, status);

export const file = (body: string | Uint8Array, type: string) => new Answer(body, { 'Content-Type': type });

export class Refusal extends Error {
  constructor(
    message: string,
    readonly status: number,
  ) {
    super(message);
  }
}

/** Ends a request with an `error`. The servers refuse with status 200 whatever they understood. */
export function refuse(error: string, status = 200): never {
  throw new Refusal(error, status);
}

function checked<Shape extends v.GenericSchema>(shape: Shape, value: unknown): v.InferOutput<Shape> {
  const { success, output, issues } = v.safeParse(shape, value);
  // Names the field, never its value, which may be a password.
  return success ? output : refuse(`malformed: ${v.getDotPath(issues[0]) ?? 'request'}`, 400);
}

/** The fields of the body; a request that lacks one, or has one of another type, is refused. */
export const bodyOf = <Fields extends v.ObjectEntries>({ text }: Call, fields: Fields) =>
  checked(v.pipe(v.string(), v.parseJson(), v.object(fields)), text);

/** The same for the query. */
export const queryOf = <Fields extends v.ObjectEntries>({ params }: Call, fields: Fields) =>
  checked(v.object(fields), params);

export const filled = v.pipe(v.string(), v.nonEmpty());
export const whole = v.pipe(v.number(), v.integer());
export const macText = v.pipe(v.string(), v.regex(/^[0-9a-f]{2}(:[0-9a-f]{2}){5}$/i));

/** By method and path, such as "GET /v3/theme/:uid". A plain record is answered as JSON, nothing as `{}`. */
export type Routes = Record<string, (call: Call) => unknown>;

/** The values of a route's `:names` in a request; nothing when the request is for another route. */
export function match(route: string, { method, url }: Request): Record<string, string> | undefined {
  const wanted = route.split('/');
  const given = `${method} ${url.pathname}`.split('/');
  if (wanted.length !== given.length) return undefined;
  const params = Object.fromEntries(url.searchParams);
  for (const [index, part] of wanted.entries()) {
    if (part.startsWith(':') && given[index]) params[part.slice(1)] = decodeURIComponent(given[index]);
    else if (part !== given[index]) return undefined;
  }
  return params;
}
