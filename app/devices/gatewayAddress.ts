import type { Life } from '../core/Life';
import { getIpInfo } from '../mesh/settings/gatewaySettings';
import { sourceAddress } from '../mesh/vendor/source';
import { meshEvents } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

const addresses = new Map<AddressText, string>();

/** Four bytes as "192.168.1.50". */
export const dotted = (bytes: Bytes, pos = 0) =>
  bytes
    .slice(pos, pos + 4)
    .map(value => value & 0xff)
    .join('.');

/** Where gateways are in the local network, as each of them last told it over the mesh. */
export const gatewayAddress = {
  of: (btAddr: AddressText) => addresses.get(btAddr),
  keep: (btAddr: AddressText, ip: string) => void addresses.set(btAddr, ip),
  forget: (btAddr: AddressText) => void addresses.delete(btAddr),
  isAnyKnown: () => addresses.size > 0,

  /** Of a request to the gateway itself; empty, so that it fails, while its address isn't known. */
  url: (btAddr: AddressText, port: string, path: string) =>
    addresses.has(btAddr) ? `http://${addresses.get(btAddr)}:${port}${path}` : '',

  /** Asks a gateway now and every so many ms, until it has an address. */
  ask(life: Pick<Life, 'listen' | 'every'>, btAddr: AddressText, ms: number, found: (ip: string) => void) {
    const endAsking = life.every(ms, () => getIpInfo(btAddr));
    const endListening = life.listen(meshEvents, 'onIpCurrentGet', reply => {
      if (sourceAddress(reply) !== btAddr || !reply.ip.slice(0, 4).some(Boolean)) return;
      const ip = dotted(reply.ip);
      endAsking();
      endListening();
      addresses.set(btAddr, ip);
      found(ip);
    });
    getIpInfo(btAddr);
  },
};
