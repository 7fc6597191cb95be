import { u16BE, u32BE, zeros } from '../bytes';
import type { VendorKind } from './message';

const MODBUS = 0x8000;

/** In tenths of a percent, in tenths of a degree, and in lux. */
const HUMIDITY = 485;
const TEMPERATURE = 224;
const LIGHT = 320;

/** Answers in the form of the Modbus device inside: address, function, length, registers and two check bytes. */
export const climateSensor: VendorKind = {
  [MODBUS]: ({ reply }) =>
    reply([0, 1, 3, 18, ...u16BE(HUMIDITY), ...u16BE(TEMPERATURE), ...zeros(10), ...u32BE(LIGHT), ...zeros(2)]),
};
