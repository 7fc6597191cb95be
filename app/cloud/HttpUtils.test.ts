/*
 * Checks what HttpUtils sends, what it gives back on failure and what it writes to the log. Each
 * test lays out the answers with answerRequests, calls HttpUtils and then looks at the requests
 * collected in `sent`; the last answer serves later requests as well. The addresses and identities
 * live in the shared `constant`, which is filled again before each test because some tests change
 * it.
 */
import { encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { ProductConstant } from '../core/products/catalogue';
import { SyncStorage } from '../core/SyncStorage';
import { anyRecord } from '../platform/shapes';
import { HttpUtils } from './HttpUtils';
import { answerRequests } from './testing';

/**
 * Silenced, but still recorded: the calls are compared below, and cleared before each test so that
 * none counts twice.
 */
const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});

beforeEach(() => {
  localStorage.clear();
  warn.mockClear();
  Object.assign(constant, {
    BASE_URL: 'https://api.test/',
    PID_CID_URL: 'https://config.test/v3/productInfos',
    HOME_MESH_URL: 'https://config.test/v4/homeMesh',
    HOME_SCENE_URL: 'https://config.test/v4/homeScene',
    HOME_DEVICE_URL: 'https://config.test/v4/homeDevice',
    BIND_GATEWAY: 'https://api.test/v3/gwHome',
    UNBIND_GATEWAY: 'https://api.test/api/iot/v1/gw/unbind',
    PHONE_IMEI: 'phone',
    MESH_UID: 'mesh',
    UUID: 'home',
    NET_AUTHORITY: '',
  });
});

test('a failure gives nothing, and the log holds neither the query nor what was answered', async () => {
  // The first request gets a status of 500, the other two get no answer at all.
  answerRequests({ status: 500, body: { pwd: 'secret' } }, undefined);
  expect(await HttpUtils.newGet('https://config.test/v4/homeMesh?pwd=secret', anyRecord)).toBeUndefined();
  expect(await HttpUtils.newGet('https://config.test/v3/a', anyRecord)).toBeUndefined();
  expect(await HttpUtils.newGet('https://config.test/v3/b', anyRecord)).toBeUndefined();
  // Three failures leave two lines, because a host that stays silent is reported once and not for
  // each path.
  expect(warn.mock.calls).toEqual([
    ['cloud: GET https://config.test/v4/homeMesh answered 500'],
    ['cloud: https://config.test does not answer'],
  ]);
});

test('a request is given up after its time', async () => {
  jest.useFakeTimers();
  // This fetch never answers and ends only through the abort signal, so without a timeout the
  // reply would stay pending.
  globalThis.fetch = (_, options) =>
    new Promise((_resolve, reject) => {
      options?.signal?.addEventListener('abort', () => reject(new Error('aborted')));
    });
  const reply = HttpUtils.newGet('https://slow.test/', anyRecord);
  // Exactly the time that requests to the configuration server are given.
  jest.advanceTimersByTime(2500);
  expect(await reply).toBeUndefined();
  jest.useRealTimers();
});

test('without a server nothing is sent and nothing is said', async () => {
  // The path has no host in front, so there is nowhere to send it.
  const sent = answerRequests({});
  expect(await HttpUtils.newGet('v3/productInfos', anyRecord)).toBeUndefined();
  expect([sent, warn.mock.calls]).toEqual([[], []]);
});

test('posts name the phone and the current network, except where the server or the caller names them otherwise', async () => {
  const sent = answerRequests({});
  await HttpUtils.newPostJson(constant.HOME_SCENE_URL, { sceneId: 256 });
  await HttpUtils.newPostJson(constant.HOME_MESH_URL, { name: 'Villa' });
  // The caller's fields are spread after the defaults, so "other" replaces "mesh" while the phone
  // is still added.
  await HttpUtils.newPut(constant.HOME_MESH_URL, { homeMeshUid: 'other' });
  expect(sent.map(({ method, body }) => [method, body])).toEqual([
    ['POST', { sceneId: 256, deviceUid: 'phone', homeMeshUid: 'mesh' }],
    ['POST', { name: 'Villa' }],
    ['PUT', { deviceUid: 'phone', homeMeshUid: 'other' }],
  ]);
});

