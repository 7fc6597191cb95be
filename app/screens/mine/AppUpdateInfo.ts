/** What is known of the running app and of a newer one. */
export const AppUpdateInfo = {
  APP_CURRENT_VERSION: '',
  /** Where the newer one is to be had. */
  APP_UPDATE_PATH: '',
  APP_UPDATE_VERSION: '',
  /** The server wants it installed. */
  APP_UPDATE_FORCE: false,
};
