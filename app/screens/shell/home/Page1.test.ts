import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentHome, currentNet, editHomes, editNet } from '../../../core/home/homes';
import { newHome } from '../../../core/home/newHome';
import { SyncStorage } from '../../../core/SyncStorage';
import { Loading } from '../../../core/screen/Loading';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import type { Navigation } from '../../../core/screen/Screen';
import { toast } from '../../../core/screen/ToastUtil';
import { AddAllUtil } from '../../../devices/AddAllUtil';
import { joinHome } from '../../../mesh/joinHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { Page1 } from './Page1';

const opened: string[] = [];
const navigation = { navigate: (name: string) => opened.push(name) } as unknown as Navigation;

const HOME = { netId: '11121314', name: 'Home', password: '1234' };
const WORKSHOP = { netId: '15161718', name: 'Workshop', password: '1234' };

let page: Page1;

const settle = () => jest.advanceTimersByTimeAsync(500);

/** Somebody who has these homes and opens the app in the first; nothing is known of its devices yet. */
async function start(...homes: (typeof HOME)[]) {
  jest.useFakeTimers();
  mesh.start();
  opened.length = 0;
  editHomes(all => all.splice(0, all.length, ...homes.map(home => newHome(home, { rooms: [] }))));
  SyncStorage.putValue('using', homes[0]?.netId ?? '0');
  Object.assign(constant, { JOIN_MESH: 0, MESH_DEMO: 0 });
  page = new Page1(undefined, navigation);
  page.mounted();
  const home = currentHome();
  if (home) joinHome(home);
  await settle();
}

afterEach(() => page.end());

const unitsOf = (name: string) => currentNet()?.devices.filter(device => device.name === name) ?? [];
const quick = (name: string) => page.state.quicks.find(tile => tile.name === name);

test('a home that is joined for the first time gets its devices, their names and its rooms from the mesh', async () => {
  await start(HOME);
  expect(page.state).toMatchObject({ homeName: 'Home', isJoined: true });
  expect(currentNet()?.rooms.map(room => room.name)).toEqual(expect.arrayContaining(['Living room', 'Office']));
  expect(unitsOf('Spotlights')).toMatchObject([{ btAddr: mesh.addressOf('Spotlights'), group: [0, 1] }]);
  expect(constant.ALL_DEVICES_NUM).toBe(constant.ALL_DEVICES.length);
  expect([constant.PING_STATUS, Loading.tip.value]).toEqual([constant.PING_FINISH, undefined]);
});

test('quick controls show what the lamps do', async () => {
  await start(HOME);
  editNet(net => {
    const lamp = { controlId: mesh.addressOf('Spotlights'), index: 0, type: 'light', name: '' };
    net.quick = [lamp, { controlId: '2', index: 0, type: 'group', name: '' }];
  });
  appEvents.emit('create', HomeChange.QUICK_CONTROLS);
  expect(page.state.quicks).toMatchObject([{ onOff: false }, { name: 'Bedroom', onOff: true }]);

  const spotlights = quick('Spotlights');
  if (spotlights) page.switchQuick(spotlights);
  // Shown before the lamp has answered
  expect(quick('Spotlights')).toMatchObject({ onOff: true });
  MeshUtil.onOffGroup(2, false);
  await settle();
  expect([quick('Spotlights')?.onOff, quick('Bedroom')?.onOff]).toEqual([true, false]);

  const bedroom = quick('Bedroom');
  if (bedroom) page.holdQuick(bedroom);
  page.deleteQuick();
  expect([page.state.quicks.map(tile => tile.name), page.state.heldQuick]).toEqual([['Spotlights'], undefined]);
});

test('a network without storage keeps its names in a table', async () => {
  await start(WORKSHOP);
  expect(currentNet()?.devices.map(({ btAddr }) => btAddr)).toHaveLength(3);
  expect(constant.IS_PING_TYPE_NORMAL).toBe(true);
  expect(Loading.tip.value).toBeUndefined();
});

test('the user goes from one home to another', async () => {
  await start(HOME, WORKSHOP);
  page.openHomes();
  await settle();
  expect(page.state.nearby).toContain(WORKSHOP.netId);

  const [, workshop] = page.homes;
  page.switchHome(workshop.home);
  expect(page.state).toMatchObject({ homeName: 'Workshop', isJoined: false, dialog: undefined });
  expect(Loading.tip.value).toBeDefined();
  await settle();
  expect(page.state.isJoined).toBe(true);
  expect([SyncStorage.getValue('using'), Loading.tip.value]).toEqual([WORKSHOP.netId, undefined]);
  expect(unitsOf('Spotlights')).toEqual([]);
});

test('a home that is out of reach says so, and one that is only being entered does not', async () => {
  await start(HOME, WORKSHOP);
  const shown = new Set<boolean>();
  page.watch(() => shown.add(page.state.isOffline));
  page.switchHome(page.homes[1].home);
  await settle();
  expect([...shown]).toEqual([false]);

  ZiRuzUdi.exitNet();
  await jest.advanceTimersByTimeAsync(1100);
  expect(page.state.isOffline).toBe(true);
  page.retry();
  await settle();
  expect(page.state).toMatchObject({ isOffline: false, isJoined: true, homeName: 'Workshop' });
});

test('without a home the way leads to the networks, and nothing else is tried', async () => {
  await start();
  expect([page.state.homeName, opened]).toEqual(['', ['NetManagement']]);
});

test('outside the mesh nothing is sent, and the user is told', async () => {
  await start(HOME);
  appEvents.emit('mesh_status', 0);
  page.recall({ sceneId: 3, name: '' });
  page.openScenes();
  page.addQuick();
  expect([toast.value?.text, opened]).toEqual(['Please join the network first', []]);
});

test('the demo home works without a mesh, and does not outlive the page', async () => {
  await start(HOME);
  MeshUtil.saveDemo();
  expect(page.state).toMatchObject({ homeName: 'Virtual experience', isJoined: true, quicks: [] });
  editNet(net => {
    net.quick = [{ controlId: 1, index: 0, type: 'group', name: '' }];
  });
  appEvents.emit('create', HomeChange.QUICK_CONTROLS);
  const [room] = page.state.quicks;
  page.switchQuick(room);
  expect(page.state.quicks).toEqual([expect.objectContaining({ onOff: !room.onOff })]);

  page.end();
  page = new Page1(undefined, navigation);
  page.mounted();
  expect([page.state.homeName, page.state.isJoined, constant.MESH_DEMO]).toEqual(['', false, 0]);
});

test('new lamps that flash for the third time are given up', async () => {
  await start(HOME);
  AddAllUtil.addAllDevices();
  const { ADD_ALL, GIVE_ROOMS } = LoadingKind;
  const answers = [1, 2, 3].map(() => {
    page.goOnAdding();
    return constant.LOADING_TYPE;
  });
  expect(answers).toEqual([ADD_ALL, ADD_ALL, GIVE_ROOMS]);
});
