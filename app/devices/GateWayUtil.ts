// Complete: a message that devices understand stays here also while nobody sends it.

import { BleUtil } from '../core/ble/BleUtil';
import { after, fields, reader, uint8, uint16 } from '../core/ble/fields';
import { toDevice } from '../mesh/delivery';
import { getvAddr } from '../mesh/units/lookups';
import { sendBrand, sendVendor } from '../mesh/vendor/vendor';
import type { Address, AddressText, Bytes } from '../platform/mesh/contract';

const VENDOR_OP_WIFI_GATE_WAY = 12;
/** Op that the mesh turns into the plain opcode 1479. */
const ZQ_PROFILE_CORE_OP_GATEWAY_RESTART = -31289;

const send = (btAddr: AddressText, message: Bytes, addressOf?: (btAddr: AddressText) => Address) =>
  toDevice(btAddr, address => sendVendor(address, VENDOR_OP_WIFI_GATE_WAY, message), addressOf);

/** Whether its length fits into one byte. */
const fitsMessage = (text: string) => BleUtil.stringToByte(text).length <= 255;

/** Sends texts, each behind its length in bytes; false, and nothing is sent, when one is too long for that. */
function sendTexts(btAddr: AddressText, subOp: number, texts: string[], rest: number[] = []) {
  if (!texts.every(fitsMessage)) return false;
  const fields = texts.map(text => BleUtil.stringToByte(text));
  send(btAddr, [subOp, ...fields.flatMap(bytes => [bytes.length, ...bytes]), ...rest], getvAddr);
  return true;
}

/** The texts from a place on, each behind its length in bytes, and where they end; nothing when one is cut off. */
function readTexts(data: Bytes, start: number, count: number) {
  const texts = [];
  let end = start;
  while (texts.length < count) {
    const from = end + 1;
    end = from + (data[end] & 0xff);
    if (from > data.length || end > data.length) return undefined;
    texts.push(BleUtil.byteToCode(data, from, end));
  }
  return { texts, end };
}

/** `type` is -1 when a gateway tells or is told none. */
export type WifiServer = { host: string; port: string; type: number };

/** How gateways reach the network. Their answers are `gate_way_setting`; the first byte is one of the `…_RESP`. */
export const GateWayUtil = {
  GATE_WAY_TYPE_LAN: 0,
  GATE_WAY_TYPE_HOMEKIT: 1,
  GATE_WAY_TYPE_WIFI: 2,
  GATE_WAY_TYPE_BRIDGE: 3,
  GATE_WAY_TYPE_GWWITHWIFIANDETHERNET: 4,
  GATE_WAY_TYPE_BRIDGEWITHWIFIANDETHERNET: 5,

  /** Behind it 0 for done. */
  SET_WIFI_RESP: 1,
  /** Behind it 0 for done, 1 for a wrong host and 2 for a wrong port. */
  SET_MQTT_ADDR_RESP: 7,
  MQTT_ADDR_RESP: 9,
  GET_WIFI_VERSION_RESP: 15,
  /** Behind it `NETWORK_MODE_ETH` or `NETWORK_MODE_WIFI`. */
  NETWORK_OP_SET_WIFI_SUB_OPCODE_QEURY_CURRENT_NETWORK_TYPE_RESP: 21,
  NETWORK_OP_SET_WIFI_SUB_OPCODE_SET_NETWORK_TYPE_RESP: 25,

  fitsMessage,

  setWifiGateway: (btAddr: AddressText, ssid: string, password: string) => sendTexts(btAddr, 0, [ssid, password]),

  /** The MQTT broker that a gateway talks to. */
  getWifiServer: (btAddr: AddressText) => send(btAddr, [8], getvAddr),
  setWifiServer: (btAddr: AddressText, host: string, port: string, type: number) =>
    sendTexts(btAddr, 6, [host, port], type === -1 ? [] : [1, type]),
  /** Of `MQTT_ADDR_RESP`. */
  readWifiServer(data: Bytes): WifiServer | undefined {
    const { texts: [host, port] = [], end = 0 } = readTexts(data, 1, 2) ?? {};
    if (port === undefined) return undefined;
    return { host, port, type: data.length > end + 1 ? data[end + 1] & 0xff : -1 };
  },

  getWifiVersion: (btAddr: AddressText) => send(btAddr, [14]),
  /** Of `GET_WIFI_VERSION_RESP`. */
  readWifiVersion: reader(fields({ appId: after(1, uint16), versionMajor: uint8, versionMinor: uint8 })),

  /** Lets a gateway fetch its new firmware itself. */
  updateBridge: (btAddr: AddressText, url: string) => send(btAddr, [16, ...BleUtil.stringToByte(url)]),

  getNetworkTypeSelf: (btAddr: AddressText) => send(btAddr, [20]),
  setNetworkTypeSelf: (btAddr: AddressText, type: number) => send(btAddr, [24, type]),

  rebootBridge: (btAddr: AddressText) =>
    toDevice(btAddr, address => sendVendor(address, ZQ_PROFILE_CORE_OP_GATEWAY_RESTART, [])),

  /** Ends the pairing with another platform. */
  resetHomeKit: (btAddr: AddressText) => sendBrand(btAddr, [38]),
};
