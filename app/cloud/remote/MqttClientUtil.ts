import * as v from 'valibot';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { MeshStatus } from '../../core/meshStatus';
import { toastShort } from '../../core/screen/ToastUtil';
import { settings } from '../../core/settings';
import { Broker } from '../../platform/broker';
import { ZiRuzUdi } from '../../platform/mesh';
import type { Bytes } from '../../platform/mesh/contract';
import { RemoteUtil } from '../RemoteUtil';
import { ServerUrls } from '../ServerUrls';
import { userIdFor } from '../userId';
import { forgetHomeEvents, homeEvent, queueHomeEvent } from './homeEvents';
import { logMessage } from './LogUtil';
import { commandOf, remoteReply, Sent } from './packets';

const COMMAND_TOPIC = 'app2server/cmd';
export const REMOTE_TOPIC = 'server2app/event/';
export const HOME_TOPIC = 'server2app/homeEvent/';

/** The broker, and the user's id as it was told to that one. */
let session: { broker: Broker; token: string } | undefined;

/** Until they are closed; they are subscribed at every connect. */
const topics = new Set<string>();

function command(content: { cmd: Bytes; opCode: number }) {
  const text = JSON.stringify({ ver: 1, token: session?.token, homeUid: constant.UUID, ...content });
  session?.broker.publish(COMMAND_TOPIC, text);
}

function subscribe(topic: string) {
  session?.broker.subscribe(topic);
  if (topic.startsWith(REMOTE_TOPIC)) MqttClientUtil.getMeshNum();
  else forgetHomeEvents();
}

function connected() {
  constant.IS_CONNECTED_NETWORK = true;
  toastShort(I18n.t('broker_connected'));
  for (const topic of topics) subscribe(topic);
}

function lost(error?: string) {
  console.info('MqttClientUtil: the broker is out of reach');
  // A phone that is in the mesh does without it.
  constant.IS_CONNECTED_NETWORK = RemoteUtil.SET_DATA_TRANSMIT_BY_BLE;
  if (error) toastShort(JSON.stringify({ error }));
}

/** The cloud has found the home's mesh: from here on commands go through it. */
function counted(count: number) {
  if (count !== 0 && count === constant.ALL_DEVICES_NUM) return;
  if (count <= 1) {
    ZiRuzUdi.API_clear_list();
    ZiRuzUdi.allDevices();
  }
  constant.ALL_DEVICES_NUM = Math.max(1, count);
  RemoteUtil.setDevicesNum(count);
  appEvents.emit('mesh_status', MeshStatus.JOINED);
}

/** The connection through which a home out of Bluetooth's reach is controlled, in the themes that offer it. */
export const MqttClientUtil = {
  isStarted: () => session !== undefined,

  /** Connects as the user, in place of an earlier connection and its topics. */
  mqttStart() {
    MqttClientUtil.mqttClose();
    const address = ServerUrls.URL_REMOTE;
    const token = userIdFor(address);
    if (!address || !token) return;
    const account = { address, user: token, password: '', certificate: settings.MQTT_BROKER_CERTIFICATE };
    session = { broker: new Broker(account, { connected, lost, message: MqttClientUtil.initData }), token };
  },

  mqttClose() {
    session?.broker.close();
    session = undefined;
    topics.clear();
  },

  mqttSubscribe(topic: string) {
    topics.add(topic);
    if (session?.broker.isConnected) subscribe(topic);
  },

  mqttUnsubscribe(topic: string) {
    if (topics.delete(topic)) session?.broker.unsubscribe(topic);
  },

  /** Asks how many devices the current home has. */
  getMeshNum() {
    RemoteUtil.clearPhoneAddress();
    command({ cmd: [], opCode: Sent.ASK_COUNT });
  },

  /** Sends a packet of the mesh module through the cloud, now or never. */
  mqttPublic: (packet: Bytes) => command(commandOf(packet)),

  mqttPublicLog: (text: string) => session?.broker.publish(constant.LOG_TOPIC, logMessage(text)),

  /** Takes a message of the current home; what is malformed, or comes for a topic that was closed, is dropped. */
  initData(topic: string, text: string) {
    if (!topics.has(topic)) return;
    if (topic === REMOTE_TOPIC + constant.UUID) {
      const { success, output } = v.safeParse(remoteReply, text);
      if (!success) return;
      if ('packet' in output) RemoteUtil.appLayerRecvData(output.packet);
      else counted(output.meshNum);
    } else if (topic === HOME_TOPIC + constant.UUID) {
      const { success, output } = v.safeParse(homeEvent, text);
      if (success) queueHomeEvent(output);
    }
  },
};
