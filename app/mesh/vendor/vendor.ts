import { constant } from '../../core/constant';
import { ZiRuzUdi } from '../../platform/mesh';
import type { Address, AddressText, Bytes } from '../../platform/mesh/contract';
import { toDevice } from '../delivery';

/** Sends a vendor message to a device's first unit; nothing without an address. */
export function sendVendor(address: Address, op: number, data: Bytes) {
  if (address.length > 0) ZiRuzUdi.vendorSend(address, constant.UNIT0, op, data);
}

/** Sends a message of the brand's own op; its first byte says what it is about. */
export const sendBrand = (btAddr: AddressText, data: Bytes, addressOf?: (btAddr: AddressText) => Address) =>
  toDevice(btAddr, address => sendVendor(address, constant.VENDOR_OP_UMBRIX, data), addressOf);
