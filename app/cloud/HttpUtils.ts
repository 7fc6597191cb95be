import * as v from 'valibot';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { I18n } from '../core/I18n';
import { ProductConstant } from '../core/products/catalogue';
import { SyncStorage } from '../core/SyncStorage';
import { toastShort } from '../core/screen/ToastUtil';
import { network } from '../platform/internet/network';
import { simulatedLan } from '../platform/mesh';
import { flag, maybe, readAs, type Shape, text } from '../platform/shapes';
import { type CloudHome, cloudHome } from './cloudHome';
import { address, filledText, type Options, replyOf, request } from './request';
import { ServerUrls } from './ServerUrls';
import { userIdFor } from './userId';
import './serverCopy'; // for its listener

/** Of the account server; `errInfo` is meant for the user. */
export type AccountReply<Body = unknown> = { result?: boolean; error?: string; errInfo?: string; body?: Body };

const CONFIG_TIMEOUT = 2500;
const READ_TIMEOUT = 2000;

const accountReply = <Body>(body?: Shape<Body>): Shape<AccountReply<Body>> =>
  v.object({
    result: maybe(flag),
    error: maybe(text),
    errInfo: maybe(text),
    body: maybe(body ?? (v.unknown() as Shape<Body>)),
  });

const homeList = v.array(v.object({ uuid: filledText }));
/** Its rows are checked as they enter the catalogue. */
const catalogue = v.object({ productInfoS: v.array(v.unknown()) });

/** The body of an answer with a success status. */
async function send(url: string, options: Options): Promise<unknown> {
  const answer = await request(url, options);
  return answer?.ok ? answer.body : undefined;
}

const askConfig = async <Fields>(url: string, options: Options, shape?: Shape<Fields>) =>
  replyOf(await send(url, { ...options, timeout: CONFIG_TIMEOUT }), shape);

/** A body that came, and has the shape where there is one. */
const shaped = <Body>(body: unknown, shape?: Shape<Body>) =>
  body === undefined || !shape ? (body as Body | undefined) : readAs(shape, body, 'cloud: a reply');

const sendToGateway = (url: string, options: Options) =>
  simulatedLan ? simulatedLan(options.method ?? 'GET', url, options.body) : send(url, options);

const asUser = (url: string) => ({ 'Tornavi-Id': userIdFor(url) });

/** While the account is on the customer's own server, the others can't know it. */
const keepsAccount = (url: string) => !ServerUrls.GATE_WAY_IP || url.startsWith(ServerUrls.BASE_URL_NEW);

/** Work of several requests names its network itself: the user may meanwhile go to another home. */
const withIdentity = (body: object) => ({
  deviceUid: constant.PHONE_IMEI,
  homeMeshUid: constant.MESH_UID,
  ...body,
});

/** These name the phone and the network themselves, or need neither. */
const isWithoutIdentity = (url: string) =>
  [constant.APP_INFO, constant.HOME_MESH_LOCATION_URL, constant.HOME_MESH_URL].includes(url);

let catalogueDownload: Promise<void> | undefined;

async function downloadCatalogue() {
  const reply = await HttpUtils.newGet(constant.PID_CID_URL, catalogue);
  // An empty catalogue would take every device from every home.
  if (reply?.productInfoS?.length) ProductConstant.replace(reply.productInfoS);
}

/**
 * Requests to the cloud and to gateways. Each gives the reply, or nothing when it failed or lacks the shape of what the
 * caller reads; none is sent again.
 */
