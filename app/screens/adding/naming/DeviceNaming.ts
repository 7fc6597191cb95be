/*
 * Opens the naming dialog for a new device, checks the entry, has the device settled in its room
 * and then hands over to whatever comes next. The next name and room are kept between devices, so
 * that a series needs little typing. Devices that joined together wait in the dialog's `others`
 * and are named one by one, each after the save before it.
 */
import { getNextCombination, nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import { groupsIn, roomIds } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { skyScenes } from '../../../core/products/skyScenes';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { switchRow } from '../../../devices/rowControl';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import type { Room } from '../../common/rooms/roomList';
import { makeRoom } from '../../common/writes/makeRoom';
import type { AddingPage, Naming, NewDevice } from '../AddingPage';
import { keepAwake } from './keepAwake';
import { setUpButtons } from './PanelButtons';
import { settleDevice } from './settleDevice';

const SAVE_MS = 60_000;
const SCENE_MS = 500;

/**
 * Only the first fault is shown, the name before the room. An undefined `newRoom` means that an
 * existing room is chosen, while an empty one is still checked as a name.
 */
function faultOf({ name, newRoom }: Naming): Naming['fault'] {
  const unfit = nameFault(name, constant.DEVICE_NAME_LENGTH);
  if (unfit) return { field: 'name', text: unfit };
  const unfitRoom = newRoom === undefined ? undefined : nameFault(newRoom, constant.GROUP_NAME_LENGTH);
  return unfitRoom ? { field: 'newRoom', text: unfitRoom } : undefined;
}

/** Has the user name a new device and choose its room. */
export class DeviceNaming {
  /** Names are counted on from one device to the next. */
  private nextName = '';
  /** Where the last device of a series went. */
  private nextRoom?: number;

  constructor(
    private readonly page: AddingPage,
    /** The device is settled; `isNextWanted`: the user has another one to add. */
    private readonly done: (isNextWanted: boolean) => void,
  ) {}

  beginSeries() {
    this.nextRoom = undefined;
  }

  start(device: NewDevice, others: readonly AddressText[] = [], count = 1) {
    const { btAddr, pid, cid } = device;
    const rooms = this.page.host.rooms();
    const wanted = this.nextRoom ?? this.page.host.room().roomId;
    // The room may be missing from this page's list; then the first one listed is offered, or 0
    // where there is none.
    const { roomId = 0 } = rooms.find(room => room.roomId === wanted) ?? rooms[0] ?? {};
    const name = DeviceFunctionByPidCidUtil.isTelvorad(pid, cid) ? 'Telvorad' : this.nextName;

    const isBattery = DeviceFunctionByPidCidUtil.isPower(pid, cid);
    const stop = isBattery ? keepAwake(btAddr) : () => {};
    constant.ADD_SINGLE_BTADDR = btAddr;
    this.page.open({ kind: 'naming', ...device, name, roomId, others, count }, () => {
      stop();
      constant.ADD_SINGLE_BTADDR = '';
    });
  }

  /** One after another, in the order in which they joined. */
  startAll([btAddr, ...others]: readonly AddressText[], count = others.length + 1) {
    // A device that isn't among the units is passed over. `count` stays the same throughout while
    // `others` shrinks: of three devices, 2, 1 and 0 remain.
    const unit = constant.ALL_DEVICES_UNITS.find(({ controlId }) => controlId === btAddr);
    if (unit) this.start({ btAddr, pid: unit.pid, cid: unit.cid }, others, count);
    else if (others.length > 0) this.startAll(others, count);
  }

  /** Lets the user see which device it is. */
  light = () => {
    const { btAddr } = this.page.dialogOf('naming') ?? {};
    const unit = constant.ALL_DEVICES_UNITS.find(({ controlId }) => controlId === btAddr);
    if (unit) switchRow({ ...unit, index: constant.UNIT_MASK_ALL, isGroup: false }, !unit.onOff);
  };

  async save(isNextWanted: boolean) {
    const naming = this.page.dialogOf('naming');
    if (!naming) return;
    const fault = faultOf(naming);
    if (fault) return this.page.refuseEntry({ dialog: { ...naming, fault } });
    // A new room is made before the device is settled, as its id is needed for that. Without a
    // room the dialog stays open with its entry.
    const room = naming.newRoom === undefined ? this.roomOf(naming) : makeRoom(naming.newRoom);
    if (!room) return;

    const hideLoading = this.page.showLoading(SAVE_MS);
    const isSettled = await settleDevice(naming, naming.name, room.roomId);
    hideLoading();
    if (isSettled) this.page.host.settled?.();
    else toastLong(I18n.t('settle_device_tips'));
    // Counted on even if the device stayed silent: "Hall 09" is followed by "Hall 10".
    this.nextName = getNextCombination(naming.name);

    // The page may have been left meanwhile.
    const isOpen = this.page.dialogOf('naming') !== undefined;
    // Whether the dialog was open has to be read before this, since closing takes it away. If it
    // was gone already, neither the set-up nor the next device follows.
    this.page.close();
    if (isOpen) await this.setUp(naming, room);
    this.nextRoom = this.idOf(room);
    if (naming.newRoom !== undefined) this.page.host.showRoom?.(this.nextRoom);
    this.done(isNextWanted && isOpen);
    if (isOpen && naming.others.length > 0) this.startAll(naming.others, naming.count);
  }

  /** What some devices are given besides. */
  private async setUp(device: NewDevice, { roomId }: Room) {
    const { pid, cid } = device;
    if (DeviceFunctionByPidCidUtil.isSkylight(pid, cid)) this.nameSkyScenes();
    if (!DeviceFunctionByPidCidUtil.isPowerSwitch(pid, cid)) return;
    if (await setUpButtons(this.page, device, roomId)) toastShort(I18n.t('toast28'));
    else toastLong(I18n.t('panel_silent_tips'));
  }

  private nameSkyScenes() {
    // Scenes that the home lists already keep their names. Without a current home the set is empty
    // and every scene is named.
    const known = new Set(currentNet()?.scene.map(({ sceneId }) => Number(sceneId)));
    skyScenes()
      .filter(({ sceneId }) => !known.has(sceneId))
      .forEach(({ sceneId, name }, index) => {
        // Spread out by index: the first name goes at 0 ms, the third at 1000 ms.
        this.page.after(index * SCENE_MS, () => StorageUtil.updateSceneName(sceneId, name));
      });
  }

  // Rooms: the pages of curtains and sensors count them differently

  private roomOf({ roomId }: Naming): Room | undefined {
    const room = this.page.host.rooms().find(each => each.roomId === roomId);
    // Brings the page's own number back to the common one, so that 35 on the curtain page becomes
    // 3.
    return room && { ...room, roomId: roomIds(roomId)[0] };
  }

  private idOf({ roomId }: Room) {
    const { kind } = this.page.host;
    // The way back from `roomOf`: the last group is the room as this page counts it, 35 out of
    // [32, 35].
    return kind === 'any' ? roomId : (groupsIn(kind, roomId).at(-1) ?? 0);
  }
}
