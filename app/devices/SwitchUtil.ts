// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../core/ble/BleUtil';
import { after, as, type Field, fields, list, reader, uint8 } from '../core/ble/fields';
import { toDevice } from '../mesh/delivery';
import { valueReader } from '../mesh/vendor/replyStatus';
import { VendorUmbrix } from '../mesh/vendor/VendorUmbrix';
import { sendBrand, sendVendor } from '../mesh/vendor/vendor';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

/** Red, green and blue, 0 to 255 each. */
export type Rgb = [red: number, green: number, blue: number];

const rgb: Field<Rgb> = as(fields({ red: uint8, green: uint8, blue: uint8 }), ({ red, green, blue }) => [
  red,
  green,
  blue,
]);

/** Hour and minute of start and end: all zeros for never, 0:00 to 24:00 for the whole day. */
export type LockTime = [startHour: number, startMinute: number, endHour: number, endMinute: number];

const KEYS = 8;

const SW_SET_BTN_NAME_OP_CODE = 24;
const NAME_CLEAR = 0;
const NAME_WRITE = 1;
const NAME_REFRESH = 3;
/** Where a panel keeps the name of each of four keys; the last has no place. */
const NAME_AREAS = [0xf0000, 0xf1000, 0xf2000, 0];
/** In characters. */
const FIRST_PIECE = 2;

const sendButtonName = (btAddr: AddressText, data: Bytes) =>
  toDevice(btAddr, address => sendVendor(address, SW_SET_BTN_NAME_OP_CODE, data));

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
  readSwitchColor: reader(as(after(1, list(uint8, 2)), ([first, second]) => first === 0 && second === 1)),

  // Colour of the back-light, the same for all keys

  getSwitchBgRGB: (btAddr: AddressText) => sendBrand(btAddr, [89]),
  setSwitchBgRGB: (btAddr: AddressText, colour: Rgb) =>
    sendBrand(btAddr, [90, 0, ...Array.from({ length: KEYS }, () => colour).flat()]),
  /** Of `switch_bg_rgb`. */
  readSwitchBgRGB: valueReader(as(after(1, list(rgb, KEYS)), ([first]) => first)),

  // Panels whose keys and back-light have a colour each

  getLCSwitchBgRGB: (btAddr: AddressText) => sendBrand(btAddr, [125]),
  setLCSwitchRGB: (btAddr: AddressText, keys: Rgb, backLight: Rgb) => sendBrand(btAddr, [126, ...keys, ...backLight]),
  /** Of `switch_lc_rgb`. */
  readLCSwitchRGB: valueReader(fields({ keys: rgb, backLight: rgb })),

  // Child lock

  getLockTime: (btAddr: AddressText) => sendBrand(btAddr, [68]),
  setLockTime: (btAddr: AddressText, ...time: LockTime) => sendBrand(btAddr, [69, ...time]),
  /** Of `switch_lock_time`. */
  readLockTime: reader(as(after(2, list(uint8, 4)), bytes => bytes.slice(0, 4) as LockTime)),

  /** The answer to both is `switch_lock_state`; 255 puts the times into force. */
  getLock: (btAddr: AddressText) => sendBrand(btAddr, [71]),
  setLock: (btAddr: AddressText, value: number) => sendBrand(btAddr, [72, value]),

  // Panels that show the names of their keys

  refreshSwBtnName: (btAddr: AddressText) => sendButtonName(btAddr, [NAME_REFRESH]),
  clearSwBtnName: (btAddr: AddressText, button: number) =>
    sendButtonName(btAddr, [NAME_CLEAR, ...BleUtil.u32(NAME_AREAS[button % NAME_AREAS.length])]),
  /** The first two characters and the rest travel apart, each as [1, button, sequence, characters in all, UTF-8]. */
  setSwBtnName(btAddr: AddressText, button: number, name: string) {
    const characters = [...name];
    const pieces =
      characters.length > FIRST_PIECE
        ? [characters.slice(0, FIRST_PIECE), characters.slice(FIRST_PIECE)]
        : [characters];
    for (const [sequence, piece] of pieces.entries()) {
      sendButtonName(btAddr, [
        NAME_WRITE,
        button,
        sequence,
        characters.length,
        ...BleUtil.stringToByte(piece.join('')),
      ]);
    }
  },

  /** The answer is `onBatteryStatus`. */
  getBattery: (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.getBattery(address)),
};
