import { Platform } from 'react-native';
import * as v from 'valibot';
import { isRecord, readAs, type Shape, text } from '../platform/shapes';

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

export type Options = {
  method?: Method;
  headers?: Record<string, string>;
  /** Sent as JSON text. */
  body?: unknown;
  /** In ms. */
  timeout?: number;
};

export type Answer = {
  ok: boolean;
  status: number;
  headers: Headers;
  /** What its JSON text holds; nothing when it isn't JSON. */
  body: unknown;
};

/** What most servers answer; an `error` tells what was refused. */
export type Reply<Fields = unknown> = Partial<Fields> & { error?: string };

/** An id, which is of no use when it is empty. */
export const filledText: Shape<string> = v.pipe(text, v.nonEmpty());

/**
 * A body as a reply: a refusal is its `error` alone, and anything else has the shape or counts as no answer. Without a
 * shape its fields are left to the caller.
 */
export function replyOf<Fields>(body: unknown, shape?: Shape<Fields>): Reply<Fields> | undefined {
  if (!isRecord(body)) return undefined;
  const { error, ...fields } = body;
  if (error) return { error: typeof error === 'string' ? error : JSON.stringify(error) } as Reply<Fields>;
  return (shape ? readAs(shape, fields, 'cloud: a reply') : fields) as Reply<Fields> | undefined;
}

const readJson = (content: string): unknown => {
  try {
    return JSON.parse(content);
  } catch {
    return undefined;
  }
};

/** The server itself has to answer, not the phone's memory of an earlier answer. Browsers have an option for that. */
const uncached: Record<string, string> = Platform.OS === 'web' ? {} : { 'Cache-Control': 'no-cache' };

const silentServers = new Set<string>();

/**
 * Sends one request. Nothing comes back when no answer came in time, or when the build has no such server.
 * The log never names what was asked or answered, which may hold passwords, and names a silent server only once.
 */
export async function request(url: string, options: Options = {}): Promise<Answer | undefined> {
  const { method = 'GET', headers, body, timeout = 30_000 } = options;
  const server = /^https?:\/\/[^/]+/.exec(url)?.[0];
  if (!server) return undefined;

  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeout);
  try {
    const response = await fetch(url, {
      method,
      cache: 'no-store',
      headers: { 'Content-Type': 'application/json;charset=UTF-8', ...uncached, ...headers },
      body: body === undefined ? undefined : JSON.stringify(body),
      signal: abort.signal,
    });
    const { ok, status } = response;
    const answer = { ok, status, headers: response.headers, body: readJson(await response.text()) };
    silentServers.delete(server);
    if (!ok) console.warn(`cloud: ${method} ${url.split('?')[0]} answered ${status}`);
    return answer;
  } catch {
    if (!silentServers.has(server)) console.warn(`cloud: ${server} does not answer`);
    silentServers.add(server);
    return undefined;
  } finally {
    clearTimeout(timer);
  }
}

/** Writes values into an address, escaped; the colons of device addresses stay. */
export const address = (parts: TemplateStringsArray, ...values: (string | number)[]) =>
  String.raw({ raw: parts }, ...values.map(value => encodeURIComponent(value).replaceAll('%3A', ':')));
