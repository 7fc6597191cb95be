import { constant } from '../../core/constant';
import type { LampParams } from '../../core/screen/routeTypes';
import { macAddress } from '../../mesh/delivery';
import { mesh } from '../../platform/mesh/simulated/testing';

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
