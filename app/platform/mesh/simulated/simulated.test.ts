/*
 * Runs one lamp through the mesh API, from the scan that finds it to the report of its state, and
 * prints the answers.
 */
import { ZiRuzUdi } from '..';
import type { DeviceBean } from '../contract';
import { HOME } from './startingWorld';
import { mesh } from './testing';

beforeEach(() => mesh.start());

/**
 * Turns an address into numbers with the last pair first, as `onoffSet` is given it below:
 * '01:02:0A' becomes [10, 2, 1].
 */
const reversed = (address: string) =>
  address
    .split(':')
    .map(pair => Number.parseInt(pair, 16))
    .reverse();

it('joins, adds a found lamp, switches it on and reads the state back', async () => {
  await mesh.joinHome();
  ZiRuzUdi.exitNet();
  ZiRuzUdi.API_scan_nearby_dev(true, -60);
  const { btAddr } = await mesh.next('onNearByDeviceFound');
  ZiRuzUdi.API_scan_nearby_dev(false, -60);
  ZiRuzUdi.addSingleDevice(btAddr);
  console.log((await mesh.answers()).map(([name, p]) => [name, typeof p === 'object' ? '' : p]).join('\n'));
  ZiRuzUdi.onoffSet(reversed(btAddr), 0, true, 0, 0, 2);
  ZiRuzUdi.allDevicesStatus();
  const answers = await mesh.answers();
  console.log(JSON.stringify(answers).slice(0, 300));
});
