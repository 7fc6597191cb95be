import { decrypt, encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import type { CloudHome } from '../core/constant/runtime';
import { appEvents } from '../core/events';
import { I18n } from '../core/I18n';
import { ProductConstant } from '../core/products/catalogue';
import type { ProductInfo } from '../core/products/productTypes';
import { SyncStorage } from '../core/SyncStorage';
import { toastShort } from '../core/screen/ToastUtil';
import { network } from '../platform/network';
import { address, type Options, type Reply, request } from './request';
import './serverCopy'; // for its listener

/** Of the account server; `errInfo` is meant for the user. */
export type AccountReply<Body = unknown> = { result?: boolean; error?: string; errInfo?: string; body?: Body };

const CONFIG_TIMEOUT = 2500;
const READ_TIMEOUT = 2000;
const LOGIN = 'api/login/v2';

/** The body of an answer with a success status. */
async function send<Body>(url: string, options: Options): Promise<Body | undefined> {
  const answer = await request(url, options);
  return answer?.ok ? (answer.body as Body) : undefined;
}

const asUser = () => ({ 'Tornavi-Id': decrypt(constant.TORNAVI_ID) });

const withIdentity = (body: object) => ({
  ...body,
  deviceUid: constant.PHONE_IMEI,
  homeMeshUid: constant.MESH_UID,
});

/** These name the phone and the network themselves, or need neither. */
const isWithoutIdentity = (url: string) =>
  [constant.APP_INFO, constant.HOME_MESH_LOCATION_URL, constant.HOME_MESH_URL, constant.BIND_GATEWAY].includes(url);

let catalogueDownload: Promise<void> | undefined;

async function downloadCatalogue() {
  const reply = await HttpUtils.newGet<{ productInfoS: ProductInfo[] }>(constant.PID_CID_URL);
  // An empty catalogue would take every device from every home.
  if (!reply?.error && reply?.productInfoS?.length) ProductConstant.replace(reply.productInfoS);
}

/** Requests to the cloud and to gateways. Each gives the reply, or nothing when it failed; none is sent again. */
export const HttpUtils = {
  // Configuration server

  newGet: <Fields>(url: string) => send<Reply<Fields>>(url, { timeout: CONFIG_TIMEOUT }),

  newPostJson: <Fields>(url: string, body: object) =>
    send<Reply<Fields>>(url, {
      method: 'POST',
      headers: asUser(),
      body: isWithoutIdentity(url) ? body : withIdentity(body),
      timeout: CONFIG_TIMEOUT,
    }),

  newPut: <Fields>(url: string, body: object) =>
    send<Reply<Fields>>(url, { method: 'PUT', body: withIdentity(body), timeout: CONFIG_TIMEOUT }),

  newDelete: <Fields>(url: string) => send<Reply<Fields>>(url, { method: 'DELETE', timeout: CONFIG_TIMEOUT }),

  // Account server

  /** Only a reply whose `result` is true; a refusal (403) logs the user out. */
  async get<Body>(url: string): Promise<AccountReply<Body> | undefined> {
    const answer = await request(url, { headers: asUser(), timeout: READ_TIMEOUT });
    if (answer?.status === 403) SyncStorage.putValue('phone', '0');
    const reply = answer?.ok ? (answer.body as AccountReply<Body>) : undefined;
    return reply?.result ? reply : undefined;
  },

  /** The reply whatever its `result`. The answer to a login names the user. */
  async postJson<Body>(url: string, body: object): Promise<AccountReply<Body> | undefined> {
    const headers = url === constant.BASE_URL + LOGIN ? undefined : asUser();
    const answer = await request(url, { method: 'POST', headers, body });
    if (!answer?.ok) return undefined;
    const userId = url.includes(LOGIN) && answer.headers.get('tornavi-id');
    if (userId) {
      constant.TORNAVI_ID = encrypt(userId);
      SyncStorage.putValue('token', constant.TORNAVI_ID);
    }
    return answer.body as AccountReply<Body>;
  },

  /** Only a reply whose `result` is true. */
  async put<Body>(url: string, body: object): Promise<AccountReply<Body> | undefined> {
    const reply = await send<AccountReply<Body>>(url, { method: 'PUT', headers: asUser(), body, timeout: 10_000 });
    return reply?.result ? reply : undefined;
  },

  // A gateway in the phone's own Wi-Fi

  async gateWayGet<Body>(url: string): Promise<Body | undefined> {
    const reply = await send<Body>(url, { timeout: READ_TIMEOUT });
    if (reply === undefined) toastShort(I18n.t('network_error_toast1'));
    return reply;
  },

  gateWayPostJson: <Body>(url: string, body: object) => send<Body>(url, { method: 'POST', body }),

  gateWayPut: <Body>(url: string, body: object) => send<Body>(url, { method: 'PUT', body, timeout: READ_TIMEOUT }),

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

  /** Reads the homes of the account. */
  async getHomeList() {
    const reply = await HttpUtils.get<CloudHome[]>(constant.GET_HOME_LIST);
    if (!reply?.body) return;
    constant.HOME_LIST = reply.body;
    appEvents.emit('home_list', 0);
  },

  unbindGateWay: (btAddr: string) => HttpUtils.put(constant.UNBIND_GATEWAY, { gwBtAddress: btAddr }),

  /** Frees a gateway and then binds it to the current home. */
  async bindGateWay(btAddr: string) {
    const isFree = await HttpUtils.unbindGateWay(btAddr);
    if (isFree) await HttpUtils.bindGateWayByHomeUid(btAddr, constant.UUID, SyncStorage.getText('using'));
  },

  bindGateWayByHomeUid: (btAddr: string, homeUid: string, meshId: string) =>
    HttpUtils.newPostJson(constant.BIND_GATEWAY, { gwBdAddr: btAddr, homeUid, meshId }),

  /** Removes a device from the cloud's copy of the current home; a private home has none. */
  async deleteDevice(btAddr: string) {
    if (!constant.NET_AUTHORITY) return;
    const query = address`/bdAddr/${btAddr}?homeUid=${constant.UUID}&meshId=${constant.MESH_UID}`;
    await HttpUtils.newDelete(constant.HOME_DEVICE_URL + query);
  },
};

appEvents.addListener('unknown_product', () => HttpUtils.getCidPidInfo());
