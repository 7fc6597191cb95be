import type { Address, MeshModule } from '../../contract';
import { byte, u16BE, zeros } from '../bytes';
import { presentAddress } from '../lan/addresses';
import type { Node } from '../node';
import { GATEWAY, productOf, products } from '../products';
import { answer, devicesAt } from '../radio';
import { world } from '../world';
import { DONE, toBytes } from './settings';

const PORT = 9090;

const gatewaysAt = (address: Address) => devicesAt(address).filter(node => productOf(node).appearance === GATEWAY);

const [WIRED, WIFI] = [0, 1];

const connection = (node: Node) =>
  productOf(node) === products.wifiGateway ? [WIFI] : (node.settings.connection ?? [WIRED]);

function setAddress(address: Address, fixed: readonly number[], mode: number) {
  for (const node of gatewaysAt(address)) {
    node.settings = { ...node.settings, ip: toBytes(fixed), connection: [byte(mode)] };
    world.save(node);
    answer(node, 'onIpSetStatus', { status: DONE });
  }
}

export const gateways = {
  getIpInfo(address) {
    for (const node of gatewaysAt(address)) {
      answer(node, 'onIpCurrentGet', { ip: [...presentAddress(node), ...u16BE(PORT), ...connection(node)] });
    }
  },
  getIpSetting(address) {
    for (const node of gatewaysAt(address)) {
      answer(node, 'onIpSettingGet', { ip: [...(node.settings.ip ?? zeros(12)), ...connection(node)] });
    }
  },
  setIpDHCP: (address, mode) => setAddress(address, zeros(12), mode),
  setIpStatic: (address, addresses, mode) => setAddress(address, addresses, mode),
} satisfies Partial<MeshModule>;
