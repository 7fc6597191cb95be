import { constant } from '../../../core/constant';
import { isAddingAll } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { Loading } from '../../../core/screen/Loading';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toastLong } from '../../../core/screen/ToastUtil';
import { AddAllUtil } from '../../../devices/AddAllUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import type { AddingPage } from '../AddingPage';

const { APPEARANCE_GENERIC_LIGHT_SOURCE, APPEARANCE_MOTORIZED_SWITCH } = constant;

export const addedText = (count: number) => `${I18n.t('devices_added')}: ${count}`;

/** Takes every lamp and panel around into the network. The home page gives them their room and ends the work. */
export class AddAll {
  /** The devices that have joined, while it runs. */
  private added?: AddressText[];
  private netId = '';

  constructor(private readonly page: AddingPage) {}

  start() {
    const { roomId, name } = this.page.host.room();
    this.added = [];
    this.netId = constant.USING_NET;
    constant.ADD_ALL_ROOM_ID = roomId;
    constant.ADD_ALL_ROOM_NAME = name;
    constant.IS_SYNC_ALL_GROUP_NAME = constant.JOIN_MESH === 0;
    constant.IS_START_REMOTE_BEACON = false;
    appEvents.emit('loading', LoadingKind.ADD_ALL);
    AddAllUtil.addAllDevices();
  }

  /** Outside a network the phone finds the devices itself, and adds them one by one. */
  hear({ btAddr, apperance, level = 0 }: ScanDataEntry) {
    if (!this.added) return;
    const isWanted = [APPEARANCE_GENERIC_LIGHT_SOURCE, APPEARANCE_MOTORIZED_SWITCH].includes(apperance);
    if (isWanted) MeshUtil.addSingleDevice(btAddr, level);
  }

  /** `add_single_device` */
  finished(btAddr: AddressText) {
    if (btAddr === '0' || !this.added) return;
    this.added.push(btAddr);
    this.tellCount();
  }

  private tellCount() {
    if (this.added && Loading.tip.value) Loading.note.set(addedText(this.added.length));
  }

  /** `loading`: the home page has ended the work when it has taken back its room. */
  checkEnd() {
    const { added } = this;
    if (!added || isAddingAll()) return this.tellCount();
    this.added = undefined;
    // In another home there is nothing to tell or to name.
    if (this.netId !== constant.USING_NET) return;
    if (added.length > 0) this.page.open({ kind: 'allAdded', devices: added });
    else toastLong(I18n.t('search_tips3'));
  }
}
