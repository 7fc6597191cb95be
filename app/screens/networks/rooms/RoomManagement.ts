import { BleUtil } from '../../../core/ble/BleUtil';
import { HomeChange, RoomsOf } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { currentNet, editNet } from '../../../core/home/homes';
import type { RoomEntry } from '../../../core/home/homeTypes';
import { isWholeHome, roomIds, roomsOfKind } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh } from '../../common/guards';
import type { Room } from '../../common/rooms/roomList';
import { makeRoom } from '../../common/writes/makeRoom';
import { forgetGroupName } from '../../common/writes/networkNames';
import { renameRoom } from '../../common/writes/renameRoom';

type State = {
  rooms: readonly Room[];
  /** The order that the user is making; it counts only with Done. */
  sorted?: readonly Room[];
  dialog?: { kind: 'add' } | { kind: 'menu' | 'rename' | 'delete' | 'notEmpty'; room: Room };
};

const kinds = {
  [RoomsOf.LIGHTS]: constant.LIGHT_TYPE,
  [RoomsOf.CURTAINS]: constant.CURTAIN_TYPE,
  [RoomsOf.SENSORS]: constant.SENSOR_TYPE,
};

/** The entries of one room, for its lamps, curtains and sensors. */
const entriesOf = (rooms: readonly RoomEntry[], roomId: number) =>
  rooms.filter(room => roomIds(roomId).includes(Number(room.roomId)));

/** Adds, renames, deletes and sorts the rooms. Whichever tab it was opened from, a room is the same in all of them. */
export class RoomManagement extends Screen<Routes['RoomManagement'], State> {
  state: State = { rooms: [] };

  mounted() {
    this.listen(appEvents, 'create', () => this.showRooms());
    this.showRooms();
  }

  unmounted() {
    this.params.callback();
  }

  private showRooms() {
    const net = currentNet();
    if (!net) return;
    const rooms = roomsOfKind(net, kinds[this.params.type])
      .sort(BleUtil.dataSort)
      .map(({ roomId, name }) => ({ roomId: Number(roomId), name }))
      .filter(({ roomId }) => !isWholeHome(roomId));
    this.setState({ rooms });
  }

  open = (dialog: State['dialog']) => this.setState({ dialog });
  close = () => this.open(undefined);

  openMembers({ roomId, name }: Room) {
    this.navigation.navigate('RoomSetting', { roomId, roomName: name });
  }

  add = (name: string) => {
    if (makeRoom(name)) this.close();
  };

  async rename({ roomId }: Room, name: string) {
    if (!isInMesh()) return;
    this.close();
    if (await renameRoom(roomId, name)) toastShort(I18n.t('toast13'));
  }

  delete(room: Room) {
    this.close();
    if (isDemo()) {
      editNet(net => {
        const gone = entriesOf(net.rooms, room.roomId);
        net.rooms = net.rooms.filter(entry => !gone.includes(entry));
      });
    } else {
      if (!isInMesh()) return;
      MeshUtil.deleteGroup(room.roomId);
      const isRefused = entriesOf(currentNet()?.rooms ?? [], room.roomId).length > 0;
      if (isRefused) return this.open({ kind: 'notEmpty', room });
      forgetGroupName(room.roomId, room.name);
      toastShort(I18n.t('toast17'));
    }
    appEvents.emit('create', HomeChange.ROOMS);
  }

  sort = (sorted = this.state.rooms) => this.setState({ sorted });

  saveOrder = () => {
    editNet(({ rooms }) => {
      this.state.sorted?.forEach(({ roomId }, place) => {
        for (const entry of entriesOf(rooms, roomId)) entry.sort = place + 1;
      });
    });
    appEvents.emit('sort', 1);
    toastShort(I18n.t('toast28'));
    this.setState({ sorted: undefined });
    this.showRooms();
  };
}
