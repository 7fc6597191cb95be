// Complete: a message that devices understand stays here also while nobody sends it.

import { constant } from '../../core/constant';
import type { TextKey } from '../../i18n/en';
import { toDevice, toGroup } from '../../mesh/delivery';
import type { ControlId } from '../../mesh/units/lookups';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, Bytes } from '../../platform/mesh/contract';

const send = (btAddr: AddressText, unit: number, message: Bytes) =>
  toDevice(btAddr, address => ZiRuzUdi.vendorSend(address, unit, constant.VENDOR_OP_UMBRIX, message));
const sendGroup = (group: ControlId, message: Bytes) =>
  toGroup(group, id => ZiRuzUdi.vendorSendGroup(id, constant.VENDOR_OP_UMBRIX, message));

/** Lamps with two colour temperatures, which change them by themselves. The answers are `gorlavi_mode_status`. */
export const GorlaviUtil = {
  /** The names of the modes, by number. */
  GORLAVI_MODE: ['auto_mode', 'day_mode', 'night_mode'] satisfies TextKey[],
  gorlaviModeGet: (btAddr: AddressText, unit: number) => send(btAddr, unit, [50]),
  gorlaviModeSet: (btAddr: AddressText, unit: number, mode: number) => send(btAddr, unit, [51, mode]),
  gorlaviModeGroupSet: (group: ControlId, mode: number) => sendGroup(group, [51, mode]),

  /** How they follow the day. */
  TEMP_RHYTHMIC_MODE: ['auto_mode', 'manual_mode', 'human_factor_lighting', 'standard_mode'] satisfies TextKey[],
  tempRhythmicModeGet: (btAddr: AddressText, unit: number) => send(btAddr, unit, [86]),
  tempRhythmicModeSet: (btAddr: AddressText, unit: number, mode: number) => send(btAddr, unit, [87, mode]),
  tempRhythmicModeGroupSet: (group: ControlId, mode: number) => sendGroup(group, [87, mode]),
};
