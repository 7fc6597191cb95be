import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isOrvine } from '../../../core/constant/modes';
import { roomIds } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import type { EnergySyncInfo, OrvineSensorConfig } from '../../../core/screen/routeTypes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { CopyOffer } from '../../common/copy/CopyOffer';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { NO_ROOM, WHOLE_HOME } from '../../common/rooms/roomList';
import { LevelRange } from '../../common/settings/LevelRange';
import { makeRoom } from '../../common/writes/makeRoom';
import type { NameAndRoom } from '../../common/writes/nameAndRoom';
import { removeGroup } from '../../common/writes/removeGroup';
import { waitFor } from '../../common/writes/waitFor';
import { type LampValues, readOut } from './readout';
import { placeGroup, placeUnits, saveDimming, saveTimerMode } from './saving';
import { type Subject, unknownSubject } from './subject';

type State = {
  subject: Subject;
  updateName: string;
  nameFault?: string;
  roomId: number;
  /** A room that is to be made; it counts before `roomId`. */
  updateRoomName: string;
  roomFault?: string;
  /** What the screens of the orvine edition have saved, and can be copied to other lamps. */
  orvineSyncInfo?: OrvineSensorConfig;
  orvineEnergyInfo?: EnergySyncInfo;
  /** The members of a group that didn't take their new room. */
  failed?: Subject['units'];
};

/** The settings of one unit or one group. `deviceRows` says which of them show, and what each does. */
export class DeviceSetting extends Screen<Routes['DeviceSetting'], State> {
  state: State = {
    subject: unknownSubject,
    updateName: this.params.updateName,
    roomId: this.params.roomId,
    updateRoomName: '',
  };

  readonly values = new DeviceValues<LampValues>(this);
  readonly copyOffer = new CopyOffer(this);

  readonly isOrvine = isOrvine();
  readonly btAddr = String(this.params.updateControlId);
  /** The unit that is asked: the first, where several are one lamp. */
  readonly unit = this.params.updateIndex === constant.UNIT_MASK_ALL ? constant.UNIT0 : this.params.updateIndex;
  /** What is switched and dimmed. */
  readonly row = {
    controlId: this.params.updateControlId,
    index: this.params.updateIndex,
    isGroup: this.params.isUpdateGroup,
  };

  readonly range = new LevelRange(this.row, () =>
    MeshUtil.shareOfCurrent(...this.product, this.values.now.current ?? 0),
  );

  private saved = { name: this.params.updateName, roomId: this.params.roomId };

  /** A device that was turned into another product may still be listed as the one that it was made as. */
  get product(): [pid: number, cid: number] {
    const { pid, cid } = this.state.subject;
    return [this.values.asRead.model ?? pid, cid];
  }

  mounted() {
    readOut(this);
  }

  unmounted() {
    this.params.callback();
    this.range.putBack();
  }

  save = async () => {
    const place = this.newPlace();
    if (!place) return;
    const { isLevel, isCtl } = this.state.subject;
    const { transitionTime } = this.values.changes;
    if (this.isOrvine) saveTimerMode(this);
    if (isLevel && !(await waitFor(this, () => saveDimming(this)))) return toastShort(I18n.t('toast29'));
    if (!(await waitFor(this, () => this.savePlaceAndModel(place)))) return;

    if (this.params.isUpdateGroup) toastShort(I18n.t('toast13'));
    if (!isCtl || transitionTime === undefined) return this.navigation.goBack();
    const { controlId, index } = this.row;
    this.copyOffer.open(() => this.navigation.replace('SyncDevices', { controlId, index, transitionTime }));
  };

  /** What changes of name and room; nothing when either is refused. A new room is made here, before all else. */
  private newPlace(): NameAndRoom | undefined {
    const { updateName, updateRoomName } = this.state;
    const { GROUP_NAME_LENGTH, DEVICE_NAME_LENGTH } = constant;
    // A stored name may hold what the user couldn't type, such as the brackets of a desk lamp's units
    const name = updateName === this.saved.name ? undefined : updateName;
    const longest = this.params.isUpdateGroup ? GROUP_NAME_LENGTH : DEVICE_NAME_LENGTH;
    const faults = {
      nameFault: name === undefined ? undefined : nameFault(name, longest),
      roomFault: updateRoomName ? nameFault(updateRoomName, GROUP_NAME_LENGTH) : undefined,
    };
    this.setState(faults);
    // Save may have been pressed far below the field
    const fault = faults.nameFault ?? faults.roomFault;
    if (fault) return void toastShort(fault);

    if (updateRoomName) {
      const room = makeRoom(updateRoomName);
      if (!room) return undefined;
      const [ofLamps, ofCurtains] = roomIds(room.roomId);
      const roomId = this.params.roomId < constant.LIGHT_GROUP_NUM ? ofLamps : ofCurtains;
      this.setState({ roomId, updateRoomName: '' });
    }
    const { roomId } = this.state;
    return { name, roomId: [NO_ROOM, WHOLE_HOME, this.saved.roomId].includes(roomId) ? undefined : roomId };
  }

  private async savePlaceAndModel(place: NameAndRoom) {
    const { units } = this.state.subject;
    let isPlaced: boolean;
    if (this.params.isUpdateGroup) {
      const failed = await placeGroup(Number(this.params.updateControlId), units, place);
      isPlaced = failed.length === 0;
      if (!isPlaced) this.setState({ failed });
    } else {
      isPlaced = await placeUnits(units.length > 0 ? units : [{ controlId: this.btAddr, index: this.unit }], place);
      this.convert();
    }
    if (isPlaced) this.saved = { name: place.name ?? this.saved.name, roomId: place.roomId ?? this.saved.roomId };
    return isPlaced;
  }

  /** Last of all: the units of the new product take the name and the room that the first one has by then. */
  private convert() {
    const { model } = this.values.asChosen;
    if (model === undefined || model === this.product[0] || !is.isLightChangePid(...this.product)) return;
    MeshUtil.setPwm5Pid(this.btAddr, model);
    this.values.read({ model });
  }

  ungroup = () => {
    removeGroup(Number(this.params.updateControlId));
    MeshUtil.getAllDevices();
    this.navigation.goBack();
  };
}
