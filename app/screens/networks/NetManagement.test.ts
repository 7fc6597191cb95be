import { Platform } from 'react-native';
import { ServerUrls } from '../../cloud/ServerUrls';
import { answerRequests } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { currentHome, editHomes, editNet, readHomes } from '../../core/home/homes';
import { newHome } from '../../core/home/newHome';
import { RequestPermissionUtil } from '../../core/RequestPermissionUtil';
import { SyncStorage } from '../../core/SyncStorage';
import type { Navigation } from '../../core/screen/Screen';
import { toast } from '../../core/screen/ToastUtil';
import { builtInThemes } from '../../core/theme/builtInThemes';
import { storeTheme } from '../../core/theme/themes';
import { joinHome } from '../../mesh/joinHome';
import { meshEvents } from '../../platform/mesh';
import { mesh } from '../../platform/mesh/simulated/testing';
import { world } from '../../platform/mesh/simulated/world';
import { recordCalls } from '../../platform/mesh/testing';
import { Page1 } from '../shell/home/Page1';
import { forgetNetwork } from './details/removeNetwork';
import { NetManagement } from './NetManagement';

const HOME = { netId: '11121314', name: 'Home', password: '1234' };
const OFFICE = { netId: '19191919', name: 'Office', password: '1234' };

const navigate = jest.fn();
const navigation = { navigate } as unknown as Navigation;

let screen: NetManagement;
/** The home tab lies below and hears the mesh for the whole app. */
let tab: Page1;

/** Opens the list for somebody who has these homes and is in the first. */
async function open(...homes: (typeof HOME)[]) {
  editHomes(stored => stored.push(...homes.map(home => newHome(home))));
  tab = new Page1(undefined, navigation);
  tab.mounted();
  const [first] = readHomes();
  if (first) joinHome(first);
  await mesh.answers();
  screen = new NetManagement(undefined, navigation);
  screen.mounted();
  screen.focused();
  await mesh.answers();
  navigate.mockClear();
}

function choose(name: string) {
  const row = screen.state.others.find(network => network.name === name);
  if (!row) throw new Error(`${name} isn't listed`);
  screen.choose(row);
}

const listed = () => screen.state.others.map(({ name, status }) => [name, status]);
const joined = () => constant.JOIN_MESH === 1 && currentHome()?.name;

beforeEach(() => {
  localStorage.clear();
  mesh.start();
  toast.set(undefined);
  Object.assign(constant, { JOIN_MESH: 0, MESH_DEMO: 0, THEME_UID: '2', HOME_LIST: [] });
});
afterEach(() => {
  screen.end();
  tab.end();
});

