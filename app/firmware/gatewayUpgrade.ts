import { HttpUtils } from '../cloud/HttpUtils';
import { constant } from '../core/constant';
import { gatewayAddress } from '../devices/gatewayAddress';
import type { AddressText } from '../platform/mesh/contract';

const url = (btAddr: AddressText, path: string) =>
  gatewayAddress.url(btAddr, constant.HOMEKIT_UPDATE_PORT, `/api/upgrade/v1${path}`);

/** A gateway to another platform finds and installs its firmware itself; the phone asks it in the local network. */
export const gatewayUpgrade = {
  check: (btAddr: AddressText) =>
    HttpUtils.gateWayGet<{
      result?: boolean;
      body: { update: boolean; majorVersion: number; minorVersion: number; descriptions: string[] };
    }>(url(btAddr, '/check')),

  start: async (btAddr: AddressText) =>
    (await HttpUtils.gateWayPut<{ result?: boolean }>(url(btAddr, ''), '' as never))?.result === true,

  /** "check", "download", "update" or "ready". */
  status: async (btAddr: AddressText) => (await HttpUtils.gateWayGet<{ body: string }>(url(btAddr, '/status')))?.body,
};
