import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { constant } from '../../../core/constant';
import { isDemo, isOrvine } from '../../../core/constant/modes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, editNet } from '../../../core/home/homes';
import type { NetEntry, UnitKind } from '../../../core/home/homeTypes';
import { isJoined } from '../../../core/home/reach';
import { groupsOfRoom, isRoom, isWholeHome, roomsOfKind } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { byKey } from '../../../core/indexed';
import { MeshStatus } from '../../../core/meshStatus';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { isInMesh } from '../../common/guards';
import { withFirst } from '../../common/targets/chooserTable';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { distinct, isUserGroup, reportedUnits, roomKindOf, storedUnits, unitsOf } from '../../common/targets/targets';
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

/** Also one of another kind that is in a room of this one, or in nothing but its whole home. */
const belongsTo = (kind: UnitKind) => (unit: ControlRow) => {
  const rooms = unit.group.filter(isRoom);
  const isHere = (id: number) => kindOf(id) === kind && (rooms.length === 1 || !isWholeHome(id));
  return roomKindOf(unit) === kind || rooms.some(isHere);
};

const groupIds = (rows: readonly ControlRow[]) => rows.flatMap(row => (row.isGroup ? [row.controlId] : []));

/** Decides which units and groups are in a room. A group that is taken out of it is dissolved. */
export class RoomSetting extends Screen<Routes['RoomSetting'], State> {
  state: State = { failed: [] };

  readonly chooser = new TargetChooser({
    kinds: [kindOf(this.params.roomId)],
    // A convertible panel's sensor, in a room of lamps, is one with the lamp of the same number.
    units: net => (isJoined() ? distinct(reportedUnits(net).filter(belongsTo(kindOf(this.params.roomId)))) : []),
    mixesKinds: true,
    rooms: (net, kind) => withFirst(roomsOfKind(net, kind), this.params.roomId),
    inEachRoom: true,
    listsHomeless: true,
    chosen: row => this.isWanted(row),
  });

  /** What units were to be given and haven't confirmed: the next "Confirm" sends it again. */
  private owed: ReadonlyMap<ControlRow, Membership> = new Map();
  /** Their ids may still be in the lists of silent units. */
  private readonly dissolved = new Set<number>();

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

  /** A unit that is yet to confirm its place is shown where the user wants it. */
  private isWanted(row: ControlRow) {
    const { roomId } = this.params;
    for (const [unit, change] of this.owed) {
      const isMeant = row.isGroup ? unit.group.includes(row.controlId) : unitKey(unit) === unitKey(row);
      if (isMeant) return 'set' in change && change.set.includes(roomId);
    }
    return row.group.includes(roomId);
  }

  confirm = async () => {
    const { roomId, roomName } = this.params;
    const { added, removed } = this.chooser;
    if (added.length + removed.length + this.owed.size > 0 && !isInMesh()) return;
    const dissolved = groupIds(removed);
    if (dissolved.length > 0 && !(await mayChangeHome())) return;
    const net = currentNet();
    if (!net) return;
    for (const id of dissolved) this.dissolved.add(id);
    const changes = this.changesFor(net, added, removed);
    this.placeGroups(groupIds(added), dissolved);

    const units = [...changes.keys()];
    const changeOf = (unit: ControlRow) => changes.get(unit) ?? { remove: roomId };
    const failed = await waitFor(this, watched => changeMemberships(units, changeOf, watched), {
      tip: 'loading_tip4',
      count: units.length,
    });
    this.owed = new Map(failed.map(unit => [unit, changeOf(unit)]));
    if (isOrvine()) MeshUtil.updateGroupName(roomId, roomName, false);
    if (failed.length > 0) this.setState({ failed });
    else this.navigation.goBack();
  };

  /** Those that leave come first. What the user has decided anew takes the place of what is owed. */
  private changesFor(net: NetEntry, added: readonly ControlRow[], removed: readonly ControlRow[]) {
    const { roomId } = this.params;
    const inRoom = groupsOfRoom(roomId);
    // Of a group also the members without power: they would stay behind unnoticed.
    const known = storedUnits(net);
    const coming = byKey(unitsOf(added, known), unitKey);
    const going = byKey(unitsOf(removed, known), unitKey);
    const isDecided = (unit: ControlRow) => coming.has(unitKey(unit)) || going.has(unitKey(unit));
    const changes = new Map([...this.owed].filter(([unit]) => !isDecided(unit)));

    for (const [key, unit] of going) {
      if (coming.has(key) || !unit.group.includes(roomId)) continue;
      const staying = unit.group.filter(id => id !== roomId && !this.dissolved.has(id));
      // That a group is dissolved nobody answers
      const isInDissolved = staying.length < unit.group.length - 1;
      if (isDemo()) changes.set(unit, { set: inRoom.slice(0, 1) });
      else changes.set(unit, isInDissolved ? { set: staying } : { remove: roomId });
    }
    for (const unit of coming.values()) {
      const own = unit.group.filter(id => isUserGroup(id) && !this.dissolved.has(id));
      changes.set(unit, { set: [...inRoom, ...own] });
    }
    return changes;
  }

  private placeGroups(coming: readonly number[], dissolved: readonly number[]) {
    dissolved.forEach(removeGroup);
    editNet(({ rooms }) => {
      for (const room of rooms) {
        const staying = room.groups.filter(id => ![...coming, ...dissolved].includes(Number(id)));
        const isHere = Number(room.roomId) === this.params.roomId;
        room.groups = isHere ? [...staying, ...coming.map(String)] : staying;
      }
    });
  }

  closeFailures = () => {
    this.chooser.restart();
    this.setState({ failed: [] });
    MeshUtil.getAllDevices();
  };
}
