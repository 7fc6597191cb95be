import type { TextKey } from '../../../i18n/en';

/** What a gateway is given in place of an automatic address, as dotted texts. */
export type FixedAddress = { ipAddress: string; router: string; subnetMask: string };

/** In the order in which a gateway takes them, each with the text that asks for it. */
const FIELDS = [
  ['ipAddress', 'gateway_tips1'],
  ['router', 'gateway_tips3'],
  ['subnetMask', 'gateway_tips2'],
] as const;

export const isDotted = (text: string) =>
  /^\d{1,3}(\.\d{1,3}){3}$/.test(text.trim()) && text.split('.').every(part => Number(part) <= 255);

/** The twelve numbers for `setIpManual`, or the text that asks for the first field that is no address. */
export function fixedAddress(address: FixedAddress): number[] | TextKey {
  const [, fault] = FIELDS.find(([field]) => !isDotted(address[field])) ?? [];
  return fault ?? FIELDS.flatMap(([field]) => address[field].split('.').map(Number));
}
