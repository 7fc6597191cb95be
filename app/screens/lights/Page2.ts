import { Platform } from 'react-native';
import { mayChangeHome } from '../../cloud/mayChangeHome';
import { ServerUtil } from '../../cloud/ServerUtil';
import { HomeChange, RoomsOf, Tab } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import { I18n } from '../../core/I18n';
import { listenAll } from '../../core/screen/listenAll';
import { toastShort } from '../../core/screen/ToastUtil';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { Adding } from '../adding/Adding';
import type { AddingHost } from '../adding/AddingHost';
import { areDevicesKnown, isInMesh } from '../common/guards';
import { openRoom } from '../common/openRow';
import { RoomScreen } from '../common/rooms/RoomScreen';
import {
  groupRows,
  isSortedByName,
  listRoom,
  NO_ROOM,
  type Room,
  type RoomList,
  roomsOf,
  unitRows,
  WHOLE_HOME,
} from '../common/rooms/roomList';
import { isSortable, saveOrder } from '../common/rooms/sorting';
import { nearestRoom } from './nearestRoom';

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

const isDemo = () => constant.MESH_DEMO === 1;

/** The lights, room by room. */
export class Page2 extends RoomScreen<undefined, State> {
  readonly tag = 'Page2';
  state: State = { homeName: '', isJoined: false, rooms: [], roomId: NO_ROOM, lists: {} };

  readonly adding = new Adding(this.addingHost(), this.navigation);

  private isSelected = true;
  private isOnTop = false;
  private isRoomChosen = false;
  private demoUnits: readonly ControlRow[] = [];

