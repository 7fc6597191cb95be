import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { GateWayUtil } from '../../../devices/GateWayUtil';
import type { TextKey } from '../../../i18n/en';

export type GatewayKind = {
  /** One of the `GATE_WAY_TYPE_…`, as routes carry it. */
  type: number;
  isProduct(pid: number, cid: number): boolean;
  title: TextKey;
  /** Which tile of the gateway list it takes, if it connects the network to another platform. */
  tile?: 'wifi' | 'platform';
  hasNoCable?: boolean;
  /** Its connection method is offered before it has told that it has a choice. */
  showsMethod?: boolean;
  /** It tells its connection method in a message of its own, which is asked for before its address. */
  tellsMethod?: boolean;
  /** A change of its connection method sends its address setting again. */
  methodNeedsAddress?: boolean;
  /**
   * How it comes to use a new address: the user restarts it, the app does, or it does so itself. Without this it takes
   * none.
   */
  restartedBy?: 'user' | 'app' | 'itself';
  showsPort?: boolean;
  /** Its broker is looked for in the local network. */
  findsBroker?: boolean;
  /** It tells its version over the local network, and has a back-light. */
  servesLan?: boolean;
};

const platformGateway: GatewayKind = {
  type: GateWayUtil.GATE_WAY_TYPE_HOMEKIT,
  isProduct: is.isHomekitGateway,
  title: 'gateway',
  tile: 'platform',
  methodNeedsAddress: true,
  restartedBy: 'itself',
  showsPort: true,
  servesLan: true,
};

const kinds: readonly GatewayKind[] = [
  {
    type: GateWayUtil.GATE_WAY_TYPE_LAN,
    isProduct: is.isLanGateway,
    title: 'lan',
    restartedBy: 'user',
    showsPort: true,
  },
  platformGateway,
  {
    type: GateWayUtil.GATE_WAY_TYPE_WIFI,
    isProduct: is.isWifiGateway,
    title: 'wifi',
    tile: 'wifi',
    hasNoCable: true,
    showsMethod: true,
    showsPort: true,
  },
  { type: GateWayUtil.GATE_WAY_TYPE_BRIDGE, isProduct: is.isBridge, title: 'gateway', showsPort: true },
  {
    type: GateWayUtil.GATE_WAY_TYPE_GWWITHWIFIANDETHERNET,
    isProduct: is.isGWwithWIFIandEthernet,
    title: 'gateway',
    tile: 'platform',
    showsMethod: true,
    tellsMethod: true,
    methodNeedsAddress: true,
    restartedBy: 'app',
  },
  {
    type: GateWayUtil.GATE_WAY_TYPE_BRIDGEWITHWIFIANDETHERNET,
    isProduct: is.isBridgeWithWIFIAndEthernetGateway,
    title: 'gateway',
    tile: 'platform',
    restartedBy: 'itself',
    findsBroker: true,
  },
];

/** A type that the app doesn't know is treated as a gateway for other platforms. */
export const kindOfType = (type: number) => kinds.find(kind => kind.type === type) ?? platformGateway;

/** Nothing for a product that is no gateway. */
export const kindOfProduct = (pid: number, cid: number) => kinds.find(({ isProduct }) => isProduct(pid, cid));
