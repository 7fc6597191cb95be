import { constant } from '../../core/constant';
import { toNetwork } from '../../mesh/delivery';
import { ZiRuzUdi } from '../../platform/mesh';
import type { Address } from '../../platform/mesh/contract';

/** The signal threshold, in dBm, which all devices of a network share. */
export const WirelessSettingUtil = {
  setRssi: (rssi: number) => toNetwork(() => ZiRuzUdi.setMeshRssi(constant.BROADCAST_ADDR, rssi)),

  /** The answer is `onSettingRssiGot`. */
  getRssi: (vAddr: Address) => toNetwork(() => vAddr.length > 0 && ZiRuzUdi.getMeshRssi(vAddr)),
};
