import { ServerUrls } from '../../../cloud/ServerUrls';
import { isRemoteTheme } from '../../../core/cloudUse';
import { constant } from '../../../core/constant';
import { settings } from '../../../core/settings';
import { GateWayUtil, type WifiServer } from '../../../devices/GateWayUtil';

const CLOUD_PORT = '1444';
const SCHOOL_PORT = '1446';
const LAN_PORT = '1883';

const NO_TYPE = -1;
/** The type of server that gateways with both connections are told. */
const SERVER_TYPE = 2;

function lanHost() {
  const isCustom = constant.CUSTOM_GATEWAY_IP_THEME_UID.includes(constant.THEME_UID);
  return isCustom ? ServerUrls.GATE_WAY_IP : settings.LAN_BROKER_HOST;
}

/** The broker that a gateway of this type has to talk to under the present theme. Its host is empty while none is known. */
export function brokerFor(gateWayType: number): WifiServer {
  const cloud = { host: settings.GATEWAY_BROKER_HOST, port: CLOUD_PORT };
  if (gateWayType === GateWayUtil.GATE_WAY_TYPE_WIFI) {
    return { ...(isRemoteTheme() ? cloud : { host: settings.SCHOOL_BROKER_HOST, port: SCHOOL_PORT }), type: NO_TYPE };
  }
  const isOwnServer = constant.THEME_UID === constant.SELF_THEME_UID;
  return { ...(isOwnServer ? { host: lanHost(), port: LAN_PORT } : cloud), type: SERVER_TYPE };
}
