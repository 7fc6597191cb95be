import type { ControlRow } from '../../core/home/deviceTypes';
import { isRoom } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import type { Navigation } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { type Curtains, moveCurtain } from '../../devices/curtainControl';
import { dimRow } from '../../devices/rowControl';
import { areDevicesKnown, isInMesh } from '../common/guards';
import { openRoom } from '../common/openRow';
import type { Room, RoomList } from '../common/rooms/roomList';
import { RoomTab } from '../lights/RoomTab';
import { listCurtains } from './lists';

/** The curtains, room by room. */
export class Page3 extends RoomTab {
  constructor(_: undefined, navigation: Navigation) {
    super('curtain', navigation);
  }

  protected listOf(units: readonly ControlRow[], groups: readonly ControlRow[], before?: RoomList) {
    return listCurtains(this.state.roomId, units, groups, this.state.rooms, before);
  }

  protected isSortedByHand() {
    return true;
  }

  protected sorted() {
    super.sorted();
    toastShort(I18n.t('toast28'));
  }

  /** A user's group is given its position as a level; a room at 0 % is switched off. */
  moveCurtain = (curtains: Curtains, percent: number) => {
    if (curtains.isGroup && !isRoom(curtains.controlId)) dimRow(curtains, percent, true);
    else moveCurtain(curtains, percent);
  };

  openRoom = (room: Room) => openRoom(this.navigation, room, 'curtain');

  openMenu = (row: ControlRow) => {
    if (isInMesh() && areDevicesKnown()) this.adding.openRowMenu(row);
  };
}
