import { withCloud } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { currentHome, editHomes, editNet, readHomes } from '../../../core/home/homes';
import { newHome } from '../../../core/home/newHome';
import { SyncStorage } from '../../../core/SyncStorage';
import { entry } from '../../../mesh/testing';
import { said } from '../../testing';
import { inFurnishedHome, navigation, open, wait } from '../testing';
import { ScanQR } from './ScanQR';
import { shareHome } from './sharedHome';

const cloud = withCloud();
inFurnishedHome();
// The home learns its scenes first.
beforeEach(() => wait(30_000));

async function scan(text: string) {
  const screen = open(ScanQR, undefined);
  screen.seen(text);
  await wait(0);
  return screen;
}

test('a home arrives whole, in place of a stored one of its id', async () => {
  editNet(net => net.quick.push({ controlId: 1, type: 'group', name: 'Living room', index: 0 }));
  const shared = JSON.parse(JSON.stringify(currentHome()));
  editNet((_, home) => Object.assign(home, { isInAccount: true }));
  const code = await shareHome('11121314');
  const [stale, other] = ['11121314', '19191919'].map(netId => newHome({ netId, name: 'Old', password: '0000' }));
  editHomes(homes => homes.splice(0, 1, stale, other));
  Object.assign(constant, { UUID: 'home-before', MESH_UID: 'mesh-before' });

  open(ScanQR, undefined).seen(code ?? '');
  navigation.navigate.mockImplementationOnce(() => expect(readHomes()).toEqual([other, shared]));
  await wait(10_000);
  expect(navigation.navigate.mock.calls).toEqual([['Main']]);
  expect([constant.JOIN_MESH, constant.UUID, constant.MESH_UID]).toEqual([1, '', '']);
});

const configWith = (net: object, home: object = {}) => {
  const sound = newHome({ netId: '11121314', name: 'Theirs', password: '1234' });
  return JSON.stringify({ ...sound, ...home, netData: [{ ...sound.netData[0], ...net }] });
};

test.each([
  ['a link', 'https://example.com/', configWith({})],
  ['a way up', '..', configWith({})],
  ['an unknown id', 'other', configWith({})],
  ['no JSON', 'code', '{'],
  ['no network', 'code', '{"netData":[]}'],
  ['the demo home', 'code', configWith({ netId: 1 })],
  ['an id that is a path', 'code', configWith({ meshUid: '../homes' })],
  ['an id that is every topic', 'code', configWith({}, { uuid: '#' })],
  ['a missing list', 'code', configWith({ rooms: undefined })],
  ['a spoilt entry', 'code', configWith({ scene: [null] })],
  ['a device without an address', 'code', configWith({ devices: [entry('..')] })],
])('%s is refused, and nothing changes', async (_, code, config) => {
  cloud.records.shares.push({ uid: 'code', config });
  jest.spyOn(console, 'warn').mockImplementation();
  const before = SyncStorage.getText('data');
  await scan(code);
  expect([said(), navigation.navigate.mock.calls]).toEqual(['The QR code is incorrect', []]);
  expect(SyncStorage.getText('data') === before).toBe(true);
});

test('after a failed request the same code is taken again', async () => {
  cloud.records.shares.push({ uid: 'code', config: configWith({}) });
  cloud.faults = { 'GET /v3/configShare': 500 };
  const screen = await scan('code');
  expect(said()).toBe('Please check the network!');
  cloud.faults = {};
  await wait(3000);
  screen.seen('code');
  await wait(0);
  expect(currentHome()?.name).toBe('Theirs');
});
