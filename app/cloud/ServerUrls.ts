import { hasOwnServer } from '../core/cloudUse';
import { constant } from '../core/constant';
import { apiEndpoints } from '../core/constant/endpoints';
import { appEvents } from '../core/events';
import { SyncStorage } from '../core/SyncStorage';
import { settings } from '../core/settings';

const ofTheBuild = () => ({
  /** API server v5. */
  BASE_URL_NEW: settings.API_SERVER_V5,
  /** MQTT broker of the app. */
  URL_REMOTE: settings.MQTT_BROKER,
  /** MQTT host that gateways are told. */
  GATE_WAY_IP: '',
});

/** Addresses that change when the app turns to a customer's own server. */
export const ServerUrls = ofTheBuild();

/** The customer's own server speaks plain HTTP, on the port of HTTPS. */
export const customServer = (ip: string) => `http://${ip}:443/`;
export const customBroker = (ip: string) => `mqtt://${ip}:1444`;

/** From now on the homes, the account and the broker are those of the customer's own server. */
export function useCustomServer(ip: string) {
  const server = customServer(ip);
  Object.assign(constant, apiEndpoints(server));
  Object.assign(ServerUrls, { BASE_URL_NEW: server, URL_REMOTE: customBroker(ip), GATE_WAY_IP: ip });
}

export function useBuiltInServers() {
  Object.assign(constant, apiEndpoints(settings.API_SERVER));
  Object.assign(ServerUrls, ofTheBuild());
}

/** The customer's own server belongs to its theme. Under any other it must not learn the user's token. */
appEvents.addListener('change_theme', uid => {
  const ip = SyncStorage.getText('phone') && SyncStorage.getText('ipData');
  if (!hasOwnServer(uid)) useBuiltInServers();
  else if (ip) useCustomServer(ip);
});
