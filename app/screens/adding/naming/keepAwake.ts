import { Life } from '../../../core/Life';
import { MeshStatus } from '../../../core/meshStatus';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';

const AWAKE_MS = 20_000;

/** Speaks to a new battery device so often that it doesn't fall asleep, until the result is called. */
export function keepAwake(btAddr: AddressText) {
  const life = new Life();
  const ping = () => LowPowerUtil.pingLowPower(btAddr);
  life.every(AWAKE_MS, ping);
  // Right after an add the phone is still on its way back into the network.
  life.listen(meshEvents, 'onMeshStatus', status => status === MeshStatus.JOINED && ping());
  ping();
  return () => life.end();
}
