import { constant } from './constant';

// What the theme and the current home ask of the cloud.

/** Its homes live in the cloud, under an account, and can be reached from afar. */
export const isRemoteTheme = (themeUid = constant.THEME_UID) => constant.REMOTE_THEME_UID.includes(themeUid);

/** That account is on the customer's own server, which keeps a copy of each home. */
export const hasOwnServer = (themeUid = constant.THEME_UID) =>
  constant.REMOTE_CUSTOM_SERVER_THEME_UID.includes(themeUid);

/** The scenes of such a home are kept in the cloud; the home document holds a copy. */
export const isSharedHome = () => constant.NET_AUTHORITY === constant.NET_AUTHORITH_SHARE;
