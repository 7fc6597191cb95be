import { constant } from '../../core/constant';
import type { LampParams } from '../../core/screen/routeTypes';
import { macAddress } from '../../mesh/delivery';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { joinFurnishedHome } from '../testing';

/** Has every test of a file begin among the light heads and the sun-tracking light. */
export function inGallery() {
  let home: { end(): void };
  beforeEach(() => {
    jest.useFakeTimers();
    home = joinFurnishedHome(NETWORKS.gallery);
  });
  afterEach(() => {
    home.end();
    jest.useRealTimers();
  });
}

/** What the lights tab opens a simulated lamp with. */
export const lampParams = (name: string, more: Partial<LampParams> = {}): LampParams => ({
  controlId: mesh.addressOf(name),
  unitIndex: 0,
  isGroup: false,
  name,
  router: 'Page2',
  isHsl: false,
  ...more,
});

/** A vendor answer as that simulated device would sign it. */
export const replyOf = (name: string, data: number[]) => ({
  srcType: constant.SOURCE_ADDRESS_PUBLIC,
  addr: macAddress(mesh.addressOf(name)),
  status: 0,
  opcode: 0,
  data,
});
