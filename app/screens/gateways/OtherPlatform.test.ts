import { logIn, withCloud } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { GateWaySetting } from './GateWaySetting';
import { OtherPlatform } from './OtherPlatform';
import { enter, inFurnishedHome, navigation, open, wait } from './testing';

const cloud = withCloud();
inFurnishedHome();

const tilesOf = ({ state }: OtherPlatform) => state.tiles.map(({ kind, isLine }) => [kind.type, isLine]);
const isStored = (address: string) => currentNet()?.devices.some(({ btAddr }) => btAddr === address);

async function searching() {
  await enter(NETWORKS.workshop);
  const screen = open(OtherPlatform, undefined);
  screen.add();
  await wait(3000);
  return screen;
}

async function addFirst({ search }: OtherPlatform) {
  const btAddr = search.finds.value?.found[0].btAddr ?? '';
  search.choose(btAddr);
  search.confirm();
  await wait(10_000);
  return btAddr;
}

async function reset(btAddr: string, isLine = true) {
  open(GateWaySetting, { btAddr, gateWayType: 1, isLine }).reset();
  await wait(10_000);
}

test('each tile has its own gateway, kind and online mark', async () => {
  const screen = open(OtherPlatform, undefined);
  expect([screen.canAdd, ...tilesOf(screen)]).toEqual([false, [2, true], [1, true]]);
  simulation.unplug('Wi Fi gateway');
  await wait();
  expect(tilesOf(screen)).toEqual([
    [2, false],
    [1, true],
  ]);
  screen.open(screen.state.tiles[0]);
  const params = { btAddr: mesh.addressOf('Wi Fi gateway'), gateWayType: 2, isLine: false };
  expect(navigation.navigate).toHaveBeenCalledWith('GateWaySetting', params);
});

test('only gateways are found, each once; the chosen one gets a tile and the theme, and leaves with Reset', async () => {
  const screen = await searching();
  expect(screen.search.finds.value?.found).toMatchObject([{ pid: 158 }]);
  screen.search.confirm();
  expect(said()).toBe('Please choose');

  const updateThemeUid = jest.spyOn(StorageUtil, 'updateThemeUid');
  const btAddr = await addFirst(screen);
  expect([tilesOf(screen), constant.IS_SCAN_DEVICE, cloud.records.gateways]).toEqual([[[4, true]], false, []]);
  expect(updateThemeUid).toHaveBeenCalled();

  await reset(btAddr);
  expect([screen.canAdd, isStored(btAddr), simulation.device(btAddr).network]).toEqual([true, false, undefined]);
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});

test.each([
  ['Cancel', (screen: OtherPlatform) => screen.search.close()],
  ['leaving', (screen: OtherPlatform) => screen.end()],
])('%s ends the scan', async (_, leave) => {
  const screen = await searching();
  leave(screen);
  await wait();
  const found = jest.fn();
  const subscription = appEvents.addListener('scan_data', found);
  await wait(3000);
  subscription.remove();
  expect([found.mock.calls, constant.IS_SCAN_DEVICE, constant.JOIN_MESH]).toEqual([[], false, 1]);
});

test('a remote theme suggests a login, binds the new gateway and frees it again', async () => {
  await enter(NETWORKS.workshop);
  Object.assign(constant, { THEME_UID: '13', UUID: 'home' });
  const screen = open(OtherPlatform, undefined);
  screen.add();
  await wait();
  expect([screen.state.asksForLogin, screen.search.finds.value]).toEqual([true, undefined]);

  screen.logIn();
  logIn();
  screen.add();
  await wait(3000);
  const btAddr = await addFirst(screen);
  expect(cloud.records.gateways).toMatchObject([{ gwBdAddr: btAddr, meshId: NETWORKS.workshop.id }]);
  await reset(btAddr);
  expect(cloud.records.gateways).toEqual([]);
});

test('a gateway that does not agree to leave stays in the home and bound', async () => {
  const btAddr = mesh.addressOf('Platform gateway');
  cloud.records.gateways.push({ gwBdAddr: btAddr, homeUid: 'home', meshId: '1' });
  simulation.silence(btAddr);
  await reset(btAddr);
  expect([said(), isStored(btAddr)]).toEqual(['Delete failed, please try again', true]);
  expect([cloud.records.gateways.length, navigation.goBack.mock.calls]).toEqual([1, []]);
});

test('an offline gateway is forgotten without being asked', async () => {
  const btAddr = mesh.addressOf('Platform gateway');
  simulation.unplug(btAddr);
  await wait();
  const screen = open(OtherPlatform, undefined);
  const calls = recordCalls();
  await reset(btAddr, false);
  expect([isStored(btAddr), tilesOf(screen)]).toEqual([false, [[2, true]]]);
  expect(calls.map(([name]) => name).filter(name => /delete|ip/i.test(name))).toEqual([]);
});
