import { BleUtil } from '../../../core/ble/BleUtil';
import type { Life } from '../../../core/Life';
import { macAddress } from '../../../mesh/delivery';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';

export const ADVERTISE_MS = 2000;

/** The address on a device's label: twelve hexadecimal digits, with or without colons. Nothing for any other text. */
export function readLabel(text: string): AddressText | undefined {
  const digits = BleUtil.btAddr2Str(text);
  return (/^[\da-f]{12}$/i.test(digits) && BleUtil.str2BtAddr(digits)) || undefined;
}

/** Calls on a device to forget its network, whichever that is. The result, or the end of `life`, stops it early. */
export function advertiseReset(life: Life, btAddr: AddressText) {
  ZiRuzUdi.resetDevice(macAddress(btAddr));
  const stop = life.untilEnd(() => ZiRuzUdi.stopAdvertise());
  life.after(ADVERTISE_MS, stop);
  return stop;
}
