import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import type { Life } from '../../../core/Life';
import { MeshUtil } from '../../../mesh/MeshUtil';

/** Hands a screen the gateways that can be reached at once, and again after every change. */
export function followGateways(screen: Pick<Life, 'listen'>, take: (gateways: DeviceUnit[]) => void) {
  screen.listen(appEvents, 'gateWays', take);
  MeshUtil.initDevicesData();
}
