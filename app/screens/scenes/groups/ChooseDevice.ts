/*
 * Puts the chosen units of a room into a group. `confirm` either joins them to the group among the
 * chosen rows or asks for a name, after which `create` makes a new group. Both paths end in
 * `write`, which joins the units and then moves the opening device's units into the room. With no
 * failures the screen goes back; otherwise it stays, with the group preselected and the failed
 * units in its state.
 */
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isRoom, isWholeHome } from '../../../core/home/rooms';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { isInMesh } from '../../common/guards';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { distinct } from '../../common/targets/targets';
import { fillGroup, makeGroup } from '../../common/writes/makeGroup';
import { changeMemberships } from '../../common/writes/membership';
import type { NewGroupState } from '../../common/writes/NewGroupPage';
import { type Watched, waitFor } from '../../common/writes/waitFor';

/**
 * As `unitIndex` this matches each unit of the device, not a single one.
 */
const ALL_UNITS = -1;

/**
 * The first room that isn't the whole home, or undefined for a unit in none.
 */
const roomOf = ({ group }: ControlRow) => group.find(id => isRoom(id) && !isWholeHome(id));

/** Gathers units of a room into a new group, or into one that the room has. */
export class ChooseDevice extends Screen<Routes['ChooseDevice'], NewGroupState> {
  state: NewGroupState = { isNaming: false, groupName: '', failed: [] };

  readonly chooser = new TargetChooser({
    // The opening device is listed even when it isn't in the room yet; `moveIntoRoom` sees to that
    // later.
    lists: row => this.isInRoom(row) || this.isOpening(row),
    parts: rows => [{ rows }],
    chosen: row => this.isOpening(row),
    oneGroup: true,
    needsChoice: true,
  });

  mounted() {
    this.chooser.open(this);
  }

  unmounted() {
    this.params.callback();
  }

  private isInRoom({ group }: ControlRow) {
    return group.includes(this.params.roomId);
  }

  /** A unit of the device from whose settings the user came. */
  private isOpening({ controlId, index }: ControlRow) {
    const { btAddr, unitIndex } = this.params;
    return controlId === btAddr && (unitIndex === ALL_UNITS || index === unitIndex);
  }

  confirm = () => {
    if (!isInMesh()) return;
    // Without a group among the chosen rows nothing is written yet: the name comes first, and
    // `create` goes on from there.
    const groupId = this.chooser.chosen.find(row => row.isGroup)?.controlId;
    if (groupId === undefined) this.setState({ isNaming: true });
    else this.write(groupId, (units, watched) => changeMemberships(units, () => ({ add: groupId }), watched));
  };

  stopNaming = (groupName: string) => this.setState({ isNaming: false, groupName });

  create = (name: string) => {
    // If no group could be made, the naming stays open and no unit is written.
    const group = makeGroup(name, this.params.roomId);
    if (!group) return;
    this.stopNaming(name);
    this.write(group.groupId, (units, watched) => fillGroup(group, units, watched));
  };

  private async write(groupId: number, join: (units: ControlRow[], watched: Watched) => Promise<ControlRow[]>) {
    const units = this.chooser.chosen.filter(row => !row.isGroup);
    // The spreads are awaited in order, so the room is changed after the group. A unit can fail in
    // both, hence `distinct` below.
    const work = async (watched: Watched) => [...(await join(units, watched)), ...(await this.moveIntoRoom())];
    const failed = distinct(await waitFor(this, work, { tip: 'loading_tip4', count: units.length }));
    if (failed.length === 0) return this.navigation.goBackFrom(this.params.key ?? this.navigation.key);
    // Another "Confirm" tries the others again.
    this.chooser.preselect([{ controlId: groupId }]);
    this.setState({ failed });
  }

  /** The settings may have given the device this room without saving it yet. It leaves the old one only once it is in. */
  private async moveIntoRoom() {
    const { roomId } = this.params;
    // Taken from the whole listing, so units of the opening device move even if they aren't
    // ticked.
    const units = this.chooser.listing.value.units.filter(unit => this.isOpening(unit) && !this.isInRoom(unit));
    const failed = await changeMemberships(units, () => ({ add: roomId }), { life: this });
    // A unit that failed to join keeps its old room, and one without a room has nothing to leave.
    // From room A to B, a unit is added to B, then removed from A.
    const leaving = units.filter(unit => !failed.includes(unit) && roomOf(unit) !== undefined);
    const stuck = await changeMemberships(leaving, unit => ({ remove: roomOf(unit) ?? roomId }), { life: this });
    return [...failed, ...stuck];
  }

  closeFailed = () => this.setState({ failed: [] });
}
