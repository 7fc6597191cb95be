import { constant } from '../core/constant';
import { ZiRuzUdi } from '../platform/mesh';
import { type ControlId, sendAddress } from './lookups';
import { toGroupId } from './sending';

/** Light modes: what newer lamps run in place of colour loops. Type 1 starts a mode. */
export const LightModeUtil = {
  LIGHT_MODE_ID4: 67,
  LIGHT_MODE_ID7: 70,
  LIGHT_MODE_ID8: 71,
  LIGHT_MODE_ID9: 72,

  lightModeControl(btAddr: ControlId, type: number, mode: number) {
    const address = sendAddress(btAddr);
    if (address.length > 0) ZiRuzUdi.lightModeControl(address, type, mode, constant.ACK_TYPE_NONE);
  },

  lightModeGroupControl: (group: ControlId, type: number, mode: number) =>
    ZiRuzUdi.lightModeControlGroup(toGroupId(group), type, mode, constant.ACK_TYPE_NONE),

  getLightMode(btAddr: ControlId) {
    const address = sendAddress(btAddr);
    if (address.length > 0) ZiRuzUdi.lightModeStatusGet(address);
  },
};
