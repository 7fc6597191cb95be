import * as v from 'valibot';
import { isSharedHome } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { Life } from '../../core/Life';
import { settings } from '../../core/settings';
import { openWebSocket } from '../../platform/internet/webSocket';
import { ServerUtil } from '../ServerUtil';
import { homeEvent } from './homeEvents';

const PATH = 'v3/ws/tornavismart';
const PING_MS = 120_000;
const RECONNECT_MS = 15_000;

/** One attempt: its socket and its ping, or the wait for the next one. */
let life: Life | undefined;
let socket: WebSocket | undefined;

function hear({ data }: { data: unknown }) {
  const { success, output: notice } = v.safeParse(homeEvent, data);
  if (success && !notice.error && notice.resourceType === 'homeScene') ServerUtil.getScene(notice);
}

/** The channel on which the cloud tells of the scenes that other phones change in a shared home. */
export const SceneSocket = {
  /** Opens it for the current home, where that is shared and has none yet. */
  openIfShared() {
    const isNamed = constant.MESH_UID && constant.PHONE_IMEI;
    if (!life && isSharedHome() && isNamed && settings.PUSH_SERVER) SceneSocket.initWebSocket();
  },

  initWebSocket() {
    SceneSocket.close();
    life = new Life();
    try {
      const caller = { Device_uid: constant.PHONE_IMEI, Home_mesh_uid: constant.MESH_UID };
      socket = openWebSocket(settings.PUSH_SERVER + PATH, caller);
      Object.assign(socket, { onmessage: hear, onerror: SceneSocket.reconnect, onclose: SceneSocket.reconnect });
      life.every(PING_MS, () => SceneSocket.sendMessage('ping'));
    } catch {
      SceneSocket.reconnect();
    }
  },

  sendMessage(text: string) {
    if (socket?.readyState === WebSocket.OPEN) socket.send(text);
  },

  reconnect() {
    SceneSocket.close();
    life = new Life();
    life.after(RECONNECT_MS, SceneSocket.initWebSocket);
  },

  /** In whatever state it is. What the socket still reports has no effect. */
  close() {
    life?.end();
    if (socket) Object.assign(socket, { onmessage: null, onerror() {}, onclose: null }).close();
    life = undefined;
    socket = undefined;
  },
};
