/*
 * Runs the scene learning against the simulated mesh on fake timers. The listeners feed mesh
 * reports into the app's state, from which the learning picks its lamps and reads their light.
 * `progress` is shared by the tests and collects what the learning announces.
 */
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { MeshUtil } from '../../mesh/MeshUtil';
import { enterHome, entriesOf } from '../../mesh/testing';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { FreshUIUtil } from './FreshUIUtil';
import { isLearningScenes, learnScenes } from './sceneLearning';

meshEvents.addListener('allDevices', devices => {
  constant.ALL_DEVICES = devices;
  MeshUtil.initALLDevicesData(devices);
});
// The learning stores the light found in the unit records, so without this listener a recalled
// level would never get there.
meshEvents.addListener('allDevicesStatus', FreshUIUtil.freshUIByDevicesStatus);
const progress: number[] = [];
appEvents.addListener('sync_device_scene', units => progress.push(units));

async function joinWorkshop() {
  // The fake timers have to be in place before the mesh starts, or its answers wouldn't follow the
  // advanced time.
  jest.useFakeTimers();
  mesh.start();
  progress.length = 0;
  MeshUtil.joinMesh('15161718', '1234', 'Workshop');
  await jest.advanceTimersByTimeAsync(1000);
}

test('lamps without storage show their scenes one by one; silent ones are left out', async () => {
  await joinWorkshop();
  const lamps = constant.ALL_DEVICES.map(({ btAddrStr }) => btAddrStr);
  for (const [sceneId, percent] of [
    [3, 40],
    [5, 70],
  ]) {
    // The lamp is left at 70 percent, so the 40 expected for scene 3 can only come from recalling
    // it.
    MeshUtil.level(lamps[0], 0, percent, 1);
    ZiRuzUdi.sceneAdd(MeshUtil.getvAddr(lamps[0]), 0, sceneId, 0, 0, 1);
  }
  // Level 10 is to be replaced by the learned one, while the transition time of 800 must survive.
  const old = { controlId: lamps[0], index: 0, name: 'Lamp', isGroup: false, level: 10, transitionTime: 800 };
  enterHome({
    scene: [{ sceneId: 3, name: 'Work', icon: 0, sort: 0, item: [old] }],
    devices: entriesOf(constant.ALL_DEVICES_UNITS),
  });
  simulation.silence(lamps[1]);

  expect(learnScenes()).toBe(true);
  expect(isLearningScenes()).toBe(true);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(isLearningScenes()).toBe(false);
  // Three lamps to begin with, a 0 before the second and the third, and -1 at the end.
  expect(progress).toEqual([3, 0, 0, -1]);
  expect(currentNet()?.scene).toMatchObject([
    { sceneId: 3, name: 'Work', item: [{ controlId: lamps[0], level: 40, transitionTime: 800 }] },
    { sceneId: 5, name: 'Scene5', item: [{ controlId: lamps[0], level: 70, transitionTime: 0 }] },
  ]);
});

test('who waits for the scenes is told when the network is joined anew meanwhile', async () => {
  await joinWorkshop();
  learnScenes();
  MeshUtil.joinMesh('15161718', '1234', 'Workshop');
  await jest.advanceTimersByTimeAsync(10_000);
  // Joining ends the run with -1 at once, and the abandoned loop adds nothing in the ten seconds
  // after.
  expect(progress).toEqual([3, -1]);
});
