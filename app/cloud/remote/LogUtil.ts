import { constant } from '../../core/constant';
import { settings } from '../../core/settings';
import { Broker } from '../../platform/broker';
import { ZiRuzUdi } from '../../platform/mesh';

const OWN_LINE = 'JS远程log:';

export const logMessage = (text: string) => `${JSON.stringify({ data: text })}\r\n`;

let broker: Broker | undefined;

/** The log that support reads along while the user lets them. */
export const LogUtil = {
  /** True while the log broker takes lines. */
  IS_MQTT_UPDATE_LOG: false,

  /** A line of the app's own. */
  updateLog(text: string) {
    console.log(OWN_LINE + text);
    if (LogUtil.IS_MQTT_UPDATE_LOG) LogMqttClient.mqttPublicLog(OWN_LINE + text);
  },

  /** The mesh module either logs on the phone, or hands its lines over as the event `onZqLogData`. */
  setMqttUpdateLog(isOn: boolean) {
    ZiRuzUdi.logLocal(!isOn);
    LogUtil.IS_MQTT_UPDATE_LOG = isOn;
  },
};

/** The connection to the log broker. Lines go to `LOG_TOPIC`, whose number the user tells support. */
export const LogMqttClient = {
  mqttStart() {
    broker?.close();
    const { LOG_BROKER: address, LOG_BROKER_USER: user, LOG_BROKER_PASSWORD: password } = settings;
    if (!address) return;
    broker = new Broker(
      { address, user, password, certificate: settings.LOG_BROKER_CERTIFICATE },
      {
        connected: () => LogUtil.setMqttUpdateLog(true),
        lost() {
          console.info('LogMqttClient: the broker is out of reach');
          LogUtil.setMqttUpdateLog(false);
        },
      },
    );
  },

  mqttClose() {
    LogUtil.setMqttUpdateLog(false);
    broker?.close();
    broker = undefined;
  },

  mqttPublicLog: (text: string) => broker?.publish(constant.LOG_TOPIC, logMessage(text)),
};
