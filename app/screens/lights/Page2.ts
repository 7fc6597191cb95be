import { ServerUtil } from '../../cloud/ServerUtil';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import type { Navigation } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { areDevicesKnown } from '../common/guards';
import { openRoom } from '../common/openRow';
import { isSortedByName, listRoom, type Room, type RoomList, WHOLE_HOME } from '../common/rooms/roomList';
import { nearestRoom } from './nearestRoom';
import { RoomTab } from './RoomTab';

/** The lights, room by room. */
export class Page2 extends RoomTab {
  private isRoomChosen = false;

  constructor(_: undefined, navigation: Navigation) {
    super('light', navigation);
  }

  mounted() {
    this.listen(appEvents, 'firmware_ota', () => this.suggestUpdate());
    super.mounted();
  }

  protected listOf(units: readonly ControlRow[], groups: readonly ControlRow[], before?: RoomList) {
    return listRoom(this.state.roomId, units, groups, this.state.rooms, before);
  }

  protected isSortedByHand() {
    return !isSortedByName();
  }

  protected chooseRoom(roomId: number) {
    this.showRoom(roomId);
    const list = this.state.lists[roomId];
    if (list && roomId !== WHOLE_HOME && this.isShown) toastShort(I18n.t('device_count') + list.count);
  }

  protected showRoom(roomId: number) {
    this.isRoomChosen = true;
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
