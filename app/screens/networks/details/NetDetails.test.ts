import { answerRequests, withCloud } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { currentNet, editHomes, editNet, readHomes } from '../../../core/home/homes';
import { newHome } from '../../../core/home/newHome';
import { SyncStorage } from '../../../core/SyncStorage';
import { settings } from '../../../core/settings';
import { entry } from '../../../mesh/testing';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { world } from '../../../platform/mesh/simulated/world';
import { recordCalls } from '../../../platform/mesh/testing';
import { said } from '../../testing';
import { CURRENT, IN_REACH } from '../networkRows';
import { inFurnishedHome, navigation, open, wait } from '../testing';
import { NetDetails } from './NetDetails';

const cloud = withCloud();
inFurnishedHome();

const HOME = '11121314';
const details = (netId = HOME, status = CURRENT) =>
  open(NetDetails, { netId, name: '', status, themeUid: '2', accessMode: 'private' });

describe('a new name', () => {
  test('is stored once the devices have it, and shared from then on', async () => {
    const screen = details();
    screen.rename('Villa');
    expect(currentNet()?.name).toBe('Home');
    await wait();
    expect([said(), currentNet()?.name, constant.USING_NAME]).toEqual(['Successful modified', 'Villa', 'Villa']);
    expect(world.networks.get(HOME)?.name).toBe('Villa');
    screen.shareNet();
    await wait();
    const [{ uid, config }] = cloud.records.shares;
    expect([screen.state.dialog, JSON.parse(config).netData[0].name]).toMatchObject([{ text: uid }, 'Villa']);
  });

  test.each([
    ['refused', () => simulation.refuse('Floor lamp')],
    ['never answered', recordCalls],
  ])('that is %s changes nothing', async (_, spoil) => {
    spoil();
    details().rename('Villa');
    await wait(9000);
    expect([said(), currentNet()?.name]).toEqual(['Failed to modify the name, please try again', 'Home']);
  });

  test('needs nobody to agree before the first device is there', async () => {
    const network = { netId: '22334455', name: 'New', password: '1234' };
    editHomes(homes => homes.push(newHome(network)));
    details(network.netId).connectNet();
    await wait(10_000);
    details(network.netId).rename('Villa');
    await wait();
    expect([said(), currentNet()?.name]).toEqual(['Successful modified', 'Villa']);
  });

  test.each([
    ['', []],
    ['mesh-1', [expect.objectContaining({ name: 'Villa', uid: 'mesh-1' })]],
  ])('goes to the cloud under the uid "%s"', async (meshUid, bodies) => {
    const sent = answerRequests({});
    editNet(net => Object.assign(net, { meshUid }));
    details().rename('Villa');
    await wait();
    expect(sent.map(({ body }) => body)).toEqual(bodies);
  });
});

test('an orvine home keeps its password and its code from strangers, in any theme', async () => {
  jest.replaceProperty(settings, 'ORVINE_ADMIN_PWD', 'master');
  editNet((_, home) => Object.assign(home, { themeUid: '8' }));
  const screen = details();
  screen.shareNet();
  await screen.checkAdminPassword('guess');
  expect([screen.state.dialog, cloud.records.shares]).toMatchObject([{ isWrong: true }, []]);
  screen.showPwd();
  expect(screen.state.isPwdShow).toBe(false);
  await screen.checkAdminPassword('master');
  expect(screen.state.isPwdShow).toBe(true);
  screen.shareNet();
  await wait();
  expect(screen.state.dialog?.kind).toBe('code');
});

test('a network in reach is shown once its rooms are known', async () => {
  const {
    id: netId = '',
    name = '',
    password = '',
  } = [...world.networks.values()].find(({ name }) => name === 'Workshop') ?? {};
  editHomes(homes => homes.push(newHome({ netId, name, password })));
  const screen = details(netId, IN_REACH);
  expect(screen.may).toMatchObject({ connect: true, rename: false });
  screen.connectNet();
  expect(navigation.navigate).not.toHaveBeenCalled();
  await wait(10_000);
  expect([currentNet()?.name, constant.JOIN_MESH, navigation.navigate.mock.calls]).toEqual([name, 1, [['Main']]]);
});

