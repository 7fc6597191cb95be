import { answerRequests } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentHome, editHomes, isDemoHome, readHomes } from '../../core/home/homes';
import { newHome } from '../../core/home/newHome';
import { SyncStorage } from '../../core/SyncStorage';
import { toast } from '../../core/screen/ToastUtil';
import { mountScreen } from '../../core/screen/testing';
import { meshEvents } from '../../platform/mesh';
import { recordCalls } from '../../platform/mesh/testing';
import { AddHome } from './AddHome';

jest.mock('../../platform/location', () => ({ currentPosition: async () => ({ longitude: 13.4, latitude: 52.5 }) }));
jest.spyOn(console, 'warn').mockImplementation(() => {});

const navigate = jest.fn();
let calls: ReturnType<typeof recordCalls>;
let screen: AddHome;

const oldHome = newHome({ netId: '11121314', name: 'Home', password: '1234' });

/** Opens the screen for somebody who is in their first home. */
function open() {
  screen?.end();
  screen = mountScreen(AddHome, undefined, { navigate });
}

beforeEach(() => {
  localStorage.clear();
  calls = recordCalls();
  navigate.mockClear();
  toast.set(undefined);
  editHomes(homes => homes.push(oldHome));
  SyncStorage.putValue('using', '11121314');
  SyncStorage.putValue('themeUid', '2');
  Object.assign(constant, {
    ...{ JOIN_MESH: 1, MESH_DEMO: 0, THEME_UID: '2', NET_AUTHORITY: 'anonymous', MESH_UID: 'old' },
    ...{ HOME_MESH_LOCATION_URL: 'https://config.test/v4/homeMeshLocation', PHONE_IMEI: 'phone' },
    ...{ HOME_MESH_URL: 'https://config.test/v4/homeMesh', HOME_SCENE_URL: 'https://config.test/v4/homeScene' },
  });
  open();
});
afterEach(() => screen.end());

test('a private home needs no more than a password', () => {
  const access: string[][] = [];
  const subscription = appEvents.addListener('join_mesh', () =>
    access.push([constant.NET_AUTHORITY, constant.MESH_UID]),
  );
  screen.setState({ password: '0815' });
  screen.toggleRoom(0);
  screen.finish();
  subscription.remove();

  const home = currentHome();
  const [net] = home?.netData ?? [];
  expect(home).toMatchObject({ name: 'My home', accessMode: 'private', themeUid: '2' });
  expect(net.rooms.filter(({ roomId }) => roomId < 32).map(({ name }) => name)).toEqual([
    'All devices',
    'Master bedroom',
    'Dining hall',
  ]);
  expect(calls.slice(0, 3)).toEqual([
    ['exitNet'],
    ['clearMeshGroupNameInfo', '11121314'],
    ['switchNet', net.netId, '0815', 'My home', true],
  ]);
  expect(access).toEqual([['', '']]);
  expect(navigate).toHaveBeenCalledWith('Main');

  open();
  expect(screen.state.netName).toBe('My home 2');
});

test.each([
  ['', '1234', 'Please enter a name'],
  ['Home', '1234', 'Network already exists'],
  ['Villa', '123', 'Please enter a 4-digit password'],
])('the name "%s" with the password %s is refused', async (netName, password, reason) => {
  screen.setState({ netName, password });
  await screen.finish();
  expect(screen.state.fault?.text).toBe(reason);
  expect([readHomes().length, calls, navigate.mock.calls]).toEqual([1, [], []]);
});

test('the name of the demo home opens it', async () => {
  screen.setState({ netName: 'Virtual Experience ', password: '1234' });
  await screen.finish();
  expect(readHomes().map(isDemoHome)).toEqual([false, true]);
  expect(constant.MESH_DEMO).toBe(1);
});

describe('the network of a remote control', () => {
  const take = (homeid: string, password: string) => {
    screen.listenToRemote();
    screen.takeShared();
    expect(toast.value?.text).toBe('Please choose');
    meshEvents.emit('onHomeidShareRecv', { homeid, password });
    screen.takeShared();
    return screen.finish();
  };

  test('becomes a home with its own password', async () => {
    await take('16171819', '123456');
    expect(currentHome()?.netData[0]).toMatchObject({
      name: 'Remote Network16171819',
      netId: '16171819',
      password: '123456',
    });
  });

  test('is refused when it is stored already', async () => {
    await take('11121314', '1234');
    expect(screen.state.fault?.text).toBe('Network already exists');
    expect(readHomes()).toHaveLength(1);
  });
});

describe('a public home', () => {
  const create = () => {
    screen.setState({ netName: 'Villa', password: '1234', isPublic: true });
    return screen.finish();
  };

  test('gets its id from the cloud, and its first scenes there', async () => {
    const sent = answerRequests(
      { body: { meshId: '20202020', uid: 'place' } },
      { body: { uid: 'villa' } },
      { body: {} },
    );
    const done = create();
    expect(screen.backPressed()).toBe(true);
    create();
    await done;
    expect(sent.map(({ method, url, body }) => [method, url.split('/v4/')[1], body])).toEqual([
      ['POST', 'homeMeshLocation', { deviceUid: 'phone', location: '13.4 52.5' }],
      [
        'POST',
        'homeMesh',
        {
          ...{ deviceUid: 'phone', name: 'Villa', pwd: '1234', homeLocationMeshUid: 'place', meshId: '20202020' },
          ...{ themeUid: '2', accessMode: 'anonymous' },
        },
      ],
      ...[256, 257].flatMap(sceneId => [
        ['POST', 'homeScene', { sceneId, deviceUid: 'phone', homeMeshUid: 'villa' }],
        ['PUT', 'homeScene', expect.objectContaining({ sceneId, homeMeshUid: 'villa' })],
      ]),
    ]);
    expect(currentHome()).toMatchObject({
      accessMode: 'anonymous',
      netData: [{ netId: '20202020', meshUid: 'villa', name: 'Villa' }],
    });
    expect(constant.NET_AUTHORITY).toBe('anonymous');
    expect(navigate.mock.calls).toEqual([['Main']]);
  });

  test.each([
    ['no answer', [undefined], 'Please check the network!'],
    ['a refusal', [{ body: { meshId: '2', uid: 'place' } }, { body: { error: 'Too many' } }], 'Too many'],
  ])('%s leaves everything as it was, to be tried again', async (_, answers, reason) => {
    answerRequests(...answers);
    await create();
    expect(toast.value?.text).toBe(reason);
    expect([currentHome()?.name, readHomes().length, calls, screen.backPressed()]).toEqual(['Home', 1, [], false]);
  });
});
