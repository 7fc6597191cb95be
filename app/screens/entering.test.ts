import { ACCOUNT } from '../../devcloud/accounts';
import { MqttClientUtil } from '../cloud/remote/MqttClientUtil';
import { MqttUtil } from '../cloud/remote/MqttUtil';
import { buildWith, logIn, withCloud } from '../cloud/testing';
import { constant } from '../core/constant';
import { homeFields } from '../core/constant/homeFields';
import { currentHome, editHomes, isDemoHome, readHomes } from '../core/home/homes';
import type { HomeEntry } from '../core/home/homeTypes';
import { newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import type { Routes } from '../core/screen/routes';
import { mountScreen } from '../core/screen/testing';
import { DemoHomeUtil } from '../devices/DemoHomeUtil';
import { enterClassroom } from '../editions/school/classroom';
import { leaveDemo } from '../mesh/demo/demoHome';
import { askToJoin, joinHome } from '../mesh/joinHome';
import { MeshUtil } from '../mesh/MeshUtil';
import { device } from '../mesh/testing';
import { openWebSocket } from '../platform/internet/webSocket';
import { meshEvents } from '../platform/mesh';
import { recordCalls } from '../platform/mesh/testing';
import { CreateHome } from './account/CreateHome';
import { Login } from './account/Login';
import { AddHome } from './networks/AddHome';
import { ScanQR } from './networks/codes/ScanQR';
import { NetDetails } from './networks/details/NetDetails';
import { forgetNetwork } from './networks/details/removeNetwork';
import { NetManagement } from './networks/NetManagement';
import { IN_REACH, OUT_OF_REACH } from './networks/networkRows';
import { Page1 } from './shell/home/Page1';
import { Splash } from './shell/Splash';

jest.mock('../platform/location', () => ({ currentPosition: async () => 'failed' }));
jest.mock('../platform/internet/webSocket');
jest.mock('../platform/broker');
jest.spyOn(console, 'warn').mockImplementation(() => {});

const cloud = withCloud();

const OLD = '11121314';
const NEXT = '15161718';
/** Both live in an account, and are shared. */
const account = (netId: string, more = {}) =>
  newHome(
    { netId, name: `Home ${netId}`, password: '1234' },
    { uuid: `home-${netId}`, meshUid: `mesh-${netId}`, accessMode: 'anonymous', themeUid: '13', ...more },
  );

const opened: { end(): void }[] = [];
const navigation = { navigate() {}, replace() {}, goBack() {}, popToTop() {} };
type Opened = { mounted(): void; end(): void };

function open<Params, S extends Opened>(Class: new (params: Params, stack: never) => S, params: NoInfer<Params>) {
  const screen = mountScreen(Class as never, params as never, navigation) as unknown as S;
  opened.push(screen);
  return screen;
}

/** The homes whose topics are open, and the networks whose push sockets are. */
const topics = new Set<string>();
const sockets = new Set<string>();

jest.spyOn(MqttClientUtil, 'mqttSubscribe').mockImplementation(topic => void topics.add(topic));
jest.spyOn(MqttClientUtil, 'mqttUnsubscribe').mockImplementation(topic => void topics.delete(topic));
jest.mocked(openWebSocket).mockImplementation((_, { Home_mesh_uid: mesh }) => {
  sockets.add(mesh);
  return { close: () => sockets.delete(mesh) } as unknown as WebSocket;
});

const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms);

function other(value: unknown) {
  if (typeof value === 'boolean') return !value;
  if (typeof value === 'number') return value + 5;
  return typeof value === 'string' ? 'old' : value;
}

/** In the old home, with every field as no home begins with it. */
function settleInOldHome() {
  joinHome(readHomes()[0]);
  MqttUtil.startRemoteTopic(constant.UUID);
  const spoilt = Object.entries(homeFields()).map(([name, value]) => [name, other(value)]);
  Object.assign(constant, Object.fromEntries(spoilt), {
    ...{ UUID: `home-${OLD}`, MESH_DEMO: 0, JOIN_MESH: 1, USING_NET: OLD, MESH_THEME_UID: '14' },
    ...{ PINGED_ROOMS: [3], DELETE_ALL_BTADDR: ['AA:01'], OTA_DATA: [{}], ALL_DEVICES: [device('AA:01', 62)] },
  });
  MeshUtil.initALLDevicesData(constant.ALL_DEVICES);
}