test('a reading names the user, and logs out when it is refused', async () => {
  // A result of false gives nothing but keeps the login; only the 403 that follows ends it.
  const sent = answerRequests({ body: { result: false } }, { status: 403 });
  constant.TORNAVI_ID = encrypt('user 7');
  SyncStorage.putValue('phone', 'me');
  expect(await HttpUtils.get('https://api.test/api/home/v1', anyRecord)).toBeUndefined();
  expect(sent[0].headers.get('Tornavi-Id')).toBe('user 7');
  expect(SyncStorage.getText('phone')).toBe('me');
  expect(await HttpUtils.get('https://api.test/api/home/v1', anyRecord)).toBeUndefined();
  expect(SyncStorage.getText('phone')).toBe('');
});

test('an unknown product has the catalogue downloaded, once for all who ask meanwhile', async () => {
  // Kept for a comparison by identity, which shows that the catalogue was not replaced, even by an
  // equal one.
  const before = ProductConstant.ALL_PID_CID;
  // In order: an error beside a row, an empty list, and one usable product. Only the last may
  // replace the catalogue.
  const sent = answerRequests(
    { body: { error: 'busy', productInfoS: [{}] } },
    { body: { productInfoS: [] } },
    {
      body: { productInfoS: [{ productId: 7, companyId: 1, deviceType: '1984' }] },
    },
  );
  await HttpUtils.getCidPidInfo();
  await HttpUtils.getCidPidInfo();
  expect(ProductConstant.ALL_PID_CID).toBe(before);

  // Both events come before the download ends, so the second joins the first although it names
  // another product.
  appEvents.emit('unknown_product', { pid: 7, cid: 1 });
  appEvents.emit('unknown_product', { pid: 8, cid: 1 });
  await HttpUtils.getCidPidInfo();
  // Two from the direct calls above and a single one for both events and the call after them.
  expect(sent).toHaveLength(3);
  expect(ProductConstant.ALL_PID_CID.size).toBe(1);
});

test('a gateway is bound only after it has been freed', async () => {
  SyncStorage.putValue('using', '12345678');
  // The refusal answers the first attempt, which therefore stops after one request. The second
  // answer serves both the freeing and the binding of the next attempt.
  const sent = answerRequests({ body: { result: false } }, { body: { result: true } });
  await HttpUtils.bindGateWay('AA:BB');
  expect(sent).toHaveLength(1);
  await HttpUtils.bindGateWay('AA:BB');
  expect(sent.slice(1).map(({ url, body }) => [url, body])).toEqual([
    [constant.UNBIND_GATEWAY, { gwBtAddress: 'AA:BB' }],
    [constant.BIND_GATEWAY, { gwBdAddr: 'AA:BB', homeUid: 'home', meshId: '12345678' }],
  ]);
});

test('only a home with a copy in the cloud has its devices removed there', async () => {
  // NET_AUTHORITY is still empty here, so deleteDevice returns before it builds an address.
  const sent = answerRequests({});
  await HttpUtils.deleteDevice('AA:BB');
  expect(sent).toEqual([]);
  // Unescaped, the "&" would end the homeUid early and begin another parameter; it has to arrive
  // as a%2Fb%26c.
  Object.assign(constant, { NET_AUTHORITY: 'anonymous', UUID: 'a/b&c' });
  await HttpUtils.deleteDevice('AA:BB');
  expect(sent[0].url).toBe('https://config.test/v4/homeDevice/bdAddr/AA:BB?homeUid=a%2Fb%26c&meshId=mesh');
});
