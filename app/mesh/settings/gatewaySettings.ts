// Complete: a message that devices understand stays here also while nobody sends it.

import * as v from 'valibot';
import { HttpUtils } from '../../cloud/HttpUtils';
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { SyncStorage } from '../../core/SyncStorage';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, Bytes } from '../../platform/mesh/contract';
import { macAddress, toDevice } from '../delivery';
import { setDemoUnit } from '../demo/demo';
import { sliderSend } from '../sending';
import { getvAddr } from '../units/lookups';
import { sendBrand } from '../vendor/vendor';

// Addresses in the local network; `mode` is `NETWORK_MODE_ETH` or `NETWORK_MODE_WIFI`

/** Asks for the address that a gateway has; the answer is `onIpCurrentGet`. */
export const getIpInfo = (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.getIpInfo(address));

/** Asks for the address that a gateway was given; the answer is `onIpSettingGet`. */
export const getIpSetting = (btAddr: AddressText) => toDevice(btAddr, address => ZiRuzUdi.getIpSetting(address));

export const setIpAuto = (btAddr: AddressText, mode: number) =>
  toDevice(btAddr, address => ZiRuzUdi.setIpDHCP(address, mode), getvAddr);

/** Four numbers each for the address, the router and the subnet mask. */
export const setIpManual = (btAddr: AddressText, addresses: Bytes, mode: number) =>
  toDevice(btAddr, address => ZiRuzUdi.setIpStatic(address, addresses, mode), getvAddr);

// The key by which a gateway proves to other platforms what it is

/** Asks a gateway whether it has its key; one that has none is given it. */
export const getHomeKitKey = (btAddr: AddressText) => sendBrand(btAddr, [constant.GW_KEY_GET], getvAddr);

const gatewayKey = v.object({ publicKey: v.pipe(v.string(), v.regex(/^([\da-f]{2})+$/i)) });

/** Fetches a gateway's key from the cloud and writes it into the gateway. */
export async function getGatewayKey(btAddr: AddressText) {
  const gateway = {
    gwBtAddr: BleUtil.btAddr2Str(btAddr),
    homeUid: constant.UUID,
    meshId: SyncStorage.getText('using'),
  };
  const reply = await HttpUtils.postJson(`${constant.BASE_URL}api/serverECC/v1`, gateway, gatewayKey);
  const key = reply?.result && reply.body ? BleUtil.str2Bytes(reply.body.publicKey) : null;
  if (key) sendBrand(btAddr, [constant.GW_KEY_SET, ...key], getvAddr);
}

/** Asks a gateway whether it has its server configuration. */
export const getHomeKitServerConfig = (btAddr: AddressText) =>
  sendBrand(btAddr, [constant.GW_SERVER_CONFIG_GET], getvAddr);

/** How bright a gateway's own light is, in percent; `type` is 0 while the slider moves and 1 for its last value. */
export function gatewaySetBgLevel(btAddr: AddressText, unit: number, percent: number, type: number) {
  if (isDemo()) return setDemoUnit(btAddr, unit, { level: percent }, type === 1);
  const address = macAddress(btAddr);
  if (address.length === 0) return;
  const { ack } = sliderSend(type, constant.ACK_TYPE_ALL);
  const level = Math.trunc(BleUtil.percent2Level(percent));
  ZiRuzUdi.levelSet(address, unit, level, constant.TRANSITION_TIME_PROCESS, constant.DELAY, ack);
}
