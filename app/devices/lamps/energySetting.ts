import { BleUtil } from '../../core/ble/BleUtil';
import type { Bytes } from '../../platform/mesh/contract';

const { u16, byte2short } = BleUtil;

/** Ops that read and write it; the answer to both is `light_power_setting` and `get_orvine_energy_setting`. */
export const OP_SETTING_GET = 0xffd0 + 0x8000;
export const OP_SETTING_SET = 0xffd1 + 0x8000;

const UNITS = 16;
export const POWERS_START = 4;

/** Whether and how often a device records what it uses, and the rated power of its units in watts. */
export type EnergySetting = { type: number; minutes: number; mode: number; powers: number[] };

export const energySetting = ({ type, minutes, mode, powers }: EnergySetting) => [
  type,
  ...u16(minutes),
  mode,
  ...Array.from({ length: UNITS }, (_, unit) => u16(powers[unit] ?? 0)).flat(),
];

export const readEnergySetting = (data: Bytes): EnergySetting => ({
  type: data[0] & 0xff,
  minutes: byte2short(data, 1),
  mode: data[3] & 0xff,
  powers: Array.from({ length: UNITS }, (_, unit) => byte2short(data, POWERS_START + 2 * unit)),
});