  mounted() {
    listenAll(this, appEvents, {
      create: change => this.homeChanged(change),
      sort: () => this.showHome(),
      setLanguage: () => this.showHome(),
      update_mesh_name: homeName => this.setState({ homeName }),
      mesh_status: status => this.joinChanged(status === 1),
      devices_change: () => this.unitsChanged(),
      custom_tab_bar: tab => {
        this.isSelected = tab === Tab.LIGHTS;
        this.refreshIfShown();
      },
      firmware_ota: () => this.suggestUpdate(),
      // The demo home sends its lists in place of the mesh.
      room_devices: units => {
        this.demoUnits = units;
      },
      groups_info: groups => {
        const isHere = ({ group }: ControlRow) => group.includes(this.state.roomId);
        if (isDemo()) this.list(this.demoUnits.filter(isHere), groups);
      },
    });
    listenAll(this, meshEvents, {
      // The home tab hears of it first and has emptied the list of units.
      onMeshStatus: status => {
        if (!isDemo() && status <= 1) this.joinChanged(status === 1);
      },
      onLightDefaultTransitionTimeChanged: report => appEvents.emit('light_transition_time', report),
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
    const rooms = net ? roomsOf(net) : [];
    const { roomId } = rooms.find(room => room.roomId === this.state.roomId) ?? rooms[0] ?? { roomId: NO_ROOM };
    this.setState({ homeName: net?.name ?? '', isJoined: !!net && constant.JOIN_MESH === 1, rooms, roomId });
    this.refreshIfShown();
  }

  get room(): Room {
    const { rooms, roomId } = this.state;
    return rooms.find(room => room.roomId === roomId) ?? { roomId, name: '' };
  }

  /** Another tab was pressed, or the first one follows because the rooms have changed. */
  openPage = (page: number) => {
    const room = this.state.rooms[page];
    if (!room) return;
    this.showRoom(room.roomId);
    const list = this.state.lists[room.roomId];
    if (list && room.roomId !== WHOLE_HOME && this.isShown) toastShort(list.count);
  };

  private showRoom(roomId: number) {
    this.isRoomChosen = true;
    this.setState({ roomId, sorting: undefined });
    this.refresh();
    MeshUtil.pingRoomData(roomId);
  }

  // The lists

  private get isShown() {
    return this.isSelected && this.isOnTop;
  }

  private refreshIfShown() {
    if (!this.isShown) return;
    const nearest = this.roomToBeginWith();
    if (nearest) this.showRoom(nearest.roomId);
    else this.refresh();
  }

  /** That of the nearest lamp. It is looked for once, as soon as there are devices: later the user would lose his place. */
  private roomToBeginWith() {
    const { THEME_UID, DEFAULT_THEME_UID, ALL_DEVICES_UNITS } = constant;
    if (this.isRoomChosen || ALL_DEVICES_UNITS.length === 0) return;
    this.isRoomChosen = true;
    const nearest = THEME_UID === DEFAULT_THEME_UID ? nearestRoom(ALL_DEVICES_UNITS) : undefined;
    return this.state.rooms.find(({ roomId }) => roomId === nearest);
  }

  refresh() {
    if (isDemo()) {
      MeshUtil.getAllDevices();
      return;
    }
    const net = currentNet();
    if (net) this.list(unitRows(net, this.state.roomId), groupRows(net));
  }

  private list(units: readonly ControlRow[], groups: readonly ControlRow[]) {
    const { rooms, roomId, lists } = this.state;
    const list = listRoom(roomId, units, groups, rooms, lists[roomId]);
    if (list !== lists[roomId]) this.setState({ lists: { ...lists, [roomId]: list } });
  }

  private unitsChanged() {
    if (!this.isShown || this.state.sorting) return;
    this.refreshIfShown();
    this.adding.unitsChanged();
  }

  // What the cards do, and adding devices

  private addingHost(): AddingHost {
    const sort = () => this.startSorting();
    return {
      tag: this.tag,
      kind: constant.LIGHT_TYPE,
      rooms: () => this.state.rooms,
      room: () => this.room,
      showRoom: roomId => this.openPage(this.state.rooms.findIndex(room => room.roomId === roomId)),
      refresh: () => this.refresh(),
      manageRooms: () => this.manageRooms(),
      get sort() {
        return isSortedByName() ? undefined : sort;
      },
    };
  }

  openRoom = (room: Room) => openRoom(this.navigation, room);
  openMenu = (row: ControlRow) => {
    if (areDevicesKnown() && ServerUtil.isConnectNetwork()) this.adding.openRowMenu(row);
  };
  showHint = async () => {
    if (await this.mayAdd()) this.adding.openEmptyRoomHint();
  };

  // The bars

  showHomes = () => appEvents.emit('switch_home', 0);

  manageRooms = () => {
    if (!isInMesh() || !MeshPrivateUtil.isSupportStorage() || !ServerUtil.isConnectNetwork()) return;
    this.navigation.navigate('RoomManagement', { type: RoomsOf.LIGHTS, callback: () => this.showHome() });
  };

  startSorting = () => {
    const rows = this.state.lists[this.state.roomId]?.rows ?? [];
    this.setState({ sorting: rows.filter(isSortable) });
  };

  sort = (sorting: readonly ControlRow[]) => this.setState({ sorting });

  finishSorting = () => {
    if (!saveOrder(this.state.sorting ?? [])) return;
    this.setState({ sorting: undefined });
    this.refresh();
  };

  add = async () => {
    if (await this.mayAdd()) this.adding.openMenu();
  };

  private async mayAdd() {
    if (currentNet()) return ServerUtil.isConnectNetwork() && (await mayChangeHome());
    toastShort(I18n.t('toast4'));
    return false;
  }

  private suggestUpdate() {
    const { THEME_UID, ORVINE_THEME_UID, EDUCATE_THEME_UID, IS_ADD_SINGLE_DEVICE, ADD_ALL_ROOM_ID } = constant;
    const isAdding = IS_ADD_SINGLE_DEVICE || ADD_ALL_ROOM_ID !== -1;
    if (isAdding || constant.IS_THEME_COMMERCE || [ORVINE_THEME_UID, EDUCATE_THEME_UID].includes(THEME_UID)) return;
    toastShort(I18n.t('firmware_ota_tips1'));
  }
}