describe('the list', () => {
  test('has the network in use, stored ones and those that can be joined', async () => {
    await open(OFFICE, HOME);
    expect(screen.state.current).toMatchObject({ name: 'Office', status: 1 });
    expect(listed().slice(0, 3)).toEqual([
      ['Home', 2],
      ['Workshop', 0],
      ['Cottage', 0],
    ]);
    meshEvents.emit('onHomeidFound', []);
    expect(listed()).toEqual([['Home', 3]]);
  });

  test('is looked for again once Android has let the app look around', async () => {
    jest.replaceProperty(Platform, 'OS', 'android');
    const ask = jest.spyOn(RequestPermissionUtil, 'requestPermission').mockResolvedValue();
    const calls = recordCalls();
    await open();
    expect(ask).toHaveBeenCalledTimes(1);
    expect(calls.filter(([name]) => name === 'scanNet')).toHaveLength(2);
    jest.restoreAllMocks();
  });

  test('shows what the cloud knows of a network, asked once', async () => {
    await open(HOME);
    constant.HOME_MESH_URL = 'https://config.test/v4/homeMesh';
    const sent = answerRequests(
      { body: { name: 'Shop', themeUid: 3, accessMode: 'anonymous', uid: 'm1' } },
      { body: { error: 'unknown' } },
    );
    SyncStorage.putValue('themeUid', '4');
    const found = ['77', '78'].map(homeid => ({ homeid, name: 'null', centralAddr: 'AA:01' }));
    meshEvents.emit('onHomeidFound', found);
    expect(screen.state.others).toMatchObject([{ name: 'Network77', themeUid: '4' }, { name: 'Network78' }]);
    await new Promise(resolve => setTimeout(resolve));
    meshEvents.emit('onHomeidFound', [...found].reverse());
    expect(screen.state.others).toMatchObject([
      { name: 'Network78', themeUid: '4', accessMode: '' },
      { name: 'Shop', themeUid: '3', accessMode: 'anonymous', meshUid: 'm1' },
    ]);
    expect(sent.map(({ url }) => url.split('homeMesh')[1])).toEqual([
      '/meshId/77?deviceUid=&bdAddr=AA:01',
      '/meshId/78?deviceUid=&bdAddr=AA:01',
    ]);
  });

  test.each([
    ['Villa', 'Villa'],
    ['null', 'Home'],
  ])('a network that reports the name %s is called %s', async (reported, name) => {
    await open(HOME);
    meshEvents.emit('onHomeidFound', [{ homeid: HOME.netId, name: reported, centralAddr: '' }]);
    expect([screen.state.current?.name, currentHome()?.name, tab.state.homeName]).toEqual([name, name, name]);
  });

  test('in a theme that lives in the cloud has the networks of the account, and stores them', async () => {
    await open(HOME);
    constant.THEME_UID = '13';
    constant.HOME_LIST = [{ uuid: 'h1' }];
    ServerUrls.BASE_URL_NEW = 'https://api.test/';
    const mesh1 = { uid: 'm1', meshId: '5', name: 'Flat', pwd: '4321' };
    answerRequests({ body: { meshs: [mesh1, { ...mesh1, uid: 'm2', meshId: '6', name: 'Garage' }] } });
    for (const _ of [1, 2]) {
      screen.refresh();
      await new Promise(resolve => setTimeout(resolve, 5));
    }
    expect(listed()).toEqual([
      ['Flat', 3],
      ['Garage', 3],
    ]);
    expect(readHomes().map(({ name, uuid }) => [name, uuid])).toEqual([
      ['Home', ''],
      ['Flat', 'h1'],
      ['Garage', 'h1'],
    ]);
    expect(readHomes()[1].netData[0]).toMatchObject({ meshUid: 'm1', netId: '5', password: '4321' });
  });

  test('there also has the homes that never were in the account, but none that has left it', async () => {
    await open(HOME, OFFICE, { ...OFFICE, netId: '5', name: 'Sold' });
    editHomes(homes => Object.assign(homes[2], { isInAccount: true }));
    Object.assign(constant, { THEME_UID: '13', HOME_LIST: [{ uuid: 'h1' }] });
    ServerUrls.BASE_URL_NEW = 'https://api.test/';
    answerRequests({ body: { meshs: [{ uid: 'm1', meshId: '6', name: 'Flat', pwd: '4321' }] } });
    screen.refresh();
    await new Promise(resolve => setTimeout(resolve, 5));
    expect(listed()).toEqual([
      ['Office', 3],
      ['Flat', 3],
    ]);
  });

  test("knows a home that was joined by its password as the account's own", async () => {
    await open(HOME);
    editNet((_, home) => Object.assign(home, { uuid: '1111', authority: 'other', accessMode: '' }));
    Object.assign(constant, { THEME_UID: '13', HOME_LIST: [{ uuid: 'h1' }] });
    ServerUrls.BASE_URL_NEW = 'https://api.test/';
    answerRequests({ body: { meshs: [{ uid: 'm1', meshId: HOME.netId, name: 'Home', pwd: '1234' }] } });
    screen.refresh();
    await new Promise(resolve => setTimeout(resolve, 5));
    const [home, ...others] = readHomes();
    expect(others).toEqual([]);
    expect(home).toMatchObject({
      uuid: 'h1',
      authority: 'manage',
      isInAccount: true,
      netData: [{ meshUid: 'm1', uuid: 'h1' }],
    });
    expect(constant).toMatchObject({ UUID: 'h1', MESH_UID: 'm1', NET_AUTHORITY: 'anonymous' });
  });

  test('asks again for the homes of an account that didn’t tell them at the start', async () => {
    await open(HOME);
    Object.assign(constant, { THEME_UID: '13', GET_HOME_LIST: 'https://api.test/homes' });
    ServerUrls.BASE_URL_NEW = 'https://api.test/';
    SyncStorage.putValue('phone', 'somebody');
    const meshs = [{ uid: 'm1', meshId: '5', name: 'Flat' }];
    answerRequests({ body: { result: true, body: [{ uuid: 'h1' }] } }, { body: { meshs } });
    screen.refresh();
    await new Promise(resolve => setTimeout(resolve, 5));
    expect(listed()).toEqual([['Flat', 3]]);
  });
});

