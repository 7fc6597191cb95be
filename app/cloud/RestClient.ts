import { decrypt, encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { network } from '../platform/network';
import { type Method, type Reply, request } from './request';
import { ServerUrls } from './ServerUrls';

const ATTEMPTS = 5;
const PAUSE = 5000;
const SCHOOL_LOGIN = '/api/school/v1/login';

const pause = () => new Promise(resolve => setTimeout(resolve, PAUSE));

function userHeader(path: string): Record<string, string> {
  if (path === SCHOOL_LOGIN) return {};
  const name = constant.REMOTE_THEME_UID.includes(constant.THEME_UID) ? 'Tornavi-Id' : 'Token_uid';
  return { [name]: decrypt(constant.TORNAVI_ID) };
}

/**
 * Sends a request to the API server v5, and again when it failed. A POST is repeated only while the phone has no
 * connection: once it has left the phone, the server may have acted on it. Nothing comes back when all attempts failed.
 */
async function ajax<Fields>(method: Method, path: string, data?: object): Promise<Reply<Fields> | undefined> {
  if (!ServerUrls.BASE_URL_NEW) return undefined;
  const query = method === 'GET' ? new URLSearchParams(Object.entries(data ?? {})).toString() : '';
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
      return answer.body as Reply<Fields>;
    }
    if (method === 'POST') return undefined;
  }
  return undefined;
}

/** The API server v5. Each path begins with "/"; `data` is the query of a GET and the JSON body of the others. */
export const RestClient = {
  get: <Fields>(path: string, data?: object) => ajax<Fields>('GET', path, data),
  post: <Fields>(path: string, data?: object) => ajax<Fields>('POST', path, data),
  put: <Fields>(path: string, data?: object) => ajax<Fields>('PUT', path, data),
  delete: <Fields>(path: string, data?: object) => ajax<Fields>('DELETE', path, data),
};
