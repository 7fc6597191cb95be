import { DeviceFunctionByPidCidUtil as kinds } from '../core/products/DeviceFunctionByPidCidUtil';
import { GateWayUtil } from '../devices/GateWayUtil';
import type { Install } from './installing';
import { installOverLan } from './overLan';
import { installOverLink } from './overLink';
import { installOverMesh } from './overMesh';

/** A Wi-Fi gateway is told where its image lies, and fetches it `itself`. */
export type Way = 'lan' | 'itself' | 'link' | 'mesh';

/** Without a product it is the whole network that is updated. */
export function wayOf({ pid = 0, cid = 0 }: { pid?: number; cid?: number }): Way {
  if (kinds.isHomekitGateway(pid, cid)) return 'lan';
  if ([kinds.isWifiGateway, kinds.isBridge, kinds.isGWwithWIFIandEthernet].some(is => is(pid, cid))) return 'itself';
  return kinds.isPowerSwitch(pid, cid) || kinds.isPowerSensor(pid, cid) ? 'link' : 'mesh';
}

export const installs: Record<Way, Install> = {
  lan: installOverLan,
  link: installOverLink,
  mesh: installOverMesh,
  async itself(_run, { uri }, btAddr) {
    GateWayUtil.updateBridge(btAddr, uri);
    return 'handedOver';
  },
};
