import type { AddressText } from '../../platform/mesh/contract';
import { byte2HexStrInv } from './addresses';

const below = (limit: number) => Math.floor(Math.random() * limit);

/** A made-up address for a device that doesn't exist. */
export const randomMac = (): AddressText => byte2HexStrInv([below(255), below(255), below(255), 0x33, 0x22, 0x11]);

/** Three hexadecimal digits, none of them 0: where a run of packet numbers begins. */
export const randSeqId = () => [1, 16, 256].reduce((id, place) => id + place * (1 + below(15)), 0);
