import * as v from 'valibot';
import { constant } from '../core/constant';
import { maybe, type Shaped, text } from '../platform/shapes';
import { HttpUtils } from './HttpUtils';
import { address } from './request';

const shape = v.object({ themeUid: maybe(text), accessMode: maybe(text), uid: maybe(text), name: maybe(text) });

/** What the cloud tells of a network: nothing of a private one. */
export type KnownNetwork = Shaped<typeof shape>;

/** Asks about a network by its id and the address of a device in it. Nothing comes back without an answer. */
export async function lookUpNetwork(netId: string, node = ''): Promise<KnownNetwork | undefined> {
  if (!(await HttpUtils.getNetInfo())) return undefined;
  const query = address`/meshId/${netId}?deviceUid=${constant.PHONE_IMEI}`;
  const reply = await HttpUtils.newGet(constant.HOME_MESH_URL + query + (node && address`&bdAddr=${node}`), shape);
  return reply?.error ? {} : reply;
}
