import { BleUtil } from '../core/ble/BleUtil';
import { isDemo } from '../core/constant/modes';
import type { Address, AddressText } from '../platform/mesh/contract';
import { toGroupId } from './sending';
import { type ControlId, getvAddr } from './units/lookups';

/**
 * Settings of devices and groups. In the demo home nothing is sent: its devices don't exist, but the network that was
 * joined before it still is, with groups of the same ids.
 */

/** Where commands to a device go; empty, and then nothing is sent, for what is no address. */
export const macAddress = (btAddr: ControlId): Address => BleUtil.hexStringToBytesInv(String(btAddr)) ?? [];

/** The virtual address, or else the public one. */
export function virtualOrMacAddress(btAddr: AddressText): Address {
  const vAddr = getvAddr(btAddr);
  return vAddr.length > 0 ? vAddr : macAddress(btAddr);
}

/** Hands a command the address to send to; without one there is nothing to do. */
export function toDevice(
  btAddr: AddressText,
  command: (address: Address) => void,
  addressOf: (btAddr: AddressText) => Address = macAddress,
) {
  const address = addressOf(btAddr);
  if (address.length > 0 && !isDemo()) command(address);
}

export function toGroup(group: ControlId, command: (id: number) => void) {
  const id = toGroupId(group);
  if (!Number.isNaN(id) && !isDemo()) command(id);
}

/** What concerns the network as a whole. */
export function toNetwork(command: () => void) {
  if (!isDemo()) command();
}
