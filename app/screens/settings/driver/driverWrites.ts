import type { Write } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { PinUtil } from '../../../devices/lamps/PinUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';
import { brandWrite } from '../../common/settings/brandWrites';
import { type Range, rangeWrite } from '../../common/settings/lampWrites';

/** What drivers are told besides their light, as writes that they confirm. */

/** In Hz. */
export const frequencyWrite = (btAddr: AddressText, frequency: number) =>
  brandWrite(btAddr, 83, () => LightUtil.setLightFreq(btAddr, frequency));

export const pinsWrite = (btAddr: AddressText, pins: Bytes) =>
  brandWrite(btAddr, 67, () => PinUtil.setPin(btAddr, pins));

type Driver = { btAddr: AddressText; unit: number; pid: number; cid: number };

/** In mA. A driver keeps its range, here in percent, as a share of the light at its highest current: it moves too. */
export function currentWrites({ btAddr, unit, pid, cid }: Driver, current: number, range?: Range) {
  const writes: Write[] = [brandWrite(btAddr, 37, () => MeshUtil.setCurrent(btAddr, current))];
  const share = MeshUtil.shareOfCurrent(pid, cid, current);
  if (range) writes.push(rangeWrite(btAddr, unit, { min: range.min, max: range.max * share }));
  return writes;
}
