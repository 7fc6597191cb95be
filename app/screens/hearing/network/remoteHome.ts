import { HttpUtils } from '../../../cloud/HttpUtils';
import { LogMqttClient, MqttClientUtil, MqttUtil } from '../../../cloud/remote';
import { constant } from '../../../core/constant';
import { MeshStatus } from '../../../core/meshStatus';
import { SyncStorage } from '../../../core/SyncStorage';
import type { HomePage } from '../HomePage';

const isLoggedIn = () => SyncStorage.getText('phone') !== '';

async function connect() {
  if (!constant.REMOTE_THEME_UID.includes(constant.THEME_UID) || !isLoggedIn()) return;
  await HttpUtils.getHomeList();
  // The server may have refused the account.
  if (!isLoggedIn()) return;
  MqttClientUtil.mqttStart();
  if (SyncStorage.getText('using') && constant.JOIN_MESH !== MeshStatus.JOINED)
    MqttUtil.startRemoteTopic(constant.UUID);
}

/** In some themes a home can be reached through the cloud, for as long as its page is open. */
export function reachCloud(home: HomePage) {
  connect();
  home.untilEnd(() => {
    LogMqttClient.mqttClose();
    MqttClientUtil.mqttClose();
  });
}