test('rooms are counted as their own home numbers them', () => {
  const rooms = [0, 1, 40, 64, 65, 104].map(roomId => ({ roomId, name: 'Hall', groups: [] }));
  editHomes(homes => homes.push(newHome({ netId: '22', name: 'Net', password: '' }, { themeUid: '14', rooms })));
  expect(details('22').roomCount).toBe(3);
});

describe('removal', () => {
  test('of the current network leaves nothing of it in force', async () => {
    Object.assign(constant, { UUID: 'home-1', MESH_UID: 'mesh-1', NET_AUTHORITY: 'anonymous' });
    details().remove();
    await wait(10_000);
    expect([readHomes(), SyncStorage.getText('using'), constant.JOIN_MESH]).toEqual([[], '', 0]);
    expect([constant.UUID, constant.MESH_UID, constant.NET_AUTHORITY]).toEqual(['', '', '']);
  });

  test.each([
    ['its only network takes the home', 'home-1', [HOME], ['home-1/noOwner']],
    ['one of two takes only that', 'home-1', [HOME, '22'], [`home-1/meshs/meshId/${HOME}`]],
    ['another that can’t be read keeps the home', 'home-1', [HOME, ''], [`home-1/meshs/meshId/${HOME}`]],
    ['a stranger’s home takes nothing', 'other', [HOME], []],
  ])('in the cloud: %s', async (_, listed, ids, deleted) => {
    const sent = answerRequests({
      body: { meshs: ids.map(meshId => ({ uid: meshId, meshId, name: 'Net', pwd: '1234' })) },
    });
    Object.assign(constant, { THEME_UID: '13', HOME_LIST: [{ uuid: listed }] });
    editNet((_, home) => Object.assign(home, { uuid: 'home-1' }));
    details().remove();
    await wait();
    expect(sent.filter(({ method }) => method === 'DELETE').map(({ url }) => url.split('/homes/')[1])).toEqual(deleted);
  });
});

describe('Sync', () => {
  const LAMP = 'AA:00:00:00:00:01';
  const [TAKEN, REFUSED] = [{}, { body: { error: 'exists' } }];

  async function sync(...answers: Parameters<typeof answerRequests>) {
    const sent = answerRequests(...answers);
    const rooms = [1, 33].map(roomId => ({ roomId, name: 'Hall', groups: [] }));
    const network = { netId: '22', name: 'Net', password: '1234' };
    editHomes(homes => homes.push(newHome(network, { uuid: 'h', rooms, devices: [entry(LAMP, { group: [0, 1] })] })));
    const screen = details('22');
    screen.syncData();
    screen.syncData();
    await wait(60_000);
    return sent.map(({ method, url }) => `${method} ${url.split('/homes/h/')[1]}`);
  }

  test('creates each thing once, or else updates it', async () => {
    expect(await sync(REFUSED, TAKEN, TAKEN, REFUSED, TAKEN)).toEqual([
      'POST groups',
      'PUT groups/groupId/1',
      'POST meshs/devices',
      `POST meshs/devices/bdAddr/${LAMP}/units`,
      `PUT meshs/devices/bdAddr/${LAMP}/units/unit/0`,
      `PUT meshs/devices/bdAddr/${LAMP}/units/unit/0/groups`,
    ]);
    expect(said()).toBe('Synchronization of data is complete');
  });

  test('goes on after a refusal, and ends with it', async () => {
    expect([(await sync(REFUSED, REFUSED, TAKEN)).length, said()]).toEqual([5, 'exists']);
  });

  test('says so when the server is silent', async () => {
    jest.spyOn(console, 'warn').mockImplementation();
    expect([await sync(undefined), said()]).toEqual([['POST groups'], expect.stringContaining('timed out')]);
  });
});
