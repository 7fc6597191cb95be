import type { Life } from '../../../core/Life';
import { confirm, deviceWrite, verdictOf } from '../../../devices/confirmed';
import { gatewayAddress } from '../../../devices/gatewayAddress';
import type { TextKey } from '../../../i18n/en';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';

/** Who gives a gateway its address, as routes carry it. */
export const IpType = { AUTOMATIC: 0, MANUAL: 1 };

/** A gateway needs so long to come back under its new address. */
export const SETTLE_MS = 5000;

/** What a gateway is given in place of an automatic address, as dotted texts. */
export type FixedAddress = { ipAddress: string; router: string; subnetMask: string };

/** In the order in which a gateway takes them, each with the text that asks for it. */
const FIELDS = [
  ['ipAddress', 'gateway_tips1'],
  ['router', 'gateway_tips3'],
  ['subnetMask', 'gateway_tips2'],
] as const;

const isDotted = (text: string) =>
  /^\d{1,3}(\.\d{1,3}){3}$/.test(text.trim()) && text.split('.').every(part => Number(part) <= 255);

/** The twelve numbers for `setIpManual`, or the text that asks for the first field that is no address. */
export function fixedAddress(address: FixedAddress): number[] | TextKey {
  const [, fault] = FIELDS.find(([field]) => !isDotted(address[field])) ?? [];
  return fault ?? FIELDS.flatMap(([field]) => address[field].split('.').map(Number));
}

/** Gives a gateway those numbers, or without them leaves its address to the router. False unless it has agreed. */
export async function setAddress(life: Life, btAddr: AddressText, address: Bytes | undefined, method: number) {
  const send = () => (address ? MeshUtil.setIpManual(btAddr, address, method) : MeshUtil.setIpAuto(btAddr, method));
  const isTaken = await confirm(
    deviceWrite(btAddr, send, 'onIpSetStatus', ({ status }) => verdictOf(status)),
    { life },
  );
  // Its old address may soon be another's.
  if (isTaken) gatewayAddress.forget(btAddr);
  return isTaken;
}
