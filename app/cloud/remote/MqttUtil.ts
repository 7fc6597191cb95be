// Complete: a request stays here also while nobody makes it.

import { HOME_TOPIC, MqttClientUtil, REMOTE_TOPIC } from './MqttClientUtil';

/** A home without a uid isn't in any account; "+" and "#" would stand for other people's homes. */
const isHomeUid = (uid: string) => /^[^+#]+$/.test(uid);

function start(prefix: string, homeUid: string) {
  if (isHomeUid(homeUid)) MqttClientUtil.mqttSubscribe(prefix + homeUid);
}

/** Which homes the connection to the broker hears. */
export const MqttUtil = {
  REMOTE_TOPIC,
  HOME_TOPIC,

  /** The answer is the app event `mesh_status` 1. */
  startRemoteTopic: (homeUid: string) => start(REMOTE_TOPIC, homeUid),
  closeRemoteTopic: (homeUid: string) => MqttClientUtil.mqttUnsubscribe(REMOTE_TOPIC + homeUid),

  /** Changes to the home come as the app event `push_emitter`. */
  startHomeTopic: (homeUid: string) => start(HOME_TOPIC, homeUid),
  closeHomeTopic: (homeUid: string) => MqttClientUtil.mqttUnsubscribe(HOME_TOPIC + homeUid),
};
