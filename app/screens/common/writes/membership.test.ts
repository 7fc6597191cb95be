import { confirm } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { joinFurnishedHome } from '../../testing';
import { sceneStoredWrite } from '../scenes/sceneStoredWrite';
import { groupsWrite } from './membership';

jest.useFakeTimers();

test.each([
  ['joins a group', (lamp: string) => groupsWrite(lamp, 0, { add: 170 })],
  ['keeps a scene', (lamp: string) => sceneStoredWrite(lamp, 0, () => MeshUtil.addScene(lamp, 0, 9, 0, 0))],
])('a lamp that is busy at first %s when it is asked again', async (_, writeOf) => {
  const home = joinFurnishedHome();
  simulation.refuse('Floor lamp');
  const isTaken = confirm(writeOf(mesh.addressOf('Floor lamp')));
  await jest.advanceTimersByTimeAsync(1000);
  simulation.refuse('Floor lamp', false);
  await jest.advanceTimersByTimeAsync(9000);
  expect(await isTaken).toBe(true);
  home.end();
});
