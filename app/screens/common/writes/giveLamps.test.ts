import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { groupRow } from '../../../mesh/units/rows';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS, ROOMS } from '../../../platform/mesh/simulated/starting/home';
import { joinFurnishedHome } from '../../testing';
import { fadeSetting } from '../settings/lampWrites';
import { namesOf } from '../targets/testing';
import { giveLamps } from './giveLamps';

const WHOLE_HOME = 0;

let home: ReturnType<typeof joinFurnishedHome>;
let toldSingly: jest.SpyInstance;
beforeEach(() => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
  toldSingly = jest.spyOn(MeshUtil, 'lightnessTimeSet');
});
afterEach(() => {
  home.end();
  jest.restoreAllMocks();
});

const fadesOf = (...names: string[]) => names.map(name => simulation.device(name).units[0].settings.fadeTime);

function give(...ids: number[]) {
  const rows = ids.map(id => groupRow(id, '', false));
  return giveLamps(rows, fadeSetting(800));
}

async function after<Result>(ms: number, work: Promise<Result>) {
  await jest.advanceTimersByTimeAsync(ms);
  return work;
}

test('only who missed the message of its group is told singly, and nobody waits for a lamp without power', async () => {
  simulation.unplug('Bookcase light');
  await jest.advanceTimersByTimeAsync(1000);
  simulation.lose();
  const { taken, lacking } = await after(2000, give(GROUPS.sofaLights, ROOMS.office));
  expect([fadesOf('Sofa left', 'Sofa right', 'Spot left'), toldSingly.mock.calls.length]).toEqual([[800, 800, 800], 2]);
  expect(namesOf(taken)).toEqual(expect.arrayContaining(['Sofa left', 'Sofa right', 'Spot left']));
  expect(namesOf(lacking)).toEqual(['Bookcase light']);
});

test('the whole home is asked whatever stands in a lamp’s list, but for lamps that have no such setting', async () => {
  MeshUtil.addDeviceGroups(simulation.device('Bedroom lamp').address, 0, [ROOMS.bedroom]);
  await jest.advanceTimersByTimeAsync(1000);
  const { productId } = simulation.device('Floor lamp');
  jest.spyOn(is, 'isFadeDuration').mockImplementation(pid => pid === productId);
  for (const name of ['Floor lamp', 'Reading lamp']) simulation.silence(name);
  const { taken, lacking } = await after(10_000, give(WHOLE_HOME));
  expect(namesOf(taken)).toContain('Bedroom lamp');
  expect(namesOf([...taken, ...lacking])).not.toContain('Floor lamp');
  expect(namesOf(lacking)).toEqual(['Reading lamp(Up light)', 'Reading lamp(Down light)']);
});

test('a lamp that has yet to report is asked too', async () => {
  const { address } = simulation.device('Sofa right');
  constant.ALL_DEVICES = constant.ALL_DEVICES.filter(({ btAddrStr }) => btAddrStr !== address);
  constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.filter(({ controlId }) => controlId !== address);
  constant.PING_STATUS = 0;
  const { taken, lacking } = await after(2000, give(GROUPS.sofaLights));
  expect([namesOf(taken), lacking]).toEqual([['Sofa left', 'Sofa right'], []]);
});

test('in the demo home a group’s message will do', async () => {
  constant.MESH_DEMO = 1;
  const { taken, lacking } = await give(GROUPS.sofaLights);
  constant.MESH_DEMO = 0;
  expect([namesOf(taken), lacking, toldSingly.mock.calls]).toEqual([['Sofa left', 'Sofa right'], [], []]);
});

test('who goes to another home meanwhile is told of no success', async () => {
  simulation.silence('Sofa left');
  const given = give(GROUPS.sofaLights);
  await jest.advanceTimersByTimeAsync(1000);
  appEvents.emit('join_mesh', '21222324');
  expect((await given).taken).toEqual([]);
});
