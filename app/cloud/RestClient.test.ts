/*
 * Checks how requests to the API server v5 are repeated, addressed and given the user's name, and
 * how the customer's own server takes over and leaves again. answerRequests lays out the replies,
 * the last of which serves later requests too, and the mocked network.read decides whether the
 * phone is online. Attempts lie 5 s apart, so the clock is faked and has to be advanced before a
 * repeated request can end.
 */
import { encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { SyncStorage } from '../core/SyncStorage';
import { network } from '../platform/internet/network';
import { HomeMeshApi } from './HomeMeshApi';
import { RestClient } from './RestClient';
import { ServerUrls, useCustomServer } from './ServerUrls';
import './serverCopy';
import { answerRequests } from './testing';

jest.spyOn(console, 'warn').mockImplementation(() => {});
const connection = jest.spyOn(network, 'read');
/**
 * Only isConnected matters to the repeating; the other fields complete the shape.
 */
const online = (isConnected: boolean) => ({ isConnected, isWifi: false, ssid: '', bssid: '' });

beforeEach(() => {
  jest.useFakeTimers();
  connection.mockResolvedValue(online(true));
  ServerUrls.BASE_URL_NEW = 'https://v5.test/';
  Object.assign(constant, { UUID: 'home', THEME_UID: '2', TORNAVI_ID: encrypt('user 7') });
});

/** Lets a request run to its end, pauses included. */
const finish = async <Result>(request: Promise<Result>) => {
  // Five steps of 5 s outlast the four pauses that lie between five attempts.
  for (let pause = 0; pause < 5; pause += 1) await jest.advanceTimersByTimeAsync(5000);
  return request;
};

test('a failed reading is repeated until it is answered, five times at most', async () => {
  // No answer and a 404 both count as failures, so the third request is the one that succeeds.
  const sent = answerRequests(undefined, { status: 404 }, { body: { uid: 'home' } });
  expect(await finish(RestClient.get('/health'))).toEqual({ uid: 'home' });
  expect(sent).toHaveLength(3);

  // The single 404 is given to each attempt, and a DELETE is repeated just like a reading.
  const refused = answerRequests({ status: 404 });
  expect(await finish(RestClient.delete('/health'))).toBeUndefined();
  expect(refused).toHaveLength(5);
});

test('a creation is never sent twice, but waits for a connection', async () => {
  // The first creation leaves the phone and gets no answer. The server may have acted on it, so it
  // ends there with nothing.
  const sent = answerRequests(undefined, { body: { uid: 'new' } });
  expect(await finish(HomeMeshApi.createHome('Villa'))).toBeUndefined();
  expect(sent).toHaveLength(1);

  // Offline for one look only: the first attempt passes without a request, and the next, 5 s
  // later, sends the creation. With the one from before, that makes two.
  connection.mockResolvedValueOnce(online(false));
  expect(await finish(HomeMeshApi.createHome('Villa'))).toEqual({ uid: 'new' });
  expect(sent).toHaveLength(2);
});

test('homes are asked for by uid, whatever signs it holds', async () => {
  const sent = answerRequests({});
  await HomeMeshApi.getHomeMeshList('a/b');
  // A bare "/" in the uid would split the path into another segment.
  expect(sent[0].url).toBe('https://v5.test/api-home/v5/homes/a%2Fb/meshs?homeUid=a%2Fb');
});

test("changes of rooms and groups are repeated on the customer's own server", async () => {
  const sent = answerRequests({});
  // The theme under which the customer's own server is in use; the last test switches to it as
  // well.
  constant.THEME_UID = '14';
  const unit = { btAddr: 'AA:BB', unit: 2 };
  appEvents.emit('server_copy', { change: 'groupName', groupId: 170, name: 'Terrace' });
  appEvents.emit('server_copy', { change: 'groupGone', groupId: 170 });
  appEvents.emit('server_copy', { change: 'unitGroups', ...unit, groups: [0, 170] });
  appEvents.emit('server_copy', { change: 'unitJoins', ...unit, groupId: 170 });
  appEvents.emit('server_copy', { change: 'unitLeaves', ...unit, groupId: 170 });
  // The events return nothing to wait for, and each request first awaits the network state.
  // Advancing by 0 ms lets those promises run before `sent` is compared.
  await jest.advanceTimersByTimeAsync(0);

  const home = 'https://v5.test/api-home/v5/homes/home';
  const groupsOfUnit = `${home}/meshs/devices/bdAddr/AA:BB/units/unit/2/groups`;
  expect(sent.map(({ method, url, body }) => [method, url, body])).toEqual([
    ['PUT', `${home}/groups/groupId/170`, { name: 'Terrace' }],
    ['DELETE', `${home}/groups/groupId/170`, { homeUid: 'home', groupId: 170 }],
    ['PUT', groupsOfUnit, { groupIds: [0, 170] }],
    ['POST', groupsOfUnit, { groupId: 170 }],
    ['DELETE', `${groupsOfUnit}/groupId/170`, {}],
  ]);
});

test('the user is named in the header that the theme asks for, and the school gets its own token alone', async () => {
  // Each answer carries the token header, but only the one to the login is read for it. The
  // request to /health right after the login therefore still names the user.
  const sent = answerRequests({ headers: { Token_uid: 'teacher' } });
  await RestClient.get('/health');
  constant.THEME_UID = '13';
  await RestClient.get('/health');
  await RestClient.post('/api/school/v1/login', { password: 'secret' });
  await RestClient.get('/health');
  await RestClient.get('/api/school/v1/rooms');
  // The rows follow the calls: the first theme, theme 13, the login without any name, an ordinary
  // path after it, and a school path with the token.
  expect(sent.map(({ headers }) => [headers.get('Token_uid'), headers.get('Tornavi-Id')])).toEqual([
    ['user 7', null],
    [null, 'user 7'],
    [null, null],
    [null, 'user 7'],
    ['teacher', null],
  ]);
});

test("a customer's own server takes over homes and account, not the configuration", async () => {
  // Remembered because the configuration address has to come out unchanged.
  const before = constant.PID_CID_URL;
  useCustomServer('10.0.0.7');
  expect([ServerUrls, constant.GET_HOME_LIST, constant.PID_CID_URL]).toEqual([
    { BASE_URL_NEW: 'http://10.0.0.7:443/', URL_REMOTE: 'mqtt://10.0.0.7:1444', GATE_WAY_IP: '10.0.0.7' },
    'http://10.0.0.7:443/api/home/v1',
    before,
  ]);
});

test("the customer's own server comes and goes with its theme", () => {
  // Stored before the event, since the change of theme takes the server's address from here.
  SyncStorage.putValue('ipData', '10.0.0.8');
  SyncStorage.putValue('phone', 'me');
  appEvents.emit('change_theme', '14');
  expect(ServerUrls.BASE_URL_NEW).toBe('http://10.0.0.8:443/');
  appEvents.emit('change_theme', '2');
  // Checks all three at once: it fails if even one of them still holds the customer's address
  // after the theme has gone.
  expect([ServerUrls.BASE_URL_NEW, ServerUrls.URL_REMOTE, constant.BIND_GATEWAY]).not.toContainEqual(
    expect.stringContaining('10.0.0'),
  );
});
