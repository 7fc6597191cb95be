import { deviceWrite, verdictOf } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import type { AddressText } from '../../../platform/mesh/contract';
import { word } from '../sensing/sensorCodec';

const { ZQ_PROFILE_CORE_OP_VENDOR_UMBRIX: BRAND_OP } = ProfileConstant;

/** A message of the brand's own that is answered with this number and a status. */
export const brandWrite = (btAddr: AddressText, answer: number, send: () => void) =>
  deviceWrite(
    btAddr,
    send,
    'onVendorDataReceived',
    ({ opcode, data: [first, status] }) => word(opcode) === BRAND_OP && first === answer && verdictOf(status),
  );

/** The id of the product that a device is to become. From its answer on the home expects other units. */
export const modelWrite = (btAddr: AddressText, model: number) =>
  brandWrite(btAddr, 31, () => MeshUtil.setPwm5Pid(btAddr, model));

/** For a light that follows the sun; `answer` is one of the numbers in `LightUtil`. */
export const sunTrackerWrite = (btAddr: AddressText, answer: number, send: () => void) =>
  deviceWrite(
    btAddr,
    send,
    'light_chase_setting',
    ({ data: [first, status] }) => first === answer && verdictOf(status),
  );
