import { ACCOUNT } from '../../devcloud/accounts';
import { Cloud } from '../../devcloud/Cloud';
import { emptyRecords } from '../../devcloud/records';
import { settingsFor } from '../../devcloud/settings';
import { encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { endpointsOf } from '../core/constant/endpoints';
import { SyncStorage } from '../core/SyncStorage';
import { settings } from '../core/settings';
import { useBuiltInServers } from './ServerUrls';

type Given = { status?: number; body?: unknown; headers?: Record<string, string> };

/**
 * Stands in for every server: answers the requests of a test in order, the last answer again and again; undefined
 * means that no connection is made. The result lists what was sent as [method, address, body].
 */
export function answerRequests(...answers: (Given | undefined)[]) {
  const sent: { method?: string; url: string; body?: unknown; headers: Headers }[] = [];
  globalThis.fetch = async (url, { method, body, headers } = {}) => {
    sent.push({ method, url: String(url), body: body && JSON.parse(String(body)), headers: new Headers(headers) });
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    if (!answer) throw new TypeError('Network request failed');
    return new Response(JSON.stringify(answer.body ?? {}), { status: answer.status ?? 200, headers: answer.headers });
  };
  return sent;
}

/** Makes the app one that was built with these settings. */
export function buildWith(given: Partial<typeof settings>) {
  Object.assign(constant, endpointsOf(Object.assign(settings, given)));
  useBuiltInServers();
}

/**
 * Gives each test of a file an empty development cloud, which answers its requests to any host. No socket is opened,
 * so fake timers work; there is no broker and no push notice.
 */
export function withCloud() {
  const cloud = new Cloud();
  beforeEach(() => {
    Object.assign(cloud, { records: emptyRecords(), faults: {} });
    buildWith({ ...settingsFor('cloud.test'), PUSH_SERVER: '', MQTT_BROKER: '', LOG_BROKER: '' });
    constant.PHONE_IMEI ||= 'phone';
    globalThis.fetch = async (url, { method = 'GET', headers, body, signal } = {}) => {
      const request = { method, url: new URL(String(url)), headers: new Headers(headers), text: String(body ?? '') };
      const answer = cloud.answer(request);
      if (answer) return new Response(answer.body as BodyInit, answer);
      return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(new Error('Aborted'))));
    };
  });
  return cloud;
}

/** As after a login to the development cloud. */
export function logIn({ name, id } = ACCOUNT) {
  constant.TORNAVI_ID = encrypt(id);
  SyncStorage.putValue('phone', name);
}
