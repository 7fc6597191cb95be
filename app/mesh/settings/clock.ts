import { constant } from '../../core/constant';
import { ZiRuzUdi } from '../../platform/mesh';
import type { Address } from '../../platform/mesh/contract';

/** The phone's lead over UTC in hours; some zones have a fraction. */
export const utcOffset = (date = new Date()) => -date.getTimezoneOffset() / 60;

/** Sets a device's clock to the phone's local time, or to another one. */
export function setClock(address: Address, unit = constant.UNIT_MASK_ALL, now = new Date()) {
  ZiRuzUdi.timeSet(
    address,
    unit,
    now.getFullYear(),
    now.getMonth() + 1,
    now.getDate(),
    now.getHours(),
    now.getMinutes(),
    now.getSeconds(),
    now.getDay(),
    utcOffset(now),
    constant.ACK_TYPE_NONE,
  );
}
