/*
 * Changes who belongs to a group by comparing the ticked rows with the present members. `done`
 * sorts the difference into leaving and added rows, asks for permission where something is lost,
 * and then either removes a group that gets too small or has `write` change the memberships.
 * `write` also removes merged groups whose units got across. Failed units keep the screen open;
 * otherwise it leaves.
 */
import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { isInMesh } from '../../common/guards';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { storedUnits, unitsOf } from '../../common/targets/targets';
import { changeMemberships } from '../../common/writes/membership';
import { removeGroup } from '../../common/writes/removeGroup';
import { waitFor } from '../../common/writes/waitFor';

/**
 * A group that would end up with fewer is removed as a whole.
 */
const FEWEST_MEMBERS = 2;

type State = { failed: readonly ControlRow[] };

/** Takes units of a room out of a group and into it, and merges other groups into it. */
export class EditGroup extends Screen<Routes['EditGroup'], State> {
  state: State = { failed: [] };

  readonly chooser = new TargetChooser({
    offers: ({ group }) => group.includes(this.params.roomId),
    folds: id => id !== this.params.groupId && constant.THEME_UID !== constant.ZELTO_THEME_UID,
    // Members come first. In the second part `false` precedes `true`, which puts single units
    // ahead of groups.
    parts: rows => [
      { rows: rows.filter(row => this.isMember(row)) },
      {
        caption: 'room_no_group_devices',
        rows: [false, true].flatMap(isGroup => rows.filter(row => row.isGroup === isGroup && !this.isMember(row))),
      },
    ],
    chosen: row => this.isMember(row),
  });

  mounted() {
    this.chooser.open(this);
  }

  unmounted() {
    this.params.callback();
  }

  /**
   * A group row is not a member, so a ticked one counts as added.
   */
  private isMember({ isGroup, group }: ControlRow) {
    return !isGroup && group.includes(this.params.groupId);
  }

  done = async () => {
    const { chooser } = this;
    // The set compares rows by identity, so this works as long as `chosen` holds the same objects
    // as `rows`.
    const chosen = new Set(chooser.chosen);
    const leaving = chooser.rows.filter(row => this.isMember(row) && !chosen.has(row));
    const added = [...chosen].filter(row => !this.isMember(row));
    // Comes before the mesh check, so that leaving without changes needs no connection.
    if (leaving.length + added.length === 0) return this.leave();
    if (!isInMesh()) return;
    // Merging counts as a loss too, because the merged group may be removed. Purely adding units
    // skips the question.
    const isLosing = leaving.length > 0 || added.some(({ isGroup }) => isGroup);
    if (isLosing && !(await mayChangeHome())) return;
    // Read after the wait for permission, during which the current home may have changed.
    const net = currentNet();
    if (!net) return this.leave();

    // Also those in other rooms, and those that are offline.
    const known = storedUnits(net);
    const members = known.filter(unit => this.isMember(unit));
    // With 3 members, 2 leaving and none added, 1 is left and the group goes; with 1 added, 2 are
    // left and it stays.
    const isLeftTooSmall = members.length - leaving.length + added.length < FEWEST_MEMBERS;
    if (isLeftTooSmall) removeGroup(this.params.groupId);
    // Ticked groups are opened into their units. Those already in this group must be dropped here,
    // since `changeOf` would take a member for one that leaves and remove it.
    const coming = unitsOf(added, known).filter(unit => !this.isMember(unit));
    const failed = isLeftTooSmall ? [] : await this.write([...leaving, ...coming], added);
    // Sent even if some units failed, as others may have changed.
    appEvents.emit('create', HomeChange.ROOMS);
    if (failed.length === 0) this.leave();
    else this.setState({ failed });
  };

  private async write(units: readonly ControlRow[], added: readonly ControlRow[]) {
    const { groupId } = this.params;
    const changeOf = (unit: ControlRow) => (this.isMember(unit) ? { remove: groupId } : { add: groupId });
    const failed = await waitFor(this, watched => changeMemberships(units, changeOf, watched), {
      tip: 'loading_tip4',
      count: units.length,
    });
    // A merged group goes only when none of its lamps would be left in neither.
    for (const { isGroup, controlId } of added) {
      // One failed unit that lists the merged group is enough to keep that group.
      if (isGroup && !failed.some(({ group }) => group.includes(controlId))) removeGroup(controlId);
    }
    return failed;
  }

  private leave() {
    this.navigation.goBackFrom(this.params.key ?? this.navigation.key);
  }

  closeFailed = () => this.setState({ failed: [] });
}
