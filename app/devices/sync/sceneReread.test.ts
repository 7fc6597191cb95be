/*
 * Drives the re-reading of scenes on a simulated mesh, under fake timers. A store by another phone
 * or a report made by hand queues a lamp; advancing the clock lets questions, retries and answers
 * run, and `levels` then shows what reached the home. The queue is module state that outlives a
 * test, so the setup joins the mesh and enters a fresh home each time.
 */
import { constant } from '../../core/constant';
import { currentNet, editNet } from '../../core/home/homes';
import type { SceneItem } from '../../core/home/homeTypes';
import { MeshUtil } from '../../mesh/MeshUtil';
import { enterHome, entriesOf, entry, unitInfo } from '../../mesh/testing';
import { findDevice } from '../../mesh/units/lookups';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { StorageUtil } from './StorageUtil';
import { queueSceneVersion } from './sceneReread';
import { syncDevicesName } from './storedDevices';
import { syncSceneName } from './storedNames';

const { storeScene } = simulation.otherPhone;
const changed = (mac: string, sceneVersion: number) => ({ status: 2, sid: 0, vid: 18, mac, sceneVersion });

// Without a known device list nothing would be read: queueSceneRead ignores an address whose unit
// count is 0.
meshEvents.addListener('onDeviceStorageSetResult', queueSceneVersion);
meshEvents.addListener('allDevices', devices => {
  constant.ALL_DEVICES = devices;
  MeshUtil.initALLDevicesData(devices);
});

const item = (controlId: string, level: number): SceneItem => ({
  controlId,
  index: 0,
  name: '',
  isGroup: false,
  level,
});
/** Levels by scene and address. */
const levels = () =>
  currentNet()?.scene.flatMap(({ sceneId, item = [] }) =>
    item.map(({ controlId, level }) => [sceneId, controlId, level]),
  );

let [first, second, third] = ['', '', ''];
beforeEach(async () => {
  jest.useFakeTimers();
  mesh.start();
  MeshUtil.joinMesh('11121314', '1234', 'Home');
  await jest.advanceTimersByTimeAsync(1000);
  [first, second, third] = ['Wardrobe lamp', 'Spotlights', 'Bedroom lamp'].map(mesh.addressOf);
  // The lamps shine at 30 while the home's scenes say 80, so a 30 in `levels` was read from a lamp
  // and an 80 is what the home had before.
  for (const lamp of [first, second, third]) MeshUtil.level(lamp, 0, 30, 1);
  enterHome({
    scene: [3, 4].map(sceneId => ({
      sceneId,
      name: 'Scene',
      icon: 0,
      sort: 0,
      item: [item(first, 80), item(second, 80)],
    })),
    devices: entriesOf(constant.ALL_DEVICES_UNITS),
  });
});

test('a silent lamp stops nobody, and is read when it has come back', async () => {
  simulation.silence(first);
  for (const lamp of [first, second, third]) storeScene(lamp, 3);
  await jest.advanceTimersByTimeAsync(10_000);
  // The second lamp answers with scene 3 alone, so it gets 30 there and leaves scene 4. The silent
  // one keeps its 80 in both, as no answer isn't the same as an answer without scenes.
  const merged = [
    [3, first, 80],
    [3, second, 30],
    [3, third, 30],
    [4, first, 80],
  ];
  expect(levels()).toEqual(merged);

  simulation.silence(first, false);
  queueSceneVersion(changed(first, 1));
  await jest.advanceTimersByTimeAsync(1000);
  expect(levels()).toEqual([[3, first, 30], ...merged.slice(1, 3)]);
});

test('what the units of a device have told counts, although another of them is silent', async () => {
  // With two units expected and one answering, both tries end incomplete. The reading is merged
  // all the same, and only the unit that answered gets version 1.
  findDevice(third)?.unitInfoList.push(unitInfo());
  editNet(net => net.devices.push(entry(third, { index: 1 })));
  storeScene(third, 3);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(levels()).toContainEqual([3, third, 30]);
  const versions = currentNet()?.devices.flatMap(unit => (unit.btAddr === third ? [unit.sceneVersion] : []));
  expect(versions).toEqual([1, undefined]);
});

