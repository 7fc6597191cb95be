import { palette } from '../components/look/palette';
import { constant } from '../core/constant';
import { currentNet, readHomes } from '../core/home/homes';
import { SyncStorage } from '../core/SyncStorage';
import { storeNotices } from '../core/storeNotices';
import { builtInThemes } from '../core/theme/builtInThemes';
import { MeshUtil } from '../mesh/MeshUtil';
import { meshEvents, plugIn, ZiRuzUdi } from '../platform/mesh';
import type { MeshEvents } from '../platform/mesh/contract';
import { eventNames } from '../platform/mesh/eventShapes';
import { simulatedMesh } from '../platform/mesh/simulated';
import { scheduler } from '../platform/mesh/simulated/scheduler';
import { HOME } from '../platform/mesh/simulated/startingWorld';
import { mesh } from '../platform/mesh/simulated/testing';
import { world } from '../platform/mesh/simulated/world';
import { seededRandom, spoilt } from '../platform/testing';
import { applySettings } from './shell/applySettings';
import { Page1 } from './shell/home/Page1';
import { joinFurnishedHome } from './testing';

// A listener that throws fails a test by itself. `ROUNDS=100000 npx jest spoilt` looks for longer.
const ROUNDS = Number(process.env.ROUNDS ?? 1500);

jest.useFakeTimers();
beforeEach(() => {
  localStorage.clear();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'info').mockImplementation();
});

/** What a home page hears in a day, one payload for each kind of event and of vendor reply. */
function liveADay() {
  const heard = new Map<keyof MeshEvents, unknown>();
  const replies = new Map<string, ['onVendorDataReceived', unknown]>();
  const subscriptions = [
    ...eventNames.map(name => meshEvents.addListener(name, payload => heard.set(name, payload))),
    meshEvents.addListener('onVendorDataReceived', reply =>
      replies.set(`${reply.opcode} ${reply.data[0]}`, ['onVendorDataReceived', reply]),
    ),
  ];
  const home = joinFurnishedHome();
  for (const { btAddrStr } of constant.ALL_DEVICES) {
    MeshUtil.getButtonSetting(btAddrStr);
    MeshUtil.getSensorSetting(btAddrStr, 0);
    MeshUtil.pingSingleDevice(btAddrStr);
  }
  const lamp = mesh.addressOf('Bedroom lamp');
  MeshUtil.addDeviceGroup(1, lamp, 0);
  MeshUtil.level(lamp, 0, 30, 1);
  MeshUtil.scene(currentNet()?.scene.at(-1)?.sceneId ?? 0);
  MeshUtil.updateDeviceName(lamp, 'Lamp');
  ZiRuzUdi.deviceNameSet(constant.ALL_DEVICES[0].vAddr, 'First');
  ZiRuzUdi.groupNameManagementGet(HOME.id);
  ZiRuzUdi.scanNet();
  ZiRuzUdi.scanDevice();
  ZiRuzUdi.API_scan_nearby_dev(true, -60);
  jest.advanceTimersByTime(3000);
  ZiRuzUdi.API_scan_nearby_dev(false, -60);
  ZiRuzUdi.scanStopDevice();
  ZiRuzUdi.stopScanNet(0);
  for (const subscription of subscriptions) subscription.remove();
  const source = { srcType: 2, addr: [9, 9, 9, 9, 9, 9] };
  heard.set('onAutoOn', { countrolType: 2, target: [1] });
  heard.set('onSceneOff', { sceneId: 1 });
  heard.set('onDeviceDeleted', { ...source, status: 0 });
  heard.set('onDeviceAddStatus', { status: 0, addr: lamp });
  heard.set('onBatteryCacheStatus', { data: Array(11).fill(1) });
  heard.set('onLowPowerDeviceFound', { btAddr: lamp, productId: 127, companyId: 32771 });
  // These say what state the phone is in, which a test of the others needs as it is
  for (const name of ['onMeshStatus', 'load', 'onStorageStatus'] as const) heard.delete(name);
  return { home, events: [...heard, ...replies.values()] };
}

const contents = () => {
  const { rooms = [], groups = [], scene = [], devices = [] } = currentNet() ?? {};
  return [
    ...rooms.map(({ roomId }) => `room ${roomId}`),
    ...groups.map(({ groupId }) => `group ${groupId}`),
    ...scene.map(({ sceneId }) => `scene ${sceneId}`),
    ...devices.map(({ btAddr, index }) => `${btAddr}/${index}`),
  ];
};

test('no spoilt event of the mesh throws, or takes anything from the home', async () => {
  const random = seededRandom(1);
  const { home, events } = liveADay();
  const before = contents();
  expect(before.filter(each => /^(room|scene)/.test(each)).length).toBeGreaterThan(10);
  for (let round = 0; round < ROUNDS; round++) {
    const [name, payload] = events[random(events.length)];
    const sent = spoilt(payload, random);
    // That is how a network without names answers
    if (name === 'groupNameManagementGet' && sent === null) continue;
    scheduler.send(name, sent as never);
    await jest.advanceTimersByTimeAsync(20);
    const after = new Set(contents());
    const lost = before.filter(each => !after.has(each));
    if (lost.length > 0) throw new Error(`${name} ${JSON.stringify(sent)} took ${lost}`);
  }
  home.end();
}, 3_600_000);

test('a home page starts on any spoilt store, and no home is dropped', async () => {
  const random = seededRandom(2);
  liveADay().home.end();
  world.write();
  SyncStorage.putValue('theme', JSON.stringify({ data: builtInThemes }));
  const keys = Array.from({ length: localStorage.length }, (_, place) => localStorage.key(place) ?? '');
  const sound = new Map(keys.map(key => [key, localStorage.getItem(key) ?? '']));
  const simulated = keys.filter(key => key.startsWith('simulatedMesh'));

  for (let round = 0; round < ROUNDS / 30; round++) {
    localStorage.clear();
    storeNotices.set([]);
    for (const [key, text] of sound) localStorage.setItem(key, text);
    for (const key of ['data', 'theme', simulated[random(simulated.length)]]) {
      const text = sound.get(key) ?? '';
      const damaged = random(8) === 0 ? text.slice(0, 40) : JSON.stringify(spoilt(JSON.parse(text), random, false));
      localStorage.setItem(key, damaged);
    }
    applySettings();
    expect(JSON.stringify(palette())).not.toMatch(/NaN|undefined/);
    plugIn(simulatedMesh);
    if (readHomes().length === 0) expect(storeNotices.value).toEqual(['homes_set_aside']);

    const home = new Page1(undefined, { navigate() {} } as never);
    home.mounted();
    MeshUtil.joinMesh(HOME.id, HOME.password, HOME.name);
    await jest.advanceTimersByTimeAsync(3000);
    home.end();
    world.write();
  }
}, 3_600_000);
