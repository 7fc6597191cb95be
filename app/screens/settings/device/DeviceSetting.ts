import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isOrvine } from '../../../core/constant/modes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { groupsIn } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import type { EnergySyncInfo, OrvineSensorConfig } from '../../../core/screen/routeTypes';
import { Screen } from '../../../core/screen/Screen';
import { toastAside } from '../../../core/screen/ToastUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { CopyOffer } from '../../common/copy/CopyOffer';
import { isInMesh } from '../../common/guards';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { LevelRange } from '../../common/settings/LevelRange';
import { makeRoom } from '../../common/writes/makeRoom';
import { removeGroup } from '../../common/writes/removeGroup';
import { entryIn } from '../../common/writes/storedUnit';
import { readOut } from './readout';
import { stepsToSave } from './saving';
import { type LampValues, type Subject, unknownSubject } from './subject';

type State = {
  subject: Subject;
  nameFault?: string;
  /** A room that is to be made; it counts before the one that was chosen. */
  updateRoomName: string;
  roomFault?: string;
  /** What the screens of the orvine edition have saved, and can be copied to other lamps. */
  orvineSyncInfo?: OrvineSensorConfig;
  orvineEnergyInfo?: EnergySyncInfo;
  /** The members of a group that didn't take their new room. */
  failed?: readonly ControlRow[];
};

/** The settings of one unit or one group. `deviceRows` says which of them show, and what each does. */
export class DeviceSetting extends Screen<Routes['DeviceSetting'], State> {
  state: State = { subject: unknownSubject, updateRoomName: '' };

  readonly values = new DeviceValues<LampValues>(this, { name: this.params.updateName, roomId: this.params.roomId }, [
    'name',
    'roomId',
    'model',
  ]);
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

  /** One that was set here, and can be copied to other lamps. */
  private newFadeTime?: number;

  /** A device that was turned into another product may still be listed as the one that it was made as. */
  get product(): [pid: number, cid: number] {
    const { pid, cid } = this.state.subject;
    return [this.values.asRead.model ?? pid, cid];
  }

  /** The list of a room has lamps and curtains alike. */
  get kind() {
    const entry = entryIn(currentNet(), { controlId: this.btAddr, index: this.unit });
    return entry?.apperanceType === constant.CURTAIN_TYPE ? constant.CURTAIN_TYPE : this.params.updateApperanceType;
  }

  mounted() {
    readOut(this);
  }

  unmounted() {
    this.params.callback();
    this.range.putBack();
  }

  save = async () => {
    if (!this.checkNames() || !isInMesh() || !this.makeRoom()) return;
    const { row, unit, product, values, range, isOrvine } = this;
    const tellFailed = (failed: State['failed']) => this.setState({ failed });
    const { subject } = this.state;
    const steps = stepsToSave({ row, unit, subject, product, values, range, isOrvine, tellFailed });
    this.newFadeTime = values.asChosen.transitionTime ?? this.newFadeTime;
    if (!(await values.save(this, steps))) return;

    if (this.params.isUpdateGroup) toastAside(I18n.t('toast13'));
    const { newFadeTime: transitionTime } = this;
    if (!this.state.subject.isCtl || transitionTime === undefined) return this.navigation.goBack();
    const { controlId, index } = this.row;
    this.copyOffer.open(() => this.navigation.replace('SyncDevices', { controlId, index, transitionTime }));
  };

  private checkNames() {
    const { updateRoomName } = this.state;
    const { GROUP_NAME_LENGTH, DEVICE_NAME_LENGTH } = constant;
    // A stored name may hold what the user couldn't type, such as the brackets of a desk lamp's units
    const { name } = this.values.asChosen;
    const longest = this.params.isUpdateGroup ? GROUP_NAME_LENGTH : DEVICE_NAME_LENGTH;
    const faults = {
      nameFault: name === undefined ? undefined : nameFault(name, longest),
      roomFault: updateRoomName ? nameFault(updateRoomName, GROUP_NAME_LENGTH) : undefined,
    };
    const isRefused = faults.nameFault !== undefined || faults.roomFault !== undefined;
    if (isRefused) this.refuseEntry(faults);
    return !isRefused;
  }

  /** False when a room was typed and there is no place for it. */
  private makeRoom() {
    const { updateRoomName } = this.state;
    if (!updateRoomName) return true;
    const room = makeRoom(updateRoomName);
    if (!room) return false;
    this.values.choose({ roomId: groupsIn(this.kind, room.roomId).at(-1) });
    this.setState({ updateRoomName: '' });
    return true;
  }

  ungroup = async () => {
    if (!isInMesh() || !(await mayChangeHome())) return;
    removeGroup(Number(this.params.updateControlId));
    MeshUtil.getAllDevices();
    this.navigation.goBack();
  };
}