beforeEach(() => {
  jest.useFakeTimers();
  localStorage.clear();
  for (const open of [topics, sockets]) open.clear();
  recordCalls({ isStartService: 1, getPhoneMac: 'phone', getTheme: -1, getMeshType: -1 });
  buildWith({ PUSH_SERVER: 'ws://push.test/' });
  Object.assign(constant, { THEME_UID: '13', PHONE_IMEI: 'phone', HOME_LIST: [] });
  SyncStorage.putValue('themeUid', '13');
  SyncStorage.putValue('firstUsing', '1');
  logIn();
  editHomes(homes => homes.push(account(OLD), account(NEXT)));
  settleInOldHome();
});
afterEach(() => {
  for (const screen of opened.splice(0).reverse()) screen.end();
  jest.useRealTimers();
});

const details = (status: number): Routes['NetDetails'] => ({
  netId: NEXT,
  name: '',
  status,
  themeUid: '',
  accessMode: '',
});

async function create(state: Partial<AddHome['state']>) {
  const screen = open(AddHome, undefined);
  screen.setState({ netName: 'New', password: '0815', ...state });
  await screen.finish();
}

async function joinFound(...statuses: number[]) {
  constant.THEME_UID = '2';
  const screen = open(NetManagement, undefined);
  meshEvents.emit('onHomeidFound', [{ homeid: '77', name: 'Found', centralAddr: '' }]);
  await wait(0);
  for (const network of screen.state.others) if (network.netId === '77') screen.choose(network);
  screen.join('1234');
  await wait(0);
  for (const status of statuses) meshEvents.emit('onMeshStatus', status);
  meshEvents.emit('groupNameManagementGet', { groupList: [] });
  return screen;
}

function start(netId: string) {
  SyncStorage.putValue('using', netId);
  open(Splash, undefined);
}

function retry() {
  constant.JOIN_MESH = 2;
  open(Page1, undefined).retry();
}

function scan(home: HomeEntry) {
  cloud.records.shares.push({ uid: 'code', config: JSON.stringify(home) });
  open(ScanQR, undefined).seen('code');
}

function createInCloud() {
  const screen = open(CreateHome, undefined);
  screen.setState({ name: 'Flat' });
  return screen.create();
}

function logInAnew() {
  const screen = open(Login, undefined);
  screen.setState({ name: ACCOUNT.name, password: ACCOUNT.pwd });
  return screen.submit();
}

type Way = [name: string, go: () => unknown, entered: string | undefined];

