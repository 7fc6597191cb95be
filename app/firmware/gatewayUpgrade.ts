import * as v from 'valibot';
import { HttpUtils } from '../cloud/HttpUtils';
import { constant } from '../core/constant';
import { gatewayAddress } from '../devices/gatewayAddress';
import type { AddressText } from '../platform/mesh/contract';
import { flag, listOf, maybe, number, orElse, text } from '../platform/shapes';

const verdict = v.object({ result: orElse(flag, false) });
const status = v.object({ body: text });
const newest = v.object({
  ...verdict.entries,
  body: maybe(
    v.object({
      update: flag,
      majorVersion: orElse(number, 0),
      minorVersion: orElse(number, 0),
      descriptions: listOf(text),
    }),
  ),
});

const url = (btAddr: AddressText, path: string) =>
  gatewayAddress.url(btAddr, constant.HOMEKIT_UPDATE_PORT, `/api/upgrade/v1${path}`);

/** A gateway to another platform finds and installs its firmware itself; the phone asks it in the local network. */
export const gatewayUpgrade = {
  check: (btAddr: AddressText) => HttpUtils.gateWayGet(url(btAddr, '/check'), newest),

  start: async (btAddr: AddressText) => (await HttpUtils.gateWayPut(url(btAddr, ''), '', verdict))?.result === true,

  /** "check", "download", "update" or "ready". */
  status: async (btAddr: AddressText) => (await HttpUtils.gateWayGet(url(btAddr, '/status'), status))?.body,
};
