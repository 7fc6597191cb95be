import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { toDevice } from '../mesh/delivery';
import { sendBrand } from '../mesh/vendor/vendor';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

const { u16, byte2short } = BleUtil;

/** A command of roller curtains. */
const stroke =
  (...command: number[]) =>
  (btAddr: AddressText) =>
    sendBrand(btAddr, [85, 3, ...command]);

/** The unit that turns a curtain's blades. */
export const BLADES = 1;
/** How far they turn, in degrees. */
export const WIDEST_ANGLE = 180;

/** What curtain motors are told besides their position. */
export const CurtainUtil = {
  /** Lets a motor forget its way, which it then learns again. */
  clearCurtainStroke: (btAddr: AddressText) => sendBrand(btAddr, [43]),

  // The limits of a roller curtain: run there, then store the place
  openRollerCurtainStroke: stroke(1),
  closeRollerCurtainStroke: stroke(2),
  stopRollerCurtainStroke: stroke(3),
  deleteRollerCurtainStroke: stroke(7),
  setRollerCurtainStrokeUp: stroke(9, 1),
  setRollerCurtainStrokeDown: stroke(9, 2),

  /** The angle that the blades take after a power cut, 0 to 180 degrees. */
  setCurtainAngle: (btAddr: AddressText, degrees: number) =>
    toDevice(btAddr, address => {
      const record = [...u16(constant.ZQ_PROFILE_FUNCTION_ID_LEVEL), ...u16((65535 * degrees) / WIDEST_ANGLE)];
      ZiRuzUdi.powerupStateSet(address, BLADES, record, constant.ACK_TYPE_NONE);
    }),
  /** Of `onPowerupStateChanged`. */
  readCurtainAngle: (record: Bytes) =>
    record.length === 4 ? Math.round((WIDEST_ANGLE * byte2short(record, 2)) / 65535) : 0,
};
