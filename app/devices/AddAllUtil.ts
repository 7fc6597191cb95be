import { constant } from '../core/constant';
import { isJoined } from '../core/home/reach';
import { addAllDevices } from '../mesh/joining';
import { ZiRuzUdi } from '../platform/mesh';
import { ScanUtil } from './ScanUtil';

/** Taking every new device around into the network. */
export const AddAllUtil = {
  /** Devices of the network can look for new ones around them. */
  isAddAllByBeacon: () => constant.ALL_DEVICES.some(({ profileVer }) => profileVer > 0),

  /** Starts, or goes on after some devices were added. Outside a network it only looks for what is close. */
  addAllDevices() {
    constant.ADD_ALL_DEVICE_NO_NUM = 0;
    if (!isJoined()) return ScanUtil.scanDeviceByNearby(true);
    if (!AddAllUtil.isAddAllByBeacon()) return addAllDevices();
    if (constant.IS_START_REMOTE_BEACON) return;
    constant.IS_START_REMOTE_BEACON = true;
    ZiRuzUdi.startRemoteBeacon(constant.BROADCAST_ADDR, 10, 400, [0, constant.ADD_ALL_ROOM_ID]);
  },
};
