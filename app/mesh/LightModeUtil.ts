// Complete: a message that devices understand stays here also while nobody sends it.

import { constant } from '../core/constant';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { toDevice, toGroup } from './delivery';
import type { ControlId } from './units/lookups';

const { ACK_TYPE_NONE } = constant;

/** Light modes: what newer lamps run in place of colour loops. Type 1 starts a mode. */
export const LightModeUtil = {
  LIGHT_MODE_ID4: 67,
  LIGHT_MODE_ID7: 70,
  LIGHT_MODE_ID8: 71,
  LIGHT_MODE_ID9: 72,

  lightModeControl: (btAddr: AddressText, type: number, mode: number) =>
    toDevice(btAddr, address => ZiRuzUdi.lightModeControl(address, type, mode, ACK_TYPE_NONE)),

  lightModeGroupControl: (group: ControlId, type: number, mode: number) =>
    toGroup(group, id => ZiRuzUdi.lightModeControlGroup(id, type, mode, ACK_TYPE_NONE)),

  getLightMode: (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.lightModeStatusGet(address)),
};
