import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { macAddress } from '../mesh/delivery';
import { ProfileConstant } from '../mesh/vendor/profileConstant';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';

/** Lights up a lamp that was found and is in no network yet, so that the user sees which one it is. */
export function controlScanDevices(btAddr: AddressText, isOn: boolean) {
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  const { ZQ_PROFILE_CORE_OP_LEVEL_SET_UNACK: level } = ProfileConstant;
  ZiRuzUdi.discoverableControl(address, level, BleUtil.u16(isOn ? 32767 : 0));
}

/** Looking for new devices. What is found arrives as mesh events. */
export const ScanUtil = {
  /** The phone stays in its network. */
  scanDevice: () => ZiRuzUdi.scanDevice(),

  /** Listens for what is close to the phone, which leaves its network for it and stays out when the scan ends. */
  scanDeviceByNearby(on: boolean, rssi: number = constant.SCAN_NEARBY_RSSI) {
    constant.IS_SCAN_DEVICE = on;
    if (on) ZiRuzUdi.exitNet();
    ZiRuzUdi.API_scan_nearby_dev(on, rssi);
  },

  /** Ends the nearby scan and lets a device wait for a touch. */
  exitDeviceTouch(btAddr: AddressText) {
    ScanUtil.scanDeviceByNearby(false);
    const address = macAddress(btAddr);
    if (address.length > 0) ZiRuzUdi.exitDeviceTouch(address);
  },

  /** Ends the nearby scan and returns to the network. */
  scanStopDevice() {
    ScanUtil.scanDeviceByNearby(false);
    ZiRuzUdi.joinNet();
  },

  /**
   * How strongly a device was heard, in dBm, without the strongest fifth and the weakest tenth of its signals. It counts
   * as close from `SCAN_NEARBY_RSSI_AVERAGE` on.
   */
  averageRssi(signals: readonly number[]) {
    const { length } = signals;
    const strongestFirst = [...signals].sort((a, b) => b - a);
    const kept = strongestFirst.slice(Math.floor(length / 5), length - Math.floor(length / 10));
    return kept.reduce((sum, rssi) => sum + rssi, 0) / kept.length;
  },
};
