/*
 * Reports and changes the network addresses of the simulated gateways. A request reaches only
 * those devices at the address whose product appears as a gateway; others stay silent. Both ways
 * of setting an address end in one function that stores and saves it before it answers, and the
 * two getters tell apart the address in use and the stored setting.
 */
import type { Address, MeshModule } from '../../contract';
import { byte, u16BE, zeros } from '../bytes';
import { presentAddress } from '../lan/addresses';
import type { Node } from '../node';
import { GATEWAY, productOf, products } from '../products';
import { answer, devicesAt } from '../radio';
import { twoConnections } from '../vendor/gateway';
import { world } from '../world';
import { DONE, toBytes } from './settings';

const PORT = 9090;

const gatewaysAt = (address: Address) => devicesAt(address).filter(node => productOf(node).appearance === GATEWAY);

const WIRED = 0;

/** Whether it is wired or uses Wi-Fi. Without the choice only one that was told so tells it. */
const connection = (node: Node) =>
  node.settings.connection ?? (productOf(node).vendor.includes(twoConnections) ? [WIRED] : []);

/** Some tell nothing but their address. */
const details = (node: Node) =>
  productOf(node) === products.lanGateway ? [] : [...presentAddress(node).slice(4), ...u16BE(PORT)];

function setAddress(address: Address, fixed: readonly number[], mode: number) {
  for (const node of gatewaysAt(address)) {
    // The mode is stored for every gateway, and from then on connection reports it, also for a
    // product without two connections.
    node.settings = { ...node.settings, ip: toBytes(fixed), connection: [byte(mode)] };
    world.save(node);
    answer(node, 'onIpSetStatus', { status: DONE });
  }
}

export const gateways = {
  getIpInfo(address) {
    for (const node of gatewaysAt(address)) {
      // In order: four address bytes, for most products the rest of the address data and port 9090
      // as 35, 130, and at most one byte for the connection.
      answer(node, 'onIpCurrentGet', {
        ip: [...presentAddress(node).slice(0, 4), ...details(node), ...connection(node)],
      });
    }
  },
  getIpSetting(address) {
    for (const node of gatewaysAt(address)) {
      // Nothing stored reads as twelve zeros, the same as after setIpDHCP.
      answer(node, 'onIpSettingGet', { ip: [...(node.settings.ip ?? zeros(12)), ...connection(node)] });
    }
  },
  setIpDHCP: (address, mode) => setAddress(address, zeros(12), mode),
  setIpStatic: (address, addresses, mode) => setAddress(address, addresses, mode),
} satisfies Partial<MeshModule>;
