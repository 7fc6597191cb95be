import { BleUtil } from '../../core/ble/BleUtil';
import type { Address, AddressText } from '../../platform/mesh/contract';
import { findDevice } from '../units/lookups';
import { sendVendor } from './vendor';

const CHANNEL_CONTROL_ACKALL = 5;
const CHANNEL_CONTROL_ONOFF_ACKALL = 11;

/** Drivers whose units after the first are channels, switched and dimmed by messages of their own. */
export const ZOREKUtil = {
  ZOREK_APPID: 61931,
  OPCODE_ZOREK: 26,

  isChannel: (btAddr: AddressText, unit: number) => unit > 0 && ZOREKUtil.getAppId(btAddr) === ZOREKUtil.ZOREK_APPID,

  /** 0 when the device is unknown. */
  getAppId: (btAddr: AddressText) => findDevice(btAddr)?.appId ?? 0,

  controlOnOffZOREK(address: Address, channel: number, on: boolean) {
    sendVendor(address, ZOREKUtil.OPCODE_ZOREK, [CHANNEL_CONTROL_ONOFF_ACKALL, channel, on ? 1 : 0]);
  },

  controlRatioZOREK(address: Address, channel: number, level: number) {
    sendVendor(address, ZOREKUtil.OPCODE_ZOREK, [CHANNEL_CONTROL_ACKALL, channel, ...BleUtil.u16(level)]);
  },
};
