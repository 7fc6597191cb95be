import { isRemoteTheme } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { isAddingAll } from '../../core/constant/modes';
import { isJoined } from '../../core/home/reach';
import { MqttUtil } from './MqttUtil';

const PATIENCE_MS = 3000;

let timer: ReturnType<typeof setTimeout> | undefined;

/** Whoever looks for devices, adds, updates or deletes them leaves the network on purpose and comes back to it. */
const isAwayOnPurpose = () =>
  constant.IS_SCAN_DEVICE ||
  constant.IS_UPDATE ||
  isAddingAll() ||
  constant.DELETE_BTADDR !== '' ||
  constant.DELETE_ALL_BTADDR.length > 0;

/** The way to the current home through the cloud, in the themes that offer it. */
export const remoteSearch = {
  /** The phone isn't in the home's network. When Bluetooth doesn't bring it there soon, the cloud is asked. */
  startSoon() {
    remoteSearch.stop();
    if (!isRemoteTheme() || isAwayOnPurpose()) return;
    timer = setTimeout(() => {
      // While the app starts there is no home page yet that stops this.
      if (!isJoined()) MqttUtil.startRemoteTopic(constant.UUID);
    }, PATIENCE_MS);
  },

  stop: () => clearTimeout(timer),
};
