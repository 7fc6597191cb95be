import { deviceWrite, type Write } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { PinUtil } from '../../../devices/lamps/PinUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { DONE } from '../../../mesh/vendor/replyStatus';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';
import { word } from '../../common/sensing/sensorCodec';
import { type Range, rangeWrite } from '../../common/settings/lampWrites';

/** What drivers are told besides their light, as writes that they confirm. */

const { ZQ_PROFILE_CORE_OP_VENDOR_UMBRIX: BRAND_OP } = ProfileConstant;

/** A write that is answered with this number and a status. */
const answeredWith = (answer: number, btAddr: AddressText, send: () => void) =>
  deviceWrite(
    btAddr,
    send,
    'onVendorDataReceived',
    ({ opcode, data: [first, status] }) => word(opcode) === BRAND_OP && first === answer && status === DONE,
  );

/** In Hz. */
export const frequencyWrite = (btAddr: AddressText, frequency: number) =>
  answeredWith(83, btAddr, () => LightUtil.setLightFreq(btAddr, frequency));

export const pinsWrite = (btAddr: AddressText, pins: Bytes) =>
  answeredWith(67, btAddr, () => PinUtil.setPin(btAddr, pins));

/** The id of the product that a device is to become. From its answer on the home expects other units. */
export const modelWrite = (btAddr: AddressText, model: number) =>
  answeredWith(31, btAddr, () => MeshUtil.setPwm5Pid(btAddr, model));

type Driver = { btAddr: AddressText; unit: number; pid: number; cid: number };

/** In mA. A driver keeps its range, here in percent, as a share of the light at its highest current: it moves too. */
export function currentWrites({ btAddr, unit, pid, cid }: Driver, current: number, range?: Range) {
  const writes: Write[] = [answeredWith(37, btAddr, () => MeshUtil.setCurrent(btAddr, current))];
  const share = MeshUtil.shareOfCurrent(pid, cid, current);
  if (range) writes.push(rangeWrite(btAddr, unit, { min: range.min, max: range.max * share }));
  return writes;
}