test.each<Way>([
  ['the start', () => start(NEXT), `Home ${NEXT}`],
  ['the switcher', () => open(Page1, undefined).switchHome(readHomes()[1]), `Home ${NEXT}`],
  ['Retry', () => retry(), `Home ${OLD}`],
  ['Connect, in reach', () => open(NetDetails, details(IN_REACH)).connectNet(), `Home ${NEXT}`],
  ['Connect, out of reach', () => open(NetDetails, details(OUT_OF_REACH)).connectNet(), `Home ${NEXT}`],
  ['Remote', () => open(NetDetails, details(OUT_OF_REACH)).remoteNet(), `Home ${NEXT}`],
  ['a scanned home', () => scan(account('19191919')), 'Home 19191919'],
  ['a new private home', () => create({}), 'New'],
  ['a new public home', () => create({ isPublic: true }), 'New'],
  ['a home from a remote control', () => create({ shared: { homeid: '88', password: '0815' } }), 'New'],
  ['a new home in the cloud', () => createInCloud(), 'Flat'],
  ['a found network', () => joinFound(1), 'Found'],
  ['a found network that refuses the phone', async () => (await joinFound(9)).closeDialog(), `Home ${OLD}`],
  ['a classroom', () => enterClassroom({ netId: '1203', name: 'Class' }), 'Class'],
  ['the demo home', MeshUtil.saveDemo, 'Virtual experience'],
  ['the demo home by its name', () => create({ netName: 'Virtual Experience' }), 'Virtual experience'],
  ['the sample of the shops', DemoHomeUtil.saveDemo, 'Virtual experience'],
  ['the sample of the school', DemoHomeUtil.saveEducateDemo, 'Virtual experience'],
  ['the end of the demo home', () => [MeshUtil.saveDemo(), leaveDemo()], undefined],
  ['forgetting the network', () => forgetNetwork(OLD), undefined],
  ['a login', () => logInAnew(), undefined],
])('%s leaves nothing of the home before', async (_, go, name) => {
  await Promise.all([go(), wait(1000)]);
  const home = currentHome();
  expect(home?.name).toBe(name);
  const { ALL_DEVICES_UNITS: _none, ...expected } = homeFields(home);
  expect(Object.fromEntries(Object.keys(expected).map(field => [field, constant[field as 'UUID']]))).toEqual(expected);
  // Those of a sample are there at once.
  const units = home && isDemoHome(home) ? home.netData[0].devices.map(({ btAddr }) => btAddr) : [];
  expect(constant.ALL_DEVICES_UNITS.map(({ controlId }) => controlId)).toEqual(units);
  expect([...sockets]).toEqual(home?.accessMode === 'anonymous' ? [home.netData[0].meshUid] : []);

  await wait(3000);
  expect([...topics]).toEqual(topicsOf(home));
});

/** The mesh says nothing: a home that is in the cloud is looked for there. */
function topicsOf(home?: HomeEntry) {
  const isLookedFor = home && !isDemoHome(home) && home.uuid && constant.REMOTE_THEME_UID.includes(constant.THEME_UID);
  return isLookedFor ? [MqttUtil.REMOTE_TOPIC + home.uuid] : [];
}

test('a home without a theme has the default one, whatever is installed on the phone', async () => {
  SyncStorage.putValue('themeUid', '14');
  scan(account('19191919', { themeUid: '' }));
  await wait(1000);
  expect([currentHome()?.name, constant.MESH_THEME_UID, constant.LIGHT_GROUP_NUM]).toEqual(['Home 19191919', '2', 32]);
});

test('nothing of a network that has refused the phone is in force while its password is asked again', async () => {
  cloud.records.meshes.push({
    ...{ uid: 'theirs', meshId: '77', name: 'Found', pwd: '1234', themeUid: '8', accessMode: 'anonymous' },
    ...{ scenes: [{ sceneId: 1, name: 'Theirs', icon: 0, sort: 0 }], devices: [] },
  });
  const before = JSON.stringify(readHomes());
  await joinFound(9);
  expect([constant.UUID, constant.MESH_UID, constant.NET_AUTHORITY, [...sockets]]).toEqual(['', '', '', []]);
  await wait(5000);
  expect([JSON.stringify(readHomes()), constant.THEME_UID]).toEqual([before, '2']);
});

test('what the cloud tells late of a home is stored there, and changes nothing for the network that is joined next', async () => {
  const [old] = readHomes();
  editHomes(([home]) => {
    home.accessMode = '';
    home.netData[0].meshUid = '';
  });
  cloud.records.meshes.push({
    ...{ uid: 'late', meshId: OLD, name: old.name, pwd: '1234', themeUid: '13', accessMode: 'anonymous' },
    ...{ scenes: [], devices: [] },
  });
  joinHome(old);
  askToJoin(newHome({ netId: '77', name: 'Found', password: '1234' }));
  await wait(1000);
  expect([currentHome()?.netData[0].meshUid, constant.MESH_UID, constant.UUID, [...sockets]]).toEqual([
    'late',
    '',
    '',
    [],
  ]);
});

test('a network that refuses the phone leads back to the very sample that was on show', async () => {
  DemoHomeUtil.saveDemo();
  const sample = JSON.stringify(currentHome());
  const screen = await joinFound(9);
  screen.closeDialog();
  expect([JSON.stringify(currentHome()), constant.MESH_DEMO, constant.JOIN_MESH]).toEqual([sample, 1, 1]);
});
