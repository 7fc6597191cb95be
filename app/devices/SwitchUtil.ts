import { toDevice } from '../mesh/delivery';
import { readValue } from '../mesh/vendor/replyStatus';
import { VendorUmbrix } from '../mesh/vendor/VendorUmbrix';
import { sendBrand } from '../mesh/vendor/vendor';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

/** Red, green and blue, 0 to 255 each. */
export type Rgb = [red: number, green: number, blue: number];

const readRgb = (bytes: Bytes, pos: number): Rgb => [bytes[pos] & 0xff, bytes[pos + 1] & 0xff, bytes[pos + 2] & 0xff];

/** Hour and minute of start and end: all zeros for never, 0:00 to 24:00 for the whole day. */
export type LockTime = [startHour: number, startMinute: number, endHour: number, endMinute: number];

const KEYS = 8;

/** The settings of wall panels: what they are asked and told, and how their answers read. */
export const SwitchUtil = {
  // Vibration of the keys, and back-light when somebody comes near

  /** The answers are `switch_vibrate` and `motion_duration`, 0 for off. */
  getSwitchVibrateMotion: VendorUmbrix.getSwitchSetting,
  setSwitchVibrate: (btAddr: AddressText, on: boolean) => sendBrand(btAddr, [8, on ? 1 : 0, 0]),
  setSwitchMotion: (btAddr: AddressText, on: boolean) => VendorUmbrix.setMotionDuration(btAddr, on ? 1 : 0),

  // Colour of the key lights: orange or white

  getSwitchColor: (btAddr: AddressText) => sendBrand(btAddr, [32]),
  setSwitchColor: (btAddr: AddressText, isOrange: boolean) => sendBrand(btAddr, [33, ...(isOrange ? [0, 1] : [1, 0])]),
  /** Of `sw_led_color`: whether the lights are orange. */
  readSwitchColor: (data: Bytes) => data[1] === 0 && data[2] === 1,

  // Colour of the back-light, the same for all keys

  getSwitchBgRGB: (btAddr: AddressText) => sendBrand(btAddr, [89]),
  setSwitchBgRGB: (btAddr: AddressText, colour: Rgb) =>
    sendBrand(btAddr, [90, 0, ...Array.from({ length: KEYS }, () => colour).flat()]),
  /** Of `switch_bg_rgb`. */
  readSwitchBgRGB(data: Bytes): Rgb | undefined {
    const value = readValue(data);
    return value?.length === 1 + 3 * KEYS ? readRgb(value, 1) : undefined;
  },

  // Panels whose keys and back-light have a colour each

  getLCSwitchBgRGB: (btAddr: AddressText) => sendBrand(btAddr, [125]),
  setLCSwitchRGB: (btAddr: AddressText, keys: Rgb, backLight: Rgb) => sendBrand(btAddr, [126, ...keys, ...backLight]),
  /** Of `switch_lc_rgb`. */
  readLCSwitchRGB(data: Bytes): { keys: Rgb; backLight: Rgb } | undefined {
    const value = readValue(data);
    return value && { keys: readRgb(value, 0), backLight: readRgb(value, 3) };
  },

  // Child lock

  getLockTime: (btAddr: AddressText) => sendBrand(btAddr, [68]),
  setLockTime: (btAddr: AddressText, ...time: LockTime) => sendBrand(btAddr, [69, ...time]),
  /** Of `switch_lock_time`. */
  readLockTime: (data: Bytes) =>
    data.length < 6 ? undefined : (data.slice(2, 6).map(byte => byte & 0xff) as LockTime),

  /** 255 puts the times into force; the answer is `switch_lock_state`. */
  setLock: (btAddr: AddressText, value: number) => sendBrand(btAddr, [72, value]),

  /** The answer is `get_battery_status`. */
  getBattery: (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.getBattery(address)),
};
