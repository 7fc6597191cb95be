import { list, uint8 } from '../../core/ble/fields';
import { valueReader } from '../../mesh/vendor/replyStatus';
import { sendBrand } from '../../mesh/vendor/vendor';
import type { AddressText, Bytes } from '../../platform/mesh/contract';

/** How a driver is wired: the number of the output that each colour channel uses. */
export const PinUtil = {
  getPin: (btAddr: AddressText) => sendBrand(btAddr, [65]),
  setPin: (btAddr: AddressText, pins: Bytes) => sendBrand(btAddr, [66, ...pins]),
  /** Of `light_pin_status`: the factory's wiring, then the one in use. */
  readPin: valueReader(list(uint8, 4)),
};
