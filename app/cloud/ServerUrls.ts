import { constant } from '../core/constant';
import { apiEndpoints } from '../core/constant/endpoints';
import { settings } from '../core/settings';

/** Addresses that change when the app turns to a customer's own server. */
export const ServerUrls = {
  /** API server v5. */
  BASE_URL_NEW: settings.API_SERVER_V5,
  /** MQTT broker of the app. */
  URL_REMOTE: settings.MQTT_BROKER,
  /** MQTT host that gateways are told. */
  GATE_WAY_IP: '',
};

/** From now on the homes, the account and the broker are those of the customer's own server, until the app restarts. */
export function useCustomServer(ip: string) {
  const server = `http://${ip}:443/`;
  Object.assign(constant, apiEndpoints(server));
  Object.assign(ServerUrls, { BASE_URL_NEW: server, URL_REMOTE: `mqtt://${ip}:1444`, GATE_WAY_IP: ip });
}
