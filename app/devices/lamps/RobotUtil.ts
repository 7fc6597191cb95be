import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { within } from '../../core/within';
import { toDevice, toGroup } from '../../mesh/delivery';
import { type ControlId, getvAddr } from '../../mesh/units/lookups';
import { sendVendor } from '../../mesh/vendor/vendor';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, Bytes } from '../../platform/mesh/contract';

const { u16, byte2short } = BleUtil;

/** Op that moves a motor. */
const OP_MOTOR_SET = 0xfff4 + 0x8000;
const VENDOR_OP_ROBOT = 20;
/** The motors are a unit of their own. */
const MOTORS = 1;
/** First byte of a motor's record while another one follows, and of every command. */
const MORE = 3;

/** The three motors in the order of their numbers: how an angle in degrees is sent, and read back. */
const motors = {
  focalLength: {
    toRaw: (degrees: number) => Math.trunc((120 * (degrees - 15)) / 21),
    fromRaw: (raw: number) => within(Math.round((21 * raw) / 120) + 15, [15, 36]),
  },
  robotLevel: { toRaw: (degrees: number) => degrees, fromRaw: (raw: number) => raw },
  swing: {
    toRaw: (degrees: number) => Math.min(60, degrees + 30),
    fromRaw: (raw: number) => within(raw - 30, [-30, 60]),
  },
};

export type Motor = keyof typeof motors;
const names = Object.keys(motors) as Motor[];

const move = (motor: Motor, degrees: number) => [MORE, names.indexOf(motor), ...u16(motors[motor].toRaw(degrees))];
const reset = (motor: Motor) => [49, 0, names.indexOf(motor)];

/** Motorised light heads, and the remote that recalls their scenes. */
export const RobotUtil = {
  setData: (btAddr: AddressText, motor: Motor, degrees: number) =>
    toDevice(btAddr, address => ZiRuzUdi.vendorSend(address, MOTORS, OP_MOTOR_SET, move(motor, degrees)), getvAddr),
  setGroupData: (group: ControlId, motor: Motor, degrees: number) =>
    toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, OP_MOTOR_SET, move(motor, degrees))),

  /** Lets a motor find its start again. */
  resetData: (btAddr: AddressText, motor: Motor) =>
    toDevice(
      btAddr,
      address => ZiRuzUdi.vendorSend(address, MOTORS, constant.VENDOR_OP_UMBRIX, reset(motor)),
      getvAddr,
    ),
  resetGroupData: (group: ControlId, motor: Motor) =>
    toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, constant.VENDOR_OP_UMBRIX, reset(motor))),

  /** Of `get_robot_data`: the motors that it tells of, in degrees. The answer to a ping counts them from 1. */
  readMotors(data: Bytes, first = 0): { [Name in Motor]?: number } {
    const angles: { [Name in Motor]?: number } = {};
    for (let pos = 0; pos + 4 <= data.length; pos += 4) {
      const motor = names[(data[pos + 1] & 0xff) - first];
      if (motor) angles[motor] = motors[motor].fromRaw(byte2short(data, pos + 2));
      if ((data[pos] & 0xff) !== MORE) break;
    }
    return angles;
  },

  // The scenes on the ten keys of the remote; the answer to the first is `robot_setting`

  getRemoteSceneSetting: (btAddr: AddressText) =>
    toDevice(btAddr, address => sendVendor(address, VENDOR_OP_ROBOT, [0])),
  setRemoteSceneSetting: (btAddr: AddressText, scenes: readonly number[]) =>
    toDevice(btAddr, address => sendVendor(address, VENDOR_OP_ROBOT, [1, ...scenes])),
  /** Of `robot_setting`. */
  readRemoteScenes: (data: Bytes) =>
    data.length === 11 && data[0] === 2 ? data.slice(1).map(scene => scene & 0xff) : undefined,
};
