import { constant } from '../../../core/constant';
import { isAddingAll } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { listenAll } from '../../../core/screen/listenAll';
import { PingUtil } from '../../../devices/sync/PingUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { type HomePage, isInNetwork } from '../HomePage';

const REST_MS = 5000;

const isAdding = () => constant.ADD_SINGLE_BTADDR !== '' || isAddingAll();

/**
 * Pings the network whenever its number of devices is told. When that has changed, the devices get the time of day as
 * soon as the network has come to rest and nothing is being added to it.
 */
export function keepPinged(home: HomePage) {
  let isTimeDue = true;
  let cancelTime = () => {};

  function tellTimeSoon() {
    cancelTime();
    cancelTime = home.after(REST_MS, () => {
      if (isAdding()) tellTimeSoon();
      else if (isTimeDue) MeshUtil.syncTime();
    });
  }

  listenAll(home, meshEvents, {
    deviceNum(count) {
      isTimeDue = count !== constant.ALL_DEVICES_NUM;
      constant.ALL_DEVICES_NUM = count;
      PingUtil.pingData();
    },
    load(status) {
      constant.PING_STATUS = status;
      tellTimeSoon();
    },
  });
  // Another network must not get what was meant for the one before.
  home.listen(appEvents, 'join_mesh', () => cancelTime());

  if (isInNetwork()) tellTimeSoon();
}
