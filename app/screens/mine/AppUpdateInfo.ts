/** What is known of the running app and of a newer one. */
export const AppUpdateInfo = {
  APP_CURRENT_VERSION: '',
};