export const HttpUtils = {
  // Configuration server

  newGet: <Fields>(url: string, shape: Shape<Fields>) => askConfig(url, {}, shape),

  newPostJson: <Fields>(url: string, body: object, shape?: Shape<Fields>) =>
    askConfig(
      url,
      { method: 'POST', headers: asUser(url), body: isWithoutIdentity(url) ? body : withIdentity(body) },
      shape,
    ),

  newPut: (url: string, body: object) => askConfig(url, { method: 'PUT', body: withIdentity(body) }),

  newDelete: (url: string) => askConfig(url, { method: 'DELETE' }),

  // Account server; a shape is that of the reply's `body`

  /** Only a reply whose `result` is true; a refusal (403) logs the user out. */
  async get<Body>(url: string, shape: Shape<Body>) {
    const answer = await request(url, { headers: asUser(url), timeout: READ_TIMEOUT });
    if (answer?.status === 403 && keepsAccount(url)) SyncStorage.putValue('phone', '0');
    const reply = answer?.ok ? shaped(answer.body, accountReply(shape)) : undefined;
    return reply?.result ? reply : undefined;
  },

  /** The reply whatever its `result`. */
  postJson: async <Body>(url: string, body: object, shape: Shape<Body>) =>
    shaped(await send(url, { method: 'POST', headers: asUser(url), body }), accountReply(shape)),

  /** Only a reply whose `result` is true. */
  async put(url: string, body: object) {
    const reply = shaped(
      await send(url, { method: 'PUT', headers: asUser(url), body, timeout: 10_000 }),
      accountReply(),
    );
    return reply?.result ? reply : undefined;
  },

  // A gateway in the phone's own Wi-Fi

  async gateWayGet<Body>(url: string, shape: Shape<Body>) {
    const reply = await sendToGateway(url, { timeout: READ_TIMEOUT });
    if (reply === undefined) toastShort(I18n.t('network_error_toast1'));
    return shaped(reply, shape);
  },

  gateWayPostJson: async <Body>(url: string, body: object, shape?: Shape<Body>) =>
    shaped(await sendToGateway(url, { method: 'POST', body }), shape),

  gateWayPut: async <Body>(url: string, body: unknown, shape?: Shape<Body>) =>
    shaped(await sendToGateway(url, { method: 'PUT', body, timeout: READ_TIMEOUT }), shape),

  // What several screens ask

  /** Whether the phone has a network connection. */
  getNetInfo: async () => (await network.read()).isConnected,

  /** Downloads the product catalogue. Who asks while a download runs gets that one. */
  getCidPidInfo(): Promise<void> {
    catalogueDownload ??= downloadCatalogue().finally(() => {
      catalogueDownload = undefined;
    });
    return catalogueDownload;
  },

  /** Waits for the download that runs, if one does. */
  settledCatalogue: async () => catalogueDownload,

  /** Reads the homes of the account; false when that failed. */
  async getHomeList() {
    const reply = await HttpUtils.get(constant.GET_HOME_LIST, homeList);
    if (!reply?.body) return false;
    constant.HOME_LIST = reply.body;
    appEvents.emit('home_list', 0);
    return true;
  },

  unbindGateWay: (btAddr: string) => HttpUtils.put(constant.UNBIND_GATEWAY, { gwBtAddress: btAddr }),

  /** Frees a gateway and then binds it to the current home. */
  async bindGateWay(btAddr: string) {
    const [home, meshId] = [cloudHome(), SyncStorage.getText('using')];
    if (await HttpUtils.unbindGateWay(btAddr)) await HttpUtils.bindGateWayByHomeUid(btAddr, home, meshId);
  },

  bindGateWayByHomeUid: (btAddr: string, { homeUid, server }: CloudHome, meshId: string) =>
    askConfig(server.bindGateway.url, {
      method: 'POST',
      headers: server.bindGateway.user,
      body: { gwBdAddr: btAddr, homeUid, meshId },
    }),

  /** Removes a device from the cloud's copy of the current home; a private home has none. */
  async deleteDevice(btAddr: string) {
    if (!constant.NET_AUTHORITY) return;
    const query = address`/bdAddr/${btAddr}?homeUid=${constant.UUID}&meshId=${constant.MESH_UID}`;
    await HttpUtils.newDelete(constant.HOME_DEVICE_URL + query);
  },
};

appEvents.addListener('unknown_product', () => HttpUtils.getCidPidInfo());
