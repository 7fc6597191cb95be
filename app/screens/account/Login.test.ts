/*
 * Drives the Login screen against a test cloud or fixed answers, on a phone where another user is
 * logged in and four homes are stored. The tests follow what a login replaces, what a refused or
 * failed one must leave alone, and which server gets to see which user id. Theme 13 logs in at the
 * common cloud, theme 14 at a server whose address is typed into the form.
 */
import { ACCOUNT } from '../../../devcloud/accounts';
import { HttpUtils } from '../../cloud/HttpUtils';
import { ServerUrls } from '../../cloud/ServerUrls';
import { answerRequests, logIn, withCloud } from '../../cloud/testing';
import { decrypt } from '../../core/cipher';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { editHomes, readHomes } from '../../core/home/homes';
import { newHome } from '../../core/home/newHome';
import { SyncStorage } from '../../core/SyncStorage';
import { mountScreen } from '../../core/screen/testing';
import { joinHome } from '../../mesh/joinHome';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { Login } from './Login';

jest.mock('../../platform/broker');
jest.spyOn(console, 'warn').mockImplementation(() => {});

const cloud = withCloud();
const goBack = jest.fn();
const BEFORE = { name: 'before', id: 'the user before', pwd: '' };

function form(theme: string, fields: Partial<Login['state']> = {}) {
  constant.THEME_UID = theme;
  const screen = mountScreen(Login, undefined, { goBack });
  screen.setState({ name: ACCOUNT.name, password: ACCOUNT.pwd, ...fields });
  return screen;
}

const homeNames = () => readHomes().map(home => home.name);
const user = () => [SyncStorage.getText('phone'), decrypt(constant.TORNAVI_ID)];

beforeEach(() => {
  localStorage.clear();
  goBack.mockClear();
  said();
  recordCalls();
  logIn(BEFORE);
  const home = (name: string, details = {}) => newHome({ netId: name, name, password: '' }, details);
  // Three of these have a uuid, but only 'account' is marked isInAccount. The mark decides what a
  // login drops: 'joined' and 'lent' have to survive it.
  editHomes(homes =>
    homes.push(
      home('private'),
      home('joined', { uuid: '1111' }),
      home('lent', { uuid: 'h2' }),
      home('account', { uuid: 'h1', isInAccount: true }),
    ),
  );
  // The phone is in the very home that the login will drop, so the network has to be left as well.
  joinHome(readHomes()[3]);
  constant.HOME_LIST = [{ uuid: 'h1' }];
});

test.each([
  ['the network', 1],
  ['a network that is out of range', 2],
])("a login leaves %s, drops only the last account's homes and reads the new one's", async (_, status) => {
  // Recorded anew after the setup, so that the first entry belongs to the login and not to
  // joinHome.
  const calls = recordCalls();
  constant.JOIN_MESH = status;
  cloud.records.homes.push({ uid: 'h9', owner: ACCOUNT.id, name: 'Flat', devices: [], groups: [] });
  const screen = form('13');
  await Promise.all([screen.submit(), screen.submit()]);

  expect(user()).toEqual([ACCOUNT.name, ACCOUNT.id]);
  expect(SyncStorage.getText('token')).not.toContain(ACCOUNT.id);
  // The order counts: the network is left before anything kept for its home is cleared. Calls
  // after the fifth aren't compared.
  expect(calls.slice(0, 5)).toEqual([
    ['exitNet'],
    ['clearMeshGroupNameInfo', 'account'],
    ['clearStoreAll'],
    ['clearMeshGroupNameInfo', 'account'],
    ['clearFingerPrint', 'account'],
  ]);
  expect(homeNames()).toEqual(['private', 'joined', 'lent']);
  expect([SyncStorage.getText('using'), constant.UUID, constant.HOME_LIST]).toEqual(['', '', [{ uuid: 'h9' }]]);
  expect([screen.state.password, goBack.mock.calls.length]).toEqual(['', 1]);
});

test('a login whose home list fails ends with an empty one', async () => {
  cloud.faults = { '/api/home/v1': 500 };
  const listed = jest.fn();
  const listening = appEvents.addListener('home_list', listed);
  await form('13').submit();
  listening.remove();
  // The list of the user before, with h1, may not stay when the new one can't be read. Listeners
  // are still told once, and the screen still closes.
  expect([constant.HOME_LIST, listed.mock.calls.length, goBack.mock.calls.length]).toEqual([[], 1, 1]);
  expect(homeNames()).not.toContain('account');
});

// The addresses fail by a path, a user name, a port, a number above 255, a missing number and a
// dot at the end.
test.each([
  [{ name: ' ' }, 'name', 'please_input_phone'],
  [{ password: '' }, 'password', 'please_input_pwd'],
  [{ name: 'nobody' }, 'name', 'user_not_found'],
  [{ password: 'guess' }, 'password', 'user_pwd_error'],
  [{ ip: '' }, 'ip', 'gateway_tips1'],
  ...['a.test/x?', 'me@a.test', 'a.test:80', '256.1.1.1', '10.0.0', '10.0.0.1.'].map(
    ip => [{ ip }, 'ip', 'server_address_fault'] as const,
  ),
] as const)('%j is refused at its field, and changes nothing', async (fields, field, text) => {
  // The good address comes first, so that a row about another field gets past the address check,
  // and a row with its own ip replaces it.
  const screen = form('14', { ip: 'lights.example', ...fields });
  await screen.submit();
  expect(screen.state.fault).toEqual({ field, text });
  expect(user()).toEqual([BEFORE.name, BEFORE.id]);
  expect(ServerUrls.BASE_URL_NEW).toBe('http://cloud.test/');
});

// The last two rows each hold half of a login: a true result without an id, and an id with a false
// result. Both are needed.
test.each([
  [undefined, 'Please check the network!'],
  [{ body: { result: false, error: 'user is locked' } }, 'user is locked'],
  [{ body: { result: true } }, 'The login failed'],
  [{ body: { result: false }, headers: { 'tornavi-id': 'somebody' } }, 'The login failed'],
])('the answer %j is no login', async (answer, text) => {
  answerRequests(answer);
  await form('13').submit();
  expect([said(), ...user(), homeNames().length]).toEqual([text, BEFORE.name, BEFORE.id, 4]);
});

test("the customer's own server never learns another's id, and no other learns the one that it gave out", async () => {
  const sent = answerRequests({ body: { result: true, body: [] }, headers: { 'tornavi-id': 'own' } });
  await form('14', { ip: '10.0.0.7' }).submit();
  await HttpUtils.newPostJson(constant.HOME_SCENE_URL, {});
  // Here null means that the header wasn't sent, and '' that it was sent empty. The own server
  // sees no id before it has given one out, and 'own' goes back to that server alone.
  expect(sent.map(({ url, headers }) => [url, headers.get('Tornavi-Id')])).toEqual([
    ['http://10.0.0.7:443/api/login/v2', null],
    ['http://10.0.0.7:443/api/home/v1', 'own'],
    ['http://cloud.test/v4/homeScene', ''],
  ]);
  // Unlike a login in theme 13, this one keeps 'account' too.
  expect(homeNames()).toHaveLength(4);

  // Nor does it get the id of a later login elsewhere, when its theme returns.
  await form('13').submit();
  // After the second login the theme alone returns, and requests still go to cloud.test, not to
  // 10.0.0.7.
  appEvents.emit('change_theme', '14');
  expect(ServerUrls.BASE_URL_NEW).toBe('http://cloud.test/');
});
