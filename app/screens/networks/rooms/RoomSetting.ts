import { constant } from '../../../core/constant';
import { isDemo, isOrvine } from '../../../core/constant/modes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, editNet } from '../../../core/home/homes';
import { isJoined } from '../../../core/home/reach';
import { groupsOfRoom, roomsOfKind } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { MeshStatus } from '../../../core/meshStatus';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { isInMesh } from '../../common/guards';
import { type ChooserTable, withFirst } from '../../common/targets/chooserTable';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { isUserGroup, reportedUnits } from '../../common/targets/targets';
import { changeMemberships, type Membership } from '../../common/writes/membership';
import { removeGroup } from '../../common/writes/removeGroup';
import { waitFor } from '../../common/writes/waitFor';

type State = {
  /** The units that never confirmed their room. */
  failed: readonly ControlRow[];
};

function kindOf(roomId: number) {
  if (roomId < constant.LIGHT_GROUP_NUM) return constant.LIGHT_TYPE;
  return roomId < constant.CURTAIN_GROUP_NUM ? constant.CURTAIN_TYPE : constant.SENSOR_TYPE;
}

const membersOf = (roomId: number): ChooserTable => ({
  kinds: [kindOf(roomId)],
  units: net => (isJoined() ? reportedUnits(net) : []),
  offers: unit => !isDemo() || unit.apperanceType !== constant.SWITCH_TYPE,
  rooms: (net, kind) => withFirst(roomsOfKind(net, kind), roomId),
  inEachRoom: true,
  listsHomeless: true,
  chosen: row => row.group.includes(roomId),
});

const groupIds = (rows: readonly ControlRow[]) => rows.flatMap(row => (row.isGroup ? [String(row.controlId)] : []));

/** Decides which units and groups are in a room. A group that is taken out of it is dissolved. */
export class RoomSetting extends Screen<Routes['RoomSetting'], State> {
  state: State = { failed: [] };

  readonly chooser = new TargetChooser(membersOf(this.params.roomId));

  mounted() {
    this.untilEnd(this.chooser.listing.watch(() => this.nameNewcomers()));
    this.listen(meshEvents, 'onMeshStatus', status => {
      if (status === MeshStatus.JOINED) MeshUtil.getAllDevices();
      else this.chooser.refresh();
    });
    this.chooser.open(this);
  }

  /** A unit without any group was never set up: it may not know the name of its network either. */
  private nameNewcomers() {
    if (this.chooser.rows.some(({ group }) => group.length === 0)) MeshUtil.updateMeshName(currentNet()?.name ?? '');
  }

  confirm = async () => {
    const { roomId, roomName } = this.params;
    const { chooser } = this;
    if (!currentNet()) return;
    const { added, removed } = chooser;
    if (added.length + removed.length > 0 && !isInMesh()) return;
    const coming = new Set(chooser.unitsOf(added));
    const leaving = chooser.unitsOf(removed).filter(unit => unit.group.includes(roomId) && !coming.has(unit));
    const dissolved = groupIds(removed);
    this.placeGroups(groupIds(added), dissolved);

    const inRoom = groupsOfRoom(roomId);
    const lasts = (id: number) => isUserGroup(id) && !dissolved.includes(String(id));
    const changeOf = (unit: ControlRow): Membership => {
      if (coming.has(unit)) return { set: [...inRoom, ...unit.group.filter(lasts)] };
      if (isDemo()) return { set: inRoom.slice(0, 1) };
      const staying = unit.group.filter(id => !dissolved.includes(String(id)));
      // That a group is dissolved nobody answers
      return staying.length < unit.group.length ? { set: staying.filter(id => id !== roomId) } : { remove: roomId };
    };
    const units = [...leaving, ...coming];
    const failed = await waitFor(this, watched => changeMemberships(units, changeOf, watched), {
      tip: 'loading_tip4',
      count: units.length,
    });
    if (isOrvine()) MeshUtil.updateGroupName(roomId, roomName, false);
    if (failed.length > 0) this.setState({ failed });
    else this.navigation.goBack();
  };

  private placeGroups(coming: readonly string[], dissolved: readonly string[]) {
    for (const groupId of dissolved) removeGroup(Number(groupId));
    editNet(({ rooms }) => {
      for (const room of rooms) {
        const staying = room.groups.filter(id => ![...coming, ...dissolved].includes(String(id)));
        room.groups = Number(room.roomId) === this.params.roomId ? [...staying, ...coming] : staying;
      }
    });
  }

  /** The choice stays as the user made it, so that Confirm tries just the failed ones again. */
  closeFailures = () => {
    const { chooser } = this;
    const wanted = new Set(chooser.chosen.map(unitKey));
    chooser.restart();
    for (const row of chooser.rows) {
      if (chooser.isRowChosen(row) !== wanted.has(unitKey(row))) chooser.toggleRow(row);
    }
    this.setState({ failed: [] });
    MeshUtil.getAllDevices();
  };
}
