import { BleUtil } from '../core/ble/BleUtil';
import type { Life } from '../core/Life';
import { getIpInfo } from '../mesh/settings/gatewaySettings';
import { findDevice } from '../mesh/units/lookups';
import { sourceAddress } from '../mesh/vendor/source';
import { meshEvents } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

const addresses = new Map<AddressText, string>();

/** Four bytes as "192.168.1.50". */
const dotted = (bytes: Bytes, pos: number) =>
  bytes
    .slice(pos, pos + 4)
    .map(value => value & 0xff)
    .join('.');

/** A gateway that hasn't got one yet tells zeros. */
export const isAddress = (ip: string) => /[1-9]/.test(ip);

/** Both answers begin with these twelve bytes. */
export const readAddresses = (ip: Bytes) => ({
  ipAddress: dotted(ip, 0),
  router: dotted(ip, 4),
  subnetMask: dotted(ip, 8),
});

/** Of `onIpCurrentGet`; only a gateway that has a choice tells its connection method. */
export const readIpInfo = (ip: Bytes) => ({
  ...readAddresses(ip),
  port: ip.length >= 14 ? BleUtil.byte2shortBe(ip, 12) : undefined,
  method: ip.length > 14 ? ip[14] & 0xff : undefined,
});

/** Of `onIpSettingGet`; zeros leave the address to the router. */
export const readIpSetting = (ip: Bytes) => ({ isFixed: ip.slice(0, 12).some(Boolean), hasMethod: ip.length > 12 });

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
      const ip = dotted(reply.ip, 0);
      if (sourceAddress(reply) !== btAddr || !isAddress(ip)) return;
      endAsking();
      endListening();
      addresses.set(btAddr, ip);
      found(ip);
    });
    getIpInfo(btAddr);
  },
};
