import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { roomIds } from '../../../core/home/rooms';
import { keepSame } from '../../../core/keepSame';
import { listenAll } from '../../../core/screen/listenAll';
import { OneDialog } from '../../../core/screen/OneDialog';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { NO_ROOM, type Room, roomsOf } from '../../../screens/common/rooms/roomList';
import { HomeScreen, type HomeScreenState, homeScreenState } from '../../../screens/hearing/HomeScreen';
import { allParts } from '../../../screens/hearing/hearMesh';
import { announceAtOnce } from '../../../screens/hearing/network/announceAtOnce';
import type { CommerceControl } from '../control/CommerceControl';
import { tileKey } from '../rooms';
import { listTiles } from './tiles';

type Popup =
  | { kind: 'menu' | 'scenes' | 'newRoom' | 'deleteTiles' }
  | { kind: 'room' | 'renameRoom' | 'deleteRoom'; room: Room }
  | { kind: 'newGroup'; units: readonly ControlRow[] }
  | { kind: 'control'; sheet: CommerceControl }
  /** The units that never confirmed their group. */
  | { kind: 'failed'; rows: readonly ControlRow[] };

type State = HomeScreenState & {
  /** One tab each; none without a home. */
  rooms: readonly Room[];
  roomId: number;
  /** Of the room on show. */
  tiles: readonly ControlRow[];
  /** Only in edit mode: the addresses of the ticked devices and the ids of the ticked groups. */
  ticked?: ReadonlySet<ControlRow['controlId']>;
  popup?: Popup;
  /** What was typed last as the name of a room or group. */
  typedName: string;
};

/** Hears the mesh for the whole app, and keeps the rooms and the tiles of one of them in step with the home. */
export abstract class TilePage extends HomeScreen<State> {
  state: State = { ...homeScreenState, rooms: [], roomId: NO_ROOM, tiles: [], typedName: '' };

  protected readonly parts = [...allParts, announceAtOnce];

  private isOnTop = false;
  private readonly popups = new OneDialog<Popup>(popup => this.setState({ popup }));
  readonly open = this.popups.open;
  readonly closePopup = this.popups.close;

  mounted() {
    super.mounted();
    listenAll(this, appEvents, {
      create: change => this.homeChanged(change),
      setLanguage: () => this.showHome(),
      devices_change: () => this.unitsChanged(),
    });
    this.listen(meshEvents, 'onMeshStatus', () => this.showRoom());
    this.showHome();
  }

  unmounted() {
    this.closePopup();
    super.unmounted();
  }

  focused() {
    this.isOnTop = true;
    this.showHome();
    this.unitsChanged();
  }

  blurred() {
    this.isOnTop = false;
  }

  private homeChanged(change: HomeChange) {
    if (change === HomeChange.SCENES || change === HomeChange.QUICK_CONTROLS) return;
    if (change !== HomeChange.ROOMS) {
      this.closePopup();
      this.setState({ roomId: NO_ROOM, tiles: [], ticked: undefined });
    }
    this.showHome();
  }

  private showHome() {
    this.showNetwork();
    const net = currentNet();
    const rooms = net ? roomsOf(net) : [];
    const room = rooms.find(({ roomId }) => roomId === this.state.roomId);
    this.setState(room ? { rooms } : { rooms, roomId: rooms[0]?.roomId ?? NO_ROOM, ticked: undefined });
    this.showRoom();
  }

  /** In finger mode only the devices of the rooms that are looked at are asked for their state. */
  private showRoom() {
    this.showTiles();
    const { roomId } = this.state;
    if (roomId === NO_ROOM) return;
    const isInUse = (id: number) => id === roomId || currentNet()?.devices.some(({ group }) => group.includes(id));
    for (const id of roomIds(roomId).filter(isInUse)) MeshUtil.pingRoomData(id);
  }

  private unitsChanged() {
    if (!this.isOnTop || this.state.ticked) return;
    this.showTiles();
    this.unitsShown();
  }

  /** The tiles are those of the latest report. */
  protected abstract unitsShown(): void;

  /** In edit mode they stay as the user has put them. */
  showTiles() {
    if (!this.isOnTop || this.state.ticked) return;
    const net = currentNet();
    const tiles = keepSame(this.state.tiles, net ? listTiles(net, this.state.roomId) : [], tileKey);
    if (tiles !== this.state.tiles) this.setState({ tiles });
  }

  get room(): Room {
    const { rooms, roomId } = this.state;
    return rooms.find(room => room.roomId === roomId) ?? { roomId, name: '' };
  }

  openPage = (page: number) => {
    const { roomId } = this.state.rooms[page];
    this.setState({ roomId, ticked: undefined });
    this.showRoom();
  };

  closeNaming = (typedName: string) => {
    this.setState({ typedName });
    this.closePopup();
  };
}