describe('a stored network', () => {
  test('shows its details', async () => {
    await open(OFFICE, HOME);
    choose('Home');
    expect(navigate).toHaveBeenCalledWith('NetDetails', expect.objectContaining({ netId: HOME.netId, status: 2 }));
  });
});

describe('a found network', () => {
  test('becomes a home with its own rooms', async () => {
    await open(OFFICE);
    choose('Home');
    screen.join('1234');
    // Still from the network that the phone leaves
    meshEvents.emit('groupNameManagementGet', { groupList: [{ groupId: 9, name: 'Canteen', version: 1 }] });
    expect(readHomes()).toHaveLength(1);
    await mesh.answers();

    expect(joined()).toBe('Home');
    const rooms = currentHome()?.netData[0].rooms.filter(({ roomId }) => roomId < 32);
    expect(rooms?.map(({ name }) => name).sort()).toEqual([
      'All devices',
      'Bedroom',
      'Kitchen',
      'Living room',
      'Office',
    ]);
    expect(navigate.mock.calls).toEqual([['Main']]);
  });

  test('that refuses the password can be tried again, and leaves the home before the current one', async () => {
    await open(OFFICE);
    choose('Home');
    screen.join('123');
    expect(screen.state).toMatchObject({ dialog: 'join', refusal: 'add_home_txt5' });
    toast.set(undefined);
    screen.join('9999');
    expect(screen.state.dialog).toBeUndefined();
    // Should the app end now, it begins at home again
    expect(SyncStorage.getText('using')).toBe(OFFICE.netId);
    await mesh.answers();
    expect([screen.state, toast.value]).toMatchObject([{ dialog: 'join', refusal: 'toast15' }, undefined]);
    expect([SyncStorage.getText('using'), readHomes().length]).toEqual([OFFICE.netId, 1]);

    screen.join('1234');
    await mesh.answers();
    expect(joined()).toBe('Home');
  });

  test.each([
    ['gives up after a wrong password', async () => mesh.answers(), () => screen.closeDialog()],
    ['leaves the screen meanwhile', async () => {}, () => screen.end()],
  ])('brings who %s back home', async (_, wait, leave) => {
    await open(OFFICE);
    choose('Home');
    screen.join('9999');
    await wait();
    leave();
    await mesh.answers();
    expect(joined()).toBe('Office');
    expect(readHomes()).toHaveLength(1);
  });

  test('gets the usual theme, whichever the home before has', async () => {
    await open(OFFICE);
    constant.THEME_UID = '8';
    choose('Home');
    screen.join('1234');
    await mesh.answers();
    expect([currentHome()?.themeUid, constant.MESH_THEME_UID]).toEqual(['2', '2']);
  });

  test('brings the theme that its devices store', async () => {
    await open(OFFICE);
    choose('Warehouse');
    screen.join('1234');
    await mesh.answers();
    expect([currentHome()?.name, currentHome()?.themeUid]).toEqual(['Warehouse', '8']);
  });

  describe('that is public is stored as such', () => {
    const requests = jest.fn();
    beforeEach(() => {
      Object.assign(constant, { HOME_MESH_URL: 'https://config.test/v4/homeMesh', PHONE_IMEI: 'phone' });
      requests.mockReset().mockImplementation(async () => ({ accessMode: 'anonymous', uid: 'm1' }));
      globalThis.fetch = async url =>
        new Response(JSON.stringify(String(url).includes(HOME.netId) && (await requests())));
    });
    afterEach(() => {
      constant.PHONE_IMEI = '';
    });
    const join = async () => {
      choose('Home');
      screen.join('1234');
      await mesh.next('allStoreGroupNames');
      await mesh.answers();
    };
    const ids = () => [currentHome()?.accessMode, currentHome()?.netData[0].meshUid, constant.MESH_UID];

    test('also when it is chosen before the cloud has told of it', async () => {
      let answer = (_: object) => {};
      requests.mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
      await open(OFFICE);
      const joining = join();
      answer({ accessMode: 'anonymous', uid: 'm1' });
      await joining;
      expect(ids()).toEqual(['anonymous', 'm1', 'm1']);
    });

    test('also when the cloud was silent at first', async () => {
      requests.mockRejectedValueOnce(new Error('silent'));
      await open(OFFICE);
      await join();
      expect(ids()).toEqual(['anonymous', 'm1', 'm1']);
    });

    test('also when it was stored a moment ago', async () => {
      await open(OFFICE, HOME);
      forgetNetwork(HOME.netId);
      await join();
      expect(ids()).toEqual(['anonymous', 'm1', 'm1']);
    });

    test('also when the cloud was silent until its devices told of it', async () => {
      requests.mockRejectedValueOnce(new Error('silent')).mockRejectedValueOnce(new Error('silent'));
      await open(OFFICE);
      const network = world.networks.get(HOME.netId);
      if (network) network.meshType = constant.MESH_TYPE_SHARE;
      await join();
      expect(ids()).toEqual(['anonymous', 'm1', 'm1']);
    });

    test('at the latest when it is entered again', async () => {
      requests.mockRejectedValue(new Error('silent'));
      await open(OFFICE);
      await join();
      expect(ids()).toEqual(['', '', '']);
      requests.mockResolvedValue({ accessMode: 'anonymous', uid: 'm1' });
      const [, home] = readHomes();
      joinHome(home);
      await mesh.answers();
      expect(ids()).toEqual(['anonymous', 'm1', 'm1']);
    });
  });

  test('that has let the phone in is kept by who leaves before its rooms are known', async () => {
    await open(OFFICE);
    choose('Home');
    screen.join('1234');
    await mesh.next('onMeshStatus', status => status === 1);
    screen.end();
    expect([joined(), tab.state.homeName]).toEqual(['Home', 'Home']);
  });

  test('has ten seconds to let the phone in, and half a minute to tell its rooms', async () => {
    await open(OFFICE);
    jest.useFakeTimers();
    recordCalls();
    choose('Home');
    screen.join('1234');
    jest.advanceTimersByTime(10_000);
    expect(screen.state).toMatchObject({ dialog: 'join', refusal: 'toast3' });
    expect(SyncStorage.getText('using')).toBe(OFFICE.netId);

    screen.join('1234');
    jest.advanceTimersByTime(9000);
    screen.join('1234');
    jest.advanceTimersByTime(9000);
    expect(screen.state.dialog).toBeUndefined();
    meshEvents.emit('onMeshStatus', 1);
    jest.advanceTimersByTime(29_999);
    expect(navigate).not.toHaveBeenCalled();
    jest.advanceTimersByTime(1);
    expect(navigate).toHaveBeenCalledWith('Main');
    expect(currentHome()).toMatchObject({ name: 'Home' });
    jest.useRealTimers();
  });
});

