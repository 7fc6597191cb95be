import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import { meshEvents } from '../../../platform/mesh';
import type { DeviceBean } from '../../../platform/mesh/contract';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { joinFurnishedHome } from '../../testing';
import { removeDevices } from './removeDevices';

let home: ReturnType<typeof joinFurnishedHome>;
beforeEach(() => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
});
afterEach(() => home.end());

const without = (list: readonly DeviceBean[], lamp: string) => list.filter(({ btAddrStr }) => btAddrStr !== lamp);

test.each<{ when: string; isGone: boolean; list: (all: readonly DeviceBean[], lamp: string) => DeviceBean[] }>([
  { when: 'the list lacks it', isGone: true, list: without },
  {
    when: 'it is listed as one that has left',
    isGone: true,
    list: (all, lamp) => all.map(device => ({ ...device, deleted: device.btAddrStr === lamp })),
  },
  {
    when: 'only the first devices are known',
    isGone: false,
    list: (all, lamp) => without(all, lamp).slice(0, 9),
  },
])('of a lamp that never answers the home knows when the phone has returned and $when: gone $isGone', async row => {
  const lamp = mesh.addressOf('Wardrobe lamp');
  const listed = row.list(constant.ALL_DEVICES, lamp);
  const count = row.isGone ? listed.length : constant.ALL_DEVICES.length;
  simulation.silence(lamp);
  const removing = removeDevices([lamp]);
  for (const status of [0, 1]) meshEvents.emit('onMeshStatus', status);
  meshEvents.emit('load', 0);
  meshEvents.emit('deviceNum', count);
  meshEvents.emit('allDevices', listed);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(await removing).toEqual(row.isGone ? [] : [lamp]);
  expect(currentNet()?.devices.some(({ btAddr }) => btAddr === lamp)).toBe(!row.isGone);
});