test('a lamp that was reset counts its changes anew, and leaves the scenes that it has forgotten', async () => {
  editNet(net => {
    for (const device of net.devices) if ([first, second].includes(device.btAddr)) device.sceneVersion = 5;
  });
  const reads = jest.spyOn(ZiRuzUdi, 'sceneStatusGet');
  async function ping() {
    constant.IS_PING_CHECK = true;
    // An empty record counts as version 0, below the known 5: the first lamp is marked unread (-1)
    // and queued, since 0 > -1. The second has 5 on both sides and isn't asked.
    syncDevicesName({ deviceStorages: { [first]: {}, [second]: { sceneVersion: 5 } } });
    await jest.advanceTimersByTimeAsync(10_000);
    return reads.mock.calls.length;
  }
  simulation.silence(first);
  const asked = await ping();
  expect(levels()).toHaveLength(4);
  simulation.silence(first, false);
  // The mark survives the silence, so the next ping reads the lamp once more. That answer settles
  // its version, and the third ping adds no read.
  expect([await ping(), await ping()]).toEqual([asked + 1, asked + 1]);
  reads.mockRestore();
  expect(levels()).toEqual([
    [3, second, 80],
    [4, second, 80],
  ]);
});

test('a scene that another phone is saving is there before its name', async () => {
  storeScene(third, 7);
  await jest.advanceTimersByTimeAsync(1000);
  syncSceneName({ sceneNames: { 3: 'Work' } });
  // Scene 4 goes because the list lacks it, but 7 was just read from a lamp and stays under its
  // makeshift name. Once its name has arrived, a list without it deletes it too.
  expect(currentNet()?.scene.map(({ name }) => name)).toEqual(['Work', 'Scene7']);
  syncSceneName({ sceneNames: { 3: 'Work', 7: 'Dawn' } });
  expect(currentNet()?.scene.at(-1)).toMatchObject({ name: 'Dawn', item: [{ controlId: third, level: 30 }] });

  syncSceneName({ sceneNames: { 3: 'Work' } });
  expect(currentNet()?.scene.map(({ name }) => name)).toEqual(['Work']);
});

test('a lost question is asked again', async () => {
  storeScene(third, 3);
  simulation.lose();
  await jest.advanceTimersByTimeAsync(5000);
  expect(levels()).toContainEqual([3, third, 30]);
});

// When a newer version is queued before the answer, the reading no longer matches the queue and is
// thrown away. The lamp moves to the end of the Map, which the running loop still reaches.
test('a lamp that changes once more while it is being read counts with its last light', async () => {
  storeScene(third, 3);
  queueSceneVersion(changed(third, 1));
  MeshUtil.level(third, 0, 50, 1);
  storeScene(third, 3);
  await jest.advanceTimersByTimeAsync(5000);
  expect(levels()).toContainEqual([3, third, 50]);
});

// Merging the older reading, which knows scene 3 alone, would take the lamp out of scene 4. A home
// version above that of the reading makes syncSceneDevicesStatus drop it and queue the lamp again.
test('a scene that is stored while the lamp is being read survives', async () => {
  storeScene(second, 3);
  queueSceneVersion(changed(second, 1));
  MeshUtil.addScene(second, 0, 4, 0, 0);
  StorageUtil.setSceneVersion(second);
  await jest.advanceTimersByTimeAsync(5000);
  expect(levels()).toEqual([
    [3, first, 80],
    [3, second, 30],
    [4, first, 80],
    [4, second, 30],
  ]);
});

test('what belongs to another network is dropped', async () => {
  queueSceneVersion(changed(second, 1));
  MeshUtil.joinMesh('15161718', '1234', 'Workshop');
  // Taken after the join, so that only a late answer from the first network could make a
  // difference.
  const before = levels();
  await jest.advanceTimersByTimeAsync(10_000);
  expect(levels()).toEqual(before);
});