describe('a new network', () => {
  test.each<[what: string, store: Record<string, string>, theme: string, opened: string]>([
    ['is made', { themeUid: '2' }, '2', 'AddHome'],
    ['waits for the choice of a theme', {}, '2', 'theme'],
    ['waits for a password in the orvine edition', { themeUid: '8' }, '8', 'adminPassword'],
    ['is made once there is one', { themeUid: '8', adminPwd: 'x' }, '8', 'AddHome'],
    ['needs an account where homes live in the cloud', { themeUid: '13' }, '13', 'Login'],
    ['is made with it', { themeUid: '13', phone: '123' }, '13', 'CreateHome'],
  ])('%s', async (_, store, theme, opened) => {
    await open(HOME);
    constant.THEME_UID = theme;
    for (const [key, value] of Object.entries(store)) localStorage.setItem(key, value);
    screen.createNet();
    expect(navigate.mock.calls.flat()[0] ?? screen.state.dialog).toBe(opened);
  });

  test.each(['2', '8', '13'])('has the usual theme for who wants no other, though theme %s is on show', async shown => {
    await open(HOME);
    constant.THEME_UID = shown;
    screen.useDefaultTheme();
    expect(navigate).toHaveBeenCalledWith('AddHome');
    expect(SyncStorage.getText('themeUid')).toBe('2');
  });

  test("is made in its own theme, and who gives up is back in the home's", async () => {
    await open(HOME);
    SyncStorage.putValue('themeUid', '14');
    storeTheme({ ...builtInThemes[0], uid: '14' });
    screen.createNet();
    await new Promise(resolve => setTimeout(resolve, 5));
    expect([navigate.mock.lastCall, constant.THEME_UID]).toEqual([['Login'], '14']);
    screen.focused();
    expect(constant.THEME_UID).toBe('2');
  });

  test('waits for a password after the orvine theme was scanned too', async () => {
    await open();
    screen.scanTheme();
    SyncStorage.putValue('themeUid', '8');
    navigate.mock.lastCall[1].callback();
    expect(screen.state.dialog).toBe('adminPassword');
  });
});
