import { I18n } from '../core/I18n';
import { network } from '../platform/internet/network';
import type { Shape } from '../platform/shapes';
import { type CloudServer, currentServer } from './cloudHome';
import { type Answer, type Method, type Reply, replyOf, request } from './request';

const ATTEMPTS = 5;
const PAUSE = 5000;
const SCHOOL = '/api/school/v1/';
const SCHOOL_LOGIN = `${SCHOOL}login`;

/** Of the last school login. It is never stored, and goes to the school's paths alone. */
let schoolToken = '';

const pause = () => new Promise(resolve => setTimeout(resolve, PAUSE));

function userHeader(path: string, { user }: CloudServer): Record<string, string> {
  if (path === SCHOOL_LOGIN) return {};
  if (path.startsWith(SCHOOL)) return { Token_uid: schoolToken };
  return user;
}

/** A login that brings no token has failed, whatever else it says. */
function takeLogin<Fields>({ headers }: Answer, reply: Reply<Fields> | undefined) {
  if (!reply || reply.error) return reply;
  schoolToken = headers.get('token_uid') ?? '';
  return schoolToken ? reply : ({ error: I18n.t('login_failed') } as Reply<Fields>);
}

/**
 * Sends a request to the API server v5, and again when it failed. A POST is repeated only while the phone has no
 * connection: once it has left the phone, the server may have acted on it. Nothing comes back when all attempts failed.
 */
export async function ajax<Fields>(
  method: Method,
  path: string,
  data?: object,
  shape?: Shape<Fields>,
  server = currentServer(),
): Promise<Reply<Fields> | undefined> {
  if (!server.url) return undefined;
  const given = Object.entries(data ?? {}).filter(([, value]) => value !== undefined);
  const query = method === 'GET' ? new URLSearchParams(given).toString() : '';
  const url = server.url + path.slice(1) + (query && `?${query}`);
  const options = {
    method,
    headers: userHeader(path, server),
    body: method === 'GET' ? undefined : data,
    timeout: 10_000,
  };
  for (let attempt = 1; attempt <= ATTEMPTS; attempt += 1) {
    if (attempt > 1) await pause();
    const { isConnected } = await network.read();
    if (!isConnected) continue;

    const answer = await request(url, options);
    if (answer?.ok) {
      const reply = replyOf(answer.body, shape);
      return path === SCHOOL_LOGIN ? takeLogin(answer, reply) : reply;
    }
    if (method === 'POST') return undefined;
  }
  return undefined;
}

/** The API server v5. Each path begins with "/"; `data` is the query of a GET and the JSON body of the others. */
export const RestClient = {
  get: <Fields>(path: string, data?: object, shape?: Shape<Fields>) => ajax('GET', path, data, shape),
  post: <Fields>(path: string, data?: object, shape?: Shape<Fields>) => ajax('POST', path, data, shape),
  put: <Fields>(path: string, data?: object, shape?: Shape<Fields>) => ajax('PUT', path, data, shape),
  delete: <Fields>(path: string, data?: object, shape?: Shape<Fields>) => ajax('DELETE', path, data, shape),
};
