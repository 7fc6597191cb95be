import { ServerUtil } from '../../cloud/ServerUtil';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import type { Navigation } from '../../core/screen/Screen';
import { type Toast, toast, toastShort } from '../../core/screen/ToastUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { areDevicesKnown } from '../common/guards';
import { openRoom } from '../common/openRow';
import { isSortedByName, listRoom, type Room, type RoomList, WHOLE_HOME } from '../common/rooms/roomList';
import { nearestRoom } from './nearestRoom';
import { RoomTab } from './RoomTab';

/** The lights, room by room. */
export class Page2 extends RoomTab {
  private isRoomChosen = false;
  /** The message that tells how many devices the room has. */
  private count?: Toast;

  constructor(_: undefined, navigation: Navigation) {
    super('light', navigation);
  }

  mounted() {
    this.listen(appEvents, 'firmware_ota', () => this.suggestUpdate());
    this.listen(appEvents, 'custom_tab_bar', () => this.endCount());
    super.mounted();
  }

  protected listOf(units: readonly ControlRow[], groups: readonly ControlRow[], before?: RoomList) {
    return listRoom(this.state.roomId, units, groups, this.state.rooms, before);
  }

  protected isSortedByHand() {
    return !isSortedByName();
  }

  protected chooseRoom(roomId: number) {
    this.isRoomChosen = true;
    if (roomId === this.state.roomId) return;
    super.chooseRoom(roomId);
    if (roomId === WHOLE_HOME || !this.isShown) return;
    toastShort(I18n.t('device_count') + this.list.count);
    this.count = toast.value;
  }

  /** It ends with the page that it is about. */
  private endCount() {
    if (this.count && toast.value === this.count) toast.set(undefined);
  }

  blurred() {
    super.blurred();
    this.endCount();
  }

  protected showRoom(roomId: number) {
    this.isRoomChosen = true;
    this.endCount();
    super.showRoom(roomId);
    MeshUtil.pingRoomData(roomId);
  }

  protected refreshIfShown() {
    const nearest = this.isShown && this.roomToBeginWith();
    if (nearest) this.showRoom(nearest.roomId);
    else super.refreshIfShown();
  }

  /** That of the nearest lamp. It is looked for once, as soon as there are devices: later the user would lose his place. */
  private roomToBeginWith() {
    const { THEME_UID, DEFAULT_THEME_UID, ALL_DEVICES_UNITS } = constant;
    if (this.isRoomChosen || ALL_DEVICES_UNITS.length === 0) return;
    this.isRoomChosen = true;
    const nearest = THEME_UID === DEFAULT_THEME_UID ? nearestRoom(ALL_DEVICES_UNITS) : undefined;
    return this.state.rooms.find(({ roomId }) => roomId === nearest);
  }

  openRoom = (room: Room) => openRoom(this.navigation, room, 'light');

  openMenu = (row: ControlRow) => {
    if (areDevicesKnown() && ServerUtil.isConnectNetwork()) this.adding.openRowMenu(row);
  };

  private suggestUpdate() {
    const { THEME_UID, ORVINE_THEME_UID, EDUCATE_THEME_UID, IS_ADD_SINGLE_DEVICE, ADD_ALL_ROOM_ID } = constant;
    const isAdding = IS_ADD_SINGLE_DEVICE || ADD_ALL_ROOM_ID !== -1;
    if (isAdding || constant.IS_THEME_COMMERCE || [ORVINE_THEME_UID, EDUCATE_THEME_UID].includes(THEME_UID)) return;
    toastShort(I18n.t('firmware_ota_tips1'));
  }
}
