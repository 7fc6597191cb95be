import { Platform } from 'react-native';
import { mayChangeHome } from '../../cloud/mayChangeHome';
import { ServerUtil } from '../../cloud/ServerUtil';
import { HomeChange, RoomsOf, Tab } from '../../core/codes';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import { isJoined } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import { listenAll } from '../../core/screen/listenAll';
import type { Navigation } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { Adding } from '../adding/Adding';
import type { AddingHost } from '../adding/AddingHost';
import { isInMesh } from '../common/guards';
import { RoomScreen } from '../common/rooms/RoomScreen';
import {
  groupRows,
  NO_ROOM,
  noList,
  type Room,
  type RoomList,
  roomsOf,
  type TabKind,
  unitRows,
} from '../common/rooms/roomList';
import { isSortable, saveOrder } from '../common/rooms/sorting';

const tabs = {
  light: { tag: 'Page2', tab: Tab.LIGHTS, rooms: RoomsOf.LIGHTS },
  curtain: { tag: 'Page3', tab: Tab.CURTAINS, rooms: RoomsOf.CURTAINS },
  sensor: { tag: 'Page4', tab: Tab.SENSORS, rooms: RoomsOf.SENSORS },
} as const;

type State = {
  homeName: string;
  isJoined: boolean;
  /** One tab each; none without a home. */
  rooms: readonly Room[];
  roomId: number;
  /** Of the rooms that are or were on show. */
  lists: Readonly<Record<number, RoomList>>;
  /** The rows in their new order while the user sorts them. */
  sorting?: readonly ControlRow[];
};

/** A tab of the main screen that shows one kind of device, room by room, and adds more of them. */
export abstract class RoomTab extends RoomScreen<undefined, State> {
  state: State = { homeName: '', isJoined: false, rooms: [], roomId: NO_ROOM, lists: {} };

  readonly tag: (typeof tabs)[TabKind]['tag'];
  readonly adding: Adding;

  /** A tab comes to life when it is first selected. */
  private isSelected = true;
  private isOnTop = false;

  constructor(
    readonly kind: TabKind,
    navigation: Navigation,
  ) {
    super(undefined, navigation);
    this.tag = tabs[kind].tag;
    this.adding = new Adding(this.addingHost(), navigation);
  }

  /** What the room on show lists of its units and the network's groups; `before` is what it listed last. */
  protected abstract listOf(units: readonly ControlRow[], groups: readonly ControlRow[], before?: RoomList): RoomList;

  /** Whether the user chooses the order of the rows. */
  protected abstract isSortedByHand(): boolean;

  mounted() {
    listenAll(this, appEvents, {
      create: change => this.homeChanged(change),
      sort: () => this.showHome(),
      setLanguage: () => this.showHome(),
      update_mesh_name: homeName => this.setState({ homeName }),
      mesh_status: status => this.joinChanged(status === 1),
      devices_change: () => this.unitsChanged(),
      custom_tab_bar: tab => {
        this.isSelected = tab === tabs[this.kind].tab;
        this.refreshIfShown();
      },
    });
    // The home tab hears of it first and has emptied the list of units.
    this.listen(meshEvents, 'onMeshStatus', status => {
      if (!isDemo() && status <= 1) this.joinChanged(status === 1);
    });
    this.adding.mounted();
    this.showHome();
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
  }

  unmounted() {
    this.adding.end();
  }

  focused() {
    this.isOnTop = true;
    this.refreshIfShown();
  }

  blurred() {
    this.isOnTop = false;
  }

  /** Leaves the order as it was, and not the app. */
  backPressed() {
    if (!this.isShown || !this.state.sorting) return false;
    this.setState({ sorting: undefined });
    this.refresh();
    return true;
  }

  // The home and its rooms

