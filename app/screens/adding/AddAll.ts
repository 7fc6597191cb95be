import { constant } from '../../core/constant';
import type { ScanDataEntry } from '../../core/deviceTypes';
import { appEvents } from '../../core/events';
import { LoadingKind } from '../../core/loadingKinds';
import { AddAllUtil } from '../../devices/AddAllUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { AddingPage } from './AddingPage';

const { APPEARANCE_GENERIC_LIGHT_SOURCE, APPEARANCE_MOTORIZED_SWITCH } = constant;

/** Takes every lamp and panel around into the network. The home page gives them their room and ends the work. */
export class AddAll {
  private isStarted = false;

  constructor(private readonly page: AddingPage) {}

  start() {
    const { roomId, name } = this.page.host.room();
    this.isStarted = true;
    constant.ADD_ALL_ROOM_ID = roomId;
    constant.ADD_ALL_ROOM_NAME = name;
    constant.IS_SYNC_ALL_GROUP_NAME = constant.JOIN_MESH === 0;
    constant.IS_START_REMOTE_BEACON = false;
    appEvents.emit('loading', LoadingKind.ADD_ALL);
    AddAllUtil.addAllDevices();
  }

  /** Outside a network the phone finds the devices itself, and adds them one by one. */
  hear({ btAddr, apperance, level = 0 }: ScanDataEntry) {
    if (!this.isStarted || constant.ADD_ALL_ROOM_ID === -1) return;
    const isWanted = [APPEARANCE_GENERIC_LIGHT_SOURCE, APPEARANCE_MOTORIZED_SWITCH].includes(apperance);
    if (isWanted) MeshUtil.addSingleDevice(btAddr, level);
  }
}
