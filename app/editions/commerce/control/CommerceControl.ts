import { mayChangeHome } from '../../../cloud/mayChangeHome';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { ColorControl } from '../../../screens/colour/ColorControl';
import { areDevicesKnown, isInMesh } from '../../../screens/common/guards';
import { changeMemberships } from '../../../screens/common/writes/membership';
import { waitFor } from '../../../screens/common/writes/waitFor';
import { ownRoomId, roomUnits } from '../rooms';

type Params = {
  /** The tile that was pressed. */
  row: ControlRow;
  roomId: number;
  /** Told before another screen opens. */
  onLeave: () => void;
};

type State = {
  /** What is shown and controlled: the tile, or one member of its group. */
  target: ControlRow;
  control: ColorControl;
  /** Of a group: those in this room. */
  members: readonly ControlRow[];
  isUp: boolean;
  /** Of a lamp that reaches any colour: white light, colours or the plane. */
  tab: number;
};

/** Controls a lamp, a curtain or a group. It is a screen within the page's screen, drawn as a sheet. */
export class CommerceControl extends Screen<Params, State> {
  state: State = { ...this.aimAt(this.params.row), members: this.readMembers(), isUp: false, tab: 0 };

  mounted() {
    this.state.control.mounted();
  }

  unmounted() {
    this.state.control.end();
  }

  private aimAt(target: ControlRow) {
    const { controlId, index: unitIndex, isGroup, name, isHsl } = target;
    const lamp = { controlId, unitIndex, isGroup, name, isHsl, router: 'MainPage' };
    return { target, control: new ColorControl(lamp, this.navigation) };
  }

  private readMembers() {
    const { row, roomId } = this.params;
    const net = currentNet();
    return net && row.isGroup ? roomUnits(net, roomId).filter(({ group }) => group.includes(row.controlId)) : [];
  }

  private turnTo(target: ControlRow) {
    this.state.control.end();
    this.setState(this.aimAt(target));
    this.state.control.mounted();
  }

  /** A second press leads back to the whole group. */
  choose = (member: ControlRow) => this.turnTo(member === this.state.target ? this.params.row : member);

  /** Takes a member out of the group, unless it is the last one. */
  release = async (member: ControlRow) => {
    const { row } = this.params;
    if (this.state.members.length === 1 || !isInMesh() || !(await mayChangeHome())) return;
    const leave = () => ({ remove: Number(row.controlId) });
    const failed = await waitFor(this, watched => changeMemberships([member], leave, watched), { count: 1 });
    if (failed.length > 0) return toastShort(I18n.t('toast29'));
    this.setState({ members: this.state.members.filter(other => other !== member) });
    if (this.state.target === member) this.turnTo(row);
  };

  edit = () => {
    if (!areDevicesKnown()) return;
    const { target, members } = this.state;
    this.params.onLeave();
    this.navigation.navigate('DeviceSetting', {
      updateControlId: target.controlId,
      updateIndex: target.index,
      updateName: target.name,
      isUpdateGroup: target.isGroup,
      updateMemberCount: target.isGroup ? members.length : 0,
      updateApperanceType: target.apperanceType === 'curtain' ? 'curtain' : 'light',
      version: target.version,
      roomId: ownRoomId(target, this.params.roomId),
      tag: 'ColorControl',
      // The tiles are built anew when their page comes to the top.
      callback() {},
    });
  };
}
