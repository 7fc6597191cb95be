import { LOG_ACCOUNT } from './accounts';

export const PUSH_PATH = '/v3/ws/tornavismart';
export const LOG_PATH = '/log';

/** The settings of an app that uses the development cloud at a host and port. */
export const settingsFor = (host: string) => ({
  CONFIG_SERVER: `http://${host}/`,
  API_SERVER: `http://${host}/`,
  API_SERVER_V5: `http://${host}/`,
  IMAGE_SERVER: `http://${host}/`,
  HELP_PAGES: `http://${host}/`,
  PRIVACY_PAGES: `http://${host}/privacy/`,
  PUSH_SERVER: `ws://${host}/`,
  MQTT_BROKER: `ws://${host}/mqtt`,
  GATEWAY_BROKER_HOST: host.split(':')[0],
  SCHOOL_BROKER_HOST: host.split(':')[0],
  LOG_BROKER: `ws://${host}${LOG_PATH}`,
  LOG_BROKER_USER: LOG_ACCOUNT.name,
  LOG_BROKER_PASSWORD: LOG_ACCOUNT.pwd,
});

/** The same as the variables that Expo reads. */
export const environmentFor = (host: string) =>
  Object.fromEntries(Object.entries(settingsFor(host)).map(([name, value]) => [`EXPO_PUBLIC_${name}`, value]));