  private homeChanged(change: HomeChange) {
    // Scenes and quick controls stand on other pages.
    if (change === HomeChange.SCENES || change === HomeChange.QUICK_CONTROLS) return;
    if (change !== HomeChange.ROOMS) this.setState({ lists: {}, sorting: undefined });
    this.showHome();
  }

  private joinChanged(isJoined: boolean) {
    this.setState({ isJoined });
    this.refreshIfShown();
  }

  private showHome() {
    const net = currentNet();
    const rooms = net ? roomsOf(net, this.kind) : [];
    const { roomId } = rooms.find(room => room.roomId === this.state.roomId) ?? rooms[0] ?? { roomId: NO_ROOM };
    this.setState({ homeName: net?.name ?? '', isJoined: !!net && isJoined(), rooms, roomId });
    this.refreshIfShown();
  }

  get room(): Room {
    const { rooms, roomId } = this.state;
    return rooms.find(room => room.roomId === roomId) ?? { roomId, name: '' };
  }

  get list() {
    return this.state.lists[this.state.roomId] ?? noList;
  }

  /** A tab was pressed. */
  openPage = (page: number) => {
    const room = this.state.rooms[page];
    if (room) this.chooseRoom(room.roomId);
  };

  /** The rooms have changed. */
  openFirstPage = () => {
    const [room] = this.state.rooms;
    if (room) this.showRoom(room.roomId);
  };

  /** By the user's own hand. The room on show stays as it is, with the order that it may be given. */
  protected chooseRoom(roomId: number) {
    if (roomId !== this.state.roomId) this.showRoom(roomId);
  }

  protected showRoom(roomId: number) {
    this.setState({ roomId, sorting: undefined });
    this.refresh();
  }

  // The lists

  protected get isShown() {
    return this.isSelected && this.isOnTop;
  }

  protected refreshIfShown() {
    if (this.isShown) this.refresh();
  }

  refresh() {
    const net = currentNet();
    if (!net) return;
    const { roomId, lists } = this.state;
    const list = this.listOf(unitRows(net, roomId), groupRows(net), lists[roomId]);
    if (list !== lists[roomId]) this.setState({ lists: { ...lists, [roomId]: list } });
  }

  private unitsChanged() {
    if (!this.isShown || this.state.sorting) return;
    this.refreshIfShown();
    this.adding.unitsChanged();
  }

  // Adding devices

  private addingHost(): AddingHost {
    const sort = () => (this.isSortedByHand() ? this.startSorting : undefined);
    return {
      tag: this.tag,
      kind: this.kind,
      rooms: () => this.state.rooms,
      room: () => this.room,
      showRoom: roomId => this.showRoom(roomId),
      refresh: () => this.refresh(),
      manageRooms: () => this.manageRooms(),
      get sort() {
        return sort();
      },
    };
  }

  add = async () => {
    if (await this.mayAdd()) this.adding.openMenu();
  };

  showHint = async () => {
    if (await this.mayAdd()) this.adding.openEmptyRoomHint();
  };

  private async mayAdd() {
    if (currentNet()) return ServerUtil.isConnectNetwork() && (await mayChangeHome());
    toastShort(I18n.t('toast4'));
    return false;
  }

  // The bars

  showHomes = () => appEvents.emit('switch_home', 0);

  manageRooms = () => {
    if (!isInMesh() || !MeshPrivateUtil.isSupportStorage() || !ServerUtil.isConnectNetwork()) return;
    this.navigation.navigate('RoomManagement', { type: tabs[this.kind].rooms, callback: () => this.showHome() });
  };

  // Sorting

  startSorting = () => {
    this.setState({ sorting: this.list.rows.filter(isSortable) });
  };

  sort = (sorting: readonly ControlRow[]) => this.setState({ sorting });

  finishSorting = () => {
    if (!saveOrder(this.state.sorting ?? [])) return;
    this.setState({ sorting: undefined });
    this.sorted();
  };

  /** The new order has been stored. */
  protected sorted() {
    this.refresh();
  }
}
