/*
 * Joins fixed paths to the base addresses from the settings, giving one flat table of complete
 * URLs.
 */
import { settings } from '../settings';

/** Addresses on the older API server; the self-hosted theme points them at the customer's own one. */
export const apiEndpoints = (server: string) => ({
  GET_HOME_LIST: `${server}api/home/v1`,
  BIND_GATEWAY: `${server}v3/gwHome`,
  UNBIND_GATEWAY: `${server}api/iot/v1/gw/unbind`,
});

/**
 * Paths are appended as they stand, so each base must end in a slash: "host/" gives
 * "host/v3/appInfo", but "host" gives "hostv3/appInfo". `GET_OTA` ends in "?", ready for a query.
 */
export const endpointsOf = ({
  CONFIG_SERVER: config,
  API_SERVER: api,
  HELP_PAGES,
  PRIVACY_PAGES,
}: typeof settings) => ({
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
  HELP_URL: `${HELP_PAGES}help/zh/`,
  HELP_EN_URL: `${HELP_PAGES}help/en/`,
  USER_URL: `${HELP_PAGES}agreement/`,
  YINSI_URL: `${PRIVACY_PAGES}zh/`,
  YINSI_EN_URL: `${PRIVACY_PAGES}en/`,
});

/**
 * Built once on import; a setting changed later doesn't reach these strings.
 */
export const endpoints = endpointsOf(settings);
