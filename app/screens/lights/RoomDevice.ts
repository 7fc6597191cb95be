import { Platform } from 'react-native';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import { groupsIn } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import { listenAll } from '../../core/screen/listenAll';
import type { Routes } from '../../core/screen/routes';
import { toastShort } from '../../core/screen/ToastUtil';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { Adding } from '../adding/Adding';
import { isInMesh } from '../common/guards';
import { RoomScreen } from '../common/rooms/RoomScreen';
import { groupRows, NO_ROOM, noList, type RoomList, unitRows } from '../common/rooms/roomList';
import { isSortable, saveOrder } from '../common/rooms/sorting';
import { Replacement } from './replacement/Replacement';
import { listDevices } from './roomDevices';

type State = {
  list: RoomList;
  /** The rows in their new order while the user sorts them. */
  sorting?: readonly ControlRow[];
};

/** The devices of one room, or of none. */
export class RoomDevice extends RoomScreen<Routes['RoomDevice'], State> {
  state: State = { list: noList };

  readonly tag = 'RoomDevice';
  readonly replacement = new Replacement(undefined, this.navigation);
  readonly adding = new Adding(
    {
      tag: 'RoomDevice',
      kind: this.params.apperanceType,
      rooms: () => [this.room],
      room: () => this.room,
      refresh: () => this.refresh(),
      sort: () => this.startSorting(),
      replace: this.replacement.start,
    },
    this.navigation,
  );
  private isOnTop = true;

  get room() {
    const { roomId, name } = this.params;
    return { roomId, name };
  }

  get list() {
    return this.state.list;
  }

  mounted() {
    listenAll(this, appEvents, {
      create: () => this.refresh(),
      devices_change: () => {
        this.refresh();
        this.adding.unitsChanged();
      },
    });
    // The home tab hears of it first and has emptied the list of units.
    this.listen(meshEvents, 'onMeshStatus', () => this.refresh());
    this.adding.mounted();
    this.replacement.mounted();
    this.refresh();
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
  }

  unmounted() {
    this.adding.end();
    this.replacement.end();
    constant.SLIDER_IS_MOVE = false;
  }

  focused() {
    this.isOnTop = true;
    this.refresh();
  }

  blurred() {
    this.isOnTop = false;
  }

  backPressed() {
    return this.replacement.isBusy;
  }

  // The list

  /** It rests while another screen covers it, or while the user sorts it. */
  refresh() {
    if (!this.isOnTop || this.state.sorting) return;
    const { roomId, apperanceType: kind } = this.params;
    const net = currentNet();
    if (!net) return;
    const units = unitRows(net, roomId === NO_ROOM ? groupsIn(kind, 0)[0] : roomId);
    const list = listDevices(net, { roomId, kind }, units, groupRows(net), this.state.list);
    if (list !== this.state.list) this.setState({ list });
  }

  openMenu = (row: ControlRow) => {
    const isCurtain = this.params.apperanceType === constant.CURTAIN_TYPE;
    if (isInMesh() && (isCurtain || MeshPrivateUtil.isSupportStorage())) this.adding.openRowMenu(row);
  };

  // Sorting

  private startSorting() {
    this.setState({ sorting: this.state.list.rows.filter(isSortable) });
  }

  sort = (sorting: readonly ControlRow[]) => this.setState({ sorting });

  finishSorting = () => {
    if (!saveOrder(this.state.sorting ?? [])) return;
    this.setState({ sorting: undefined });
    toastShort(I18n.t('toast28'));
    this.refresh();
  };
}
