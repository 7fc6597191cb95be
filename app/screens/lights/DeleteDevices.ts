import { forgetDevice } from '../../cloud/forgetDevice';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import type { NetEntry, UnitKind } from '../../core/home/homeTypes';
import { groupsIn, isWholeHome, roomsOfKind } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import { LoadingKind } from '../../core/screen/loadingKinds';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { switchRow } from '../../devices/rowControl';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { sourceAddress } from '../../mesh/vendor/source';
import type { MeshEvents } from '../../platform/mesh/contract';
import { isInMesh, isReachable } from '../common/guards';
import { hasOwnRecord, type Room, unitRows } from '../common/rooms/roomList';

/** So long after the last answer no other one will come. */
const SILENCE_MS = 5000;

/** The more devices there are, the wider their answers are spread, and the longer a deleted one may still be reported. */
const paces = [
  { from: 150, spread: 32, ms: 40_000 },
  { from: 100, spread: 16, ms: 22_000 },
  { from: 50, spread: 8, ms: 15_000 },
  { from: 0, spread: 4, ms: 10_000 },
];

type FilledRoom = Room & { rows: ControlRow[] };

type State = {
  rooms: readonly FilledRoom[];
  /** Addresses of devices, whose units all go together; of rooms without devices their ids. */
  chosen: ReadonlySet<string | number>;
  isAsking: boolean;
};

/** The units of a kind, each in its room. The loads of a panel can only be deleted with it. */
function fillRooms(net: NetEntry, kind: UnitKind, units: readonly ControlRow[]): FilledRoom[] {
  const rooms = roomsOfKind(net, kind)
    .filter(({ roomId }) => !isWholeHome(roomId))
    .sort((a, b) => a.roomId - b.roomId)
    .map(({ roomId, name }): FilledRoom => ({ roomId, name, rows: [] }));
  for (const unit of units) {
    if (unit.apperanceType !== kind || (kind === constant.LIGHT_TYPE && hasOwnRecord(unit))) continue;
    rooms.find(({ roomId }) => unit.group.includes(roomId))?.rows.push(unit);
  }
  return rooms;
}

const keysOf = ({ roomId, rows }: FilledRoom) => (rows.length > 0 ? rows.map(({ controlId }) => controlId) : [roomId]);

const isDemo = () => constant.MESH_DEMO === 1;

/** Deletes many devices at once. */
export class DeleteDevices extends Screen<Routes['DeleteDevices'], State> {
  state: State = { rooms: [], chosen: new Set(), isAsking: false };

  /** Addresses of the devices that have yet to say that they are gone. */
  private leaving = new Set<string>();
  private stopWaiting = () => {};

  mounted() {
    this.listen(appEvents, 'devices_change', () => this.refresh());
    this.listen(appEvents, 'room_devices', units => isDemo() && this.list(units));
    this.listen(appEvents, 'delete_all_device', report => this.answered(report));
    this.refresh();
  }

  backPressed() {
    return this.leaving.size > 0;
  }

  private refresh() {
    const net = currentNet();
    const [wholeHome] = groupsIn(this.params.type, 0);
    if (isDemo()) MeshUtil.getAllDevices();
    else if (net) this.list(unitRows(net, wholeHome));
  }

  private list(units: readonly ControlRow[]) {
    const net = currentNet();
    if (net) this.setState({ rooms: fillRooms(net, this.params.type, units) });
  }

  // The choice

  private isChosen = (key: string | number) => this.state.chosen.has(key);

  isRowChosen = ({ controlId }: ControlRow) => this.isChosen(controlId);
  isRoomChosen = (room: FilledRoom) => keysOf(room).every(this.isChosen);

  get isAllChosen() {
    return this.state.rooms.length > 0 && this.state.rooms.every(this.isRoomChosen);
  }

  private choose(keys: readonly (string | number)[], isChosen: boolean) {
    const chosen = new Set(this.state.chosen);
    for (const key of keys) {
      if (isChosen) chosen.add(key);
      else chosen.delete(key);
    }
    this.setState({ chosen });
  }

  toggleRow = (row: ControlRow) => this.choose([row.controlId], !this.isRowChosen(row));
  toggleRoom = (room: FilledRoom) => this.choose(keysOf(room), !this.isRoomChosen(room));
  toggleAll = () => this.choose(this.state.rooms.flatMap(keysOf), !this.isAllChosen);

  /** Shows the user which one it is. */
  switchUnit = (row: ControlRow) => {
    if (isInMesh() && isReachable(row)) switchRow(row, !row.onOff);
  };

  // Deleting

  ask = () => {
    if (this.state.rooms.flatMap(keysOf).some(this.isChosen)) this.setState({ isAsking: true });
    else toastShort(I18n.t('toast9'));
  };

  close = () => this.setState({ isAsking: false });

  delete() {
    this.close();
    const rows = this.state.rooms.flatMap(room => room.rows).filter(this.isRowChosen);
    const addressOf = ({ controlId }: ControlRow) => String(controlId);
    const reachable = rows.filter(({ isLine }) => isLine === 1 && !isDemo());
    this.leaving = new Set(reachable.map(addressOf));
    const others = new Set(rows.map(addressOf).filter(btAddr => !this.leaving.has(btAddr)));
    others.forEach(forgetDevice);
    if (this.leaving.size === 0) return this.finish();

    const [{ spread, ms }] = paces.filter(({ from }) => this.leaving.size >= from);
    constant.DELETE_ALL_TIME = ms;
    constant.LOADING_TIME = ms;
    appEvents.emit('loading', LoadingKind.DELETE_MANY);
    for (const btAddr of this.leaving) MeshUtil.deleteAllDevice(btAddr, spread);
    this.stopWaiting = this.after(SILENCE_MS, () => this.giveUp());
  }

  private answered(report: MeshEvents['onDeviceDeleted']) {
    const btAddr = sourceAddress(report);
    if (report.status !== 0 || !this.leaving.delete(btAddr)) return;
    forgetDevice(btAddr);
    this.stopWaiting();
    if (this.leaving.size === 0) this.finish();
    else this.stopWaiting = this.after(SILENCE_MS, () => this.giveUp());
  }

  private finish() {
    this.endWaiting('toast28');
    this.navigation.goBack();
  }

  /** The others are still in the network, and in the list. */
  private giveUp() {
    constant.DELETE_ALL_BTADDR = constant.DELETE_ALL_BTADDR.filter(btAddr => !this.leaving.has(btAddr));
    this.leaving.clear();
    this.endWaiting('toast7');
  }

  private endWaiting(result: TextKey) {
    appEvents.emit('loading', LoadingKind.NONE);
    // From now on, the home tab hears of late ones.
    constant.LOADING_TYPE = LoadingKind.NONE;
    toastShort(I18n.t(result));
    MeshUtil.getAllDevices();
  }
}
