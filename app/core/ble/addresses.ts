import type { Address, AddressText } from '../../platform/mesh/contract';
import { byte2HexStr } from './bytes';

/** The bytes by which the mesh knows a device, the address text's in reverse; nothing for what is no address text. */
export function hexStringToBytesInv(address: AddressText | undefined): number[] | null {
  if (!address?.includes(':')) return null;
  return address
    .split(':')
    .map(byte => Number.parseInt(byte, 16))
    .reverse();
}

/** The address text of the reversed bytes that lie in a message. */
export const byte2HexStrInv = (bytes: Address, from = 0, to = from + 6): AddressText =>
  str2BtAddr(byte2HexStr(bytes.slice(from, to).reverse())) ?? '';

/** The address text of "aabbccddeeff" or "AA:BB:…", as labels and files carry it; nothing when a digit is missing. */
export function str2BtAddr(digits: string): AddressText | null {
  const plain = btAddr2Str(digits);
  if (plain.length % 2) return null;
  return (plain.match(/../g) ?? []).join(':').toUpperCase();
}

/** An address text without its colons. */
export const btAddr2Str = (address: AddressText) => address.replaceAll(':', '');
