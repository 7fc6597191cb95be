import { readU16, zeros } from '../bytes';
import { faults } from '../faults';
import type { Node } from '../node';

const NETWORK = [192, 168, 1];
const ROUTER = [...NETWORK, 1];
const MASK = [255, 255, 255, 0];
/** What the router hands out. */
const FIRST_HOST = 10;
const HOSTS = 240;

/** Address, router and mask of a gateway: the fixed ones, or those that the router has given it. */
export function presentAddress({ settings: { ip = [] }, vAddr, address }: Node) {
  if (faults.unaddressed.has(address)) return zeros(12);
  return ip.some(Boolean) ? ip : [...NETWORK, FIRST_HOST + (readU16(vAddr, 0) % HOSTS), ...ROUTER, ...MASK];
}
