import { encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { network } from '../platform/network';
import type { Shape } from '../platform/shapes';
import { type Method, type Reply, replyOf, request } from './request';
import { ServerUrls } from './ServerUrls';
import { userIdFor } from './userId';

const ATTEMPTS = 5;
const PAUSE = 5000;
const SCHOOL_LOGIN = '/api/school/v1/login';

const pause = () => new Promise(resolve => setTimeout(resolve, PAUSE));

function userHeader(path: string): Record<string, string> {
  if (path === SCHOOL_LOGIN) return {};
  const name = constant.REMOTE_THEME_UID.includes(constant.THEME_UID) ? 'Tornavi-Id' : 'Token_uid';
  return { [name]: userIdFor(ServerUrls.BASE_URL_NEW) };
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
): Promise<Reply<Fields> | undefined> {
  if (!ServerUrls.BASE_URL_NEW) return undefined;
  const given = Object.entries(data ?? {}).filter(([, value]) => value !== undefined);
  const query = method === 'GET' ? new URLSearchParams(given).toString() : '';
  const url = ServerUrls.BASE_URL_NEW + path.slice(1) + (query && `?${query}`);
  const options = {
    method,
    headers: userHeader(path),
    body: method === 'GET' ? undefined : data,
    timeout: 10_000,
  };
  for (let attempt = 1; attempt <= ATTEMPTS; attempt += 1) {
    if (attempt > 1) await pause();
    const { isConnected } = await network.read();
    if (!isConnected) continue;

    const answer = await request(url, options);
    if (answer?.ok) {
      const userId = path === SCHOOL_LOGIN && answer.headers.get('token_uid');
      if (userId) constant.TORNAVI_ID = encrypt(userId);
      return replyOf(answer.body, shape);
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
