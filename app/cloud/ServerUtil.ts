import { isRemoteTheme, isSharedHome } from '../core/cloudUse';
import { constant } from '../core/constant';
import { type AppEvents, appEvents } from '../core/events';
import { I18n } from '../core/I18n';
import { toastShort } from '../core/screen/ToastUtil';
import { loadSharedScenes } from './sharedScenes';

export const ServerUtil = {
  /** The cloud has told of a change to the scenes: takes them over, and then passes the notice on. */
  async getScene(notice: AppEvents['push_emitter']) {
    if (isSharedHome() && (await loadSharedScenes())) appEvents.emit('push_emitter', notice);
  },

  /** In the remote themes a home is reached through the cloud: tells the user when that isn't connected. */
  isConnectNetwork(): boolean {
    if (!isRemoteTheme() || constant.IS_CONNECTED_NETWORK) return true;
    toastShort(I18n.t('network_error_tips1'));
    return false;
  },
};
