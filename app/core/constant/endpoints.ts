import { settings } from '../settings';

const config = settings.CONFIG_SERVER;
const api = settings.API_SERVER;

/** Addresses on the older API server; the self-hosted theme points them at the customer's own one. */
export const apiEndpoints = (server: string) => ({
  GET_HOME_LIST: `${server}api/home/v1`,
  BIND_GATEWAY: `${server}v3/gwHome`,
  UNBIND_GATEWAY: `${server}api/iot/v1/gw/unbind`,
});

export const endpoints = {
  DOVRATEK_BASE_URL: config,
  PID_CID_URL: `${config}v3/productInfos`,
  DEVICE_FUNCTION_URL: `${config}v3/deviceFunction`,
  APP_INFO: `${config}v3/appInfo`,
  THEME_URL: `${config}v3/theme/`,
  GET_OTA: `${config}firmwareOta/v1/firmwareOtas?`,
  HOME_SCENE_URL: `${config}v4/homeScene`,
  HOME_DEVICE_URL: `${config}v4/homeDevice`,
  HOME_MESH_URL: `${config}v4/homeMesh`,
  HOME_MESH_LOCATION_URL: `${config}v4/homeMeshLocation`,
  BASE_URL: api,
  ...apiEndpoints(api),
  HELP_URL: `${settings.HELP_PAGES}help/zh/`,
  USER_URL: `${settings.HELP_PAGES}agreement/`,
  YINSI_URL: `${settings.PRIVACY_PAGES}zh/`,
  YINSI_EN_URL: `${settings.PRIVACY_PAGES}en/`,
};
