import { BleUtil } from '../../core/ble/BleUtil';
import { fields, list, reader, uint8, uint16 } from '../../core/ble/fields';

const { u16 } = BleUtil;

/** Ops that read and write it; the answer to the first is `light_power_setting` and `get_orvine_energy_setting`. */
export const OP_SETTING_GET = 0xffd0 + 0x8000;
export const OP_SETTING_SET = 0xffd1 + 0x8000;

/** Types of a device that records nothing, that keeps a record itself, and that has forgotten it and begun no other. */
export const OFF = 0;
export const LOCAL = 1;
export const CLEAR = 3;

const UNITS = 16;

/** Whether and how often a device records what it uses, and the rated power of its units in watts. */
export type EnergySetting = { type: number; minutes: number; mode: number; powers: number[] };

export const isRecording = ({ type }: EnergySetting) => type !== OFF && type !== CLEAR;

export const energySetting = ({ type, minutes, mode, powers }: EnergySetting) => [
  type,
  ...u16(minutes),
  mode,
  ...Array.from({ length: UNITS }, (_, unit) => u16(powers[unit] ?? 0)).flat(),
];

/** Some devices tell only of the units that they have. */
export const readEnergySetting = reader(
  fields<EnergySetting>({ type: uint8, minutes: uint16, mode: uint8, powers: list(uint16, 1) }),
);
