import { isLoggedIn } from '../../../cloud/account';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { LogMqttClient } from '../../../cloud/remote/LogUtil';
import { MqttClientUtil } from '../../../cloud/remote/MqttClientUtil';
import { MqttUtil } from '../../../cloud/remote/MqttUtil';
import { remoteSearch } from '../../../cloud/remote/remoteSearch';
import { isRemoteTheme } from '../../../core/cloudUse';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { isJoined } from '../../../core/home/reach';
import { SyncStorage } from '../../../core/SyncStorage';
import { type HomePage, isReal } from '../HomePage';

const isWanted = () => isRemoteTheme() && isLoggedIn();

/** In some themes a home can be reached through the cloud, for as long as its page is open. */
export function reachCloud(home: HomePage) {
  let isOpen = true;

  async function connect() {
    if (!isWanted() || MqttClientUtil.isStarted()) return;
    await HttpUtils.getHomeList();
    // The server may have refused the account.
    if (!isOpen || !isWanted() || MqttClientUtil.isStarted()) return;
    MqttClientUtil.mqttStart();
    if (SyncStorage.getText('using') && !isJoined()) MqttUtil.startRemoteTopic(constant.UUID);
  }

  connect();
  // Such a theme also comes with a home that is entered later, whose network may be out of reach.
  home.listen(appEvents, 'change_theme', () => {
    connect();
    if (isReal() && constant.USING_NET && !isJoined()) remoteSearch.startSoon();
  });
  home.untilEnd(() => {
    isOpen = false;
    LogMqttClient.mqttClose();
    MqttClientUtil.mqttClose();
  });
}
