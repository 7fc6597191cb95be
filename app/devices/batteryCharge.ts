import { BleUtil } from '../core/ble/BleUtil';
import { toDevice } from '../mesh/delivery';
import { getvAddr } from '../mesh/units/lookups';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, Bytes } from '../platform/mesh/contract';

/** Of what is known of one battery device: its reversed address, its charge and a time. */
const CHARGE_LENGTH = 11;

/** Mains devices know the charge of the battery devices around them: `onBatteryCacheStatus`. */
export const getElectricity = (btAddr: AddressText) =>
  toDevice(btAddr, address => ZiRuzUdi.getBatterCache(address), getvAddr);

/** `heardAt` in seconds since 1970, by the clock of the mains device. */
export const readElectricity = (data: Bytes) =>
  Array.from({ length: data.length % CHARGE_LENGTH ? 0 : data.length / CHARGE_LENGTH }, (_, place) => {
    const at = place * CHARGE_LENGTH;
    return {
      btAddr: BleUtil.byte2HexStrInv(data, at),
      percent: data[at + 6] & 0xff,
      heardAt: BleUtil.byte2int(data, at + 7),
    };
  });
