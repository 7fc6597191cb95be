import { after, type Field, fields, reader, uint8, uint16Be } from '../core/ble/fields';
import type { Life } from '../core/Life';
import { getIpInfo } from '../mesh/settings/gatewaySettings';
import { findDevice } from '../mesh/units/lookups';
import { sourceAddress } from '../mesh/vendor/source';
import { meshEvents } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

const addresses = new Map<AddressText, string>();

/** "192.168.1.50" */
const dotted: Field<string> = {
  length: 4,
  read: (bytes, at) => [0, 1, 2, 3].map(place => uint8.read(bytes, at + place)).join('.'),
};

/** A gateway that hasn't got one yet tells zeros. */
export const isAddress = (ip: string) => /[1-9]/.test(ip);

type Addresses = { ipAddress: string; router?: string; subnetMask?: string };

const readAll = reader(fields<Required<Addresses>>({ ipAddress: dotted, router: dotted, subnetMask: dotted }));
const readFirst = reader(fields({ ipAddress: dotted }));

/** Both answers begin with these. Some gateways tell nothing but their address. */
export const readAddresses = (ip: Bytes): Addresses | undefined => readAll(ip) ?? readFirst(ip);

const readPort = reader(after(12, uint16Be));
const readMethod = reader(after(14, uint8));

/** Of `onIpCurrentGet`; only a gateway that has a choice tells its connection method. */
export function readIpInfo(ip: Bytes) {
  const addresses = readAddresses(ip);
  return addresses && { ...addresses, port: readPort(ip), method: readMethod(ip) };
}

/** Of `onIpSettingGet`; zeros leave the address to the router. */
export function readIpSetting(ip: Bytes) {
  const addresses = readAddresses(ip);
  const isFixed = ip.slice(0, 12).some(Boolean);
  return addresses && { fixed: isFixed ? addresses : undefined, hasMethod: ip.length > 12 };
}

/** Where gateways are in the local network, as each of them last told it over the mesh. */
export const gatewayAddress = {
  of: (btAddr: AddressText) => addresses.get(btAddr),
  keep(btAddr: AddressText, ip: string) {
    if (isAddress(ip)) addresses.set(btAddr, ip);
  },
  forget: (btAddr: AddressText) => void addresses.delete(btAddr),
  /** Of the gateways of the current network. */
  isAnyKnown: () => [...addresses.keys()].some(findDevice),

  /** Of a request to the gateway itself; empty, so that it fails, while its address isn't known. */
  url: (btAddr: AddressText, port: string, path: string) =>
    addresses.has(btAddr) ? `http://${addresses.get(btAddr)}:${port}${path}` : '',

  /** Asks a gateway now and every so many ms, until it has an address. */
  ask(life: Pick<Life, 'listen' | 'every'>, btAddr: AddressText, ms: number, found: (ip: string) => void) {
    const endAsking = life.every(ms, () => getIpInfo(btAddr));
    const endListening = life.listen(meshEvents, 'onIpCurrentGet', reply => {
      const ip = readAddresses(reply.ip)?.ipAddress;
      if (sourceAddress(reply) !== btAddr || !ip || !isAddress(ip)) return;
      endAsking();
      endListening();
      addresses.set(btAddr, ip);
      found(ip);
    });
    getIpInfo(btAddr);
  },
};
