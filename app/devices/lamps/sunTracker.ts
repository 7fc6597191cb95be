import { BleUtil } from '../../core/ble/BleUtil';
import { after, as, fields, float32, list, uint8, uint16 } from '../../core/ble/fields';
import { SyncStorage } from '../../core/SyncStorage';
import { toDevice } from '../../mesh/delivery';
import { valueReader } from '../../mesh/vendor/replyStatus';
import { sendVendor } from '../../mesh/vendor/vendor';
import type { AddressText } from '../../platform/mesh/contract';

const { u16 } = BleUtil;

const VENDOR_OP_LOCATION = 33;

const send = (btAddr: AddressText, ...message: number[]) =>
  toDevice(btAddr, address => sendVendor(address, VENDOR_OP_LOCATION, message));

/** Four bytes, little-endian, single precision. */
function f32(value: number) {
  const bytes = new DataView(new ArrayBuffer(4));
  bytes.setFloat32(0, value, true);
  return [...new Uint8Array(bytes.buffer)];
}

/** Longitude and latitude of where the phone was last, as exactly as a light is told them. */
export function lastPlace() {
  const place = [SyncStorage.getText('longitude'), SyncStorage.getText('latitude')].map(Number);
  return place.some(Boolean) ? place.map(degrees => Number(degrees.toFixed(4))) : undefined;
}

/** In degrees; unknown while the light hasn't found its place. */
const angles = { horizontal: float32, pitch: float32 };

/**
 * A light that turns after the sun. Its answers are `light_chase_setting`; their first byte is one of the numbers
 * here, and the readers below take the whole answer and give nothing when it holds no value.
 */
export const sunTracker = {
  LOCATION_RET: 2,
  DEMO_RET: 5,
  REAL_RUN_STATUS_RET: 7,
  RUN_DATE_ANGLE_RET: 9,
  RUN_MODE_RET: 16,
  HORIZONTAL_ANGLE_RET: 22,
  PITCH_ANGLE_RET: 25,
  HORIZONTAL_MOTOR_SPEED_RET: 29,

  /** Tells the light where it is: at the phone's last known place. */
  setLightLocation(btAddr: AddressText) {
    const place = lastPlace();
    if (place) send(btAddr, 1, ...place.flatMap(f32));
  },

  // A day in a few minutes
  getChaseMode: (btAddr: AddressText) => send(btAddr, 3),
  setChaseMode: (btAddr: AddressText, on: boolean, speed: number) => send(btAddr, 4, on ? 1 : 0, ...u16(speed)),
  readChaseMode: valueReader(fields({ isOn: as(uint8, mode => mode === 1), speed: uint16 })),
  setChaseReset: (btAddr: AddressText) => send(btAddr, 12),

  /** [not read, year u16, month, day, hour, minute, second, two angles] */
  getRunStatus: (btAddr: AddressText) => send(btAddr, 6),
  readRunStatus: valueReader(after(8, fields(angles))),

  /** [speed u16, year u16, month, day], then a point for each time of the day: [hour, minute, two angles] */
  getDemoRunStatus: (btAddr: AddressText) => send(btAddr, 8),
  readRunPlan: valueReader(after(6, list(fields({ hour: uint8, minute: uint8, ...angles })))),

  // Turning it by hand
  getChaseRunMode: (btAddr: AddressText) => send(btAddr, 15),
  setChaseRunMode: (btAddr: AddressText, isManual: boolean) => send(btAddr, 14, isManual ? 1 : 0),
  readRunMode: valueReader(fields({ isManual: as(uint8, mode => mode === 1) })),
  /** 1 against wind, 2 against dust. */
  setChaseSpecialMode: (btAddr: AddressText, mode: number) => send(btAddr, 17, mode),
  getChaseHAngle: (btAddr: AddressText) => send(btAddr, 21),
  setChaseHAngle: (btAddr: AddressText, degrees: number) => send(btAddr, 20, ...u16(degrees)),
  getChasePAngle: (btAddr: AddressText) => send(btAddr, 24),
  setChasePAngle: (btAddr: AddressText, degrees: number) => send(btAddr, 23, ...u16(degrees)),
  /** `motor` is 0 for the horizontal one and 1 for the pitch. */
  setChaseStopAngle: (btAddr: AddressText, motor: number) => send(btAddr, 26, motor),
  getHorizontalMotorSpeed: (btAddr: AddressText) => send(btAddr, 28),
  setHorizontalMotorSpeed: (btAddr: AddressText, speed: number) => send(btAddr, 27, ...u16(speed)),
  /** An angle or a speed. */
  readChaseNumber: valueReader(uint16),
};
