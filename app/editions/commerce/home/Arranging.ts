/*
 * Turns gestures on tiles into group changes and keeps the state of edit mode, which lives in the
 * page and not here. Grouping goes through one write that waits for the devices and opens a list
 * of those that failed. Edit mode runs from start to stop, and its set of ticked ids doubles as
 * the flag: undefined means it is off, an empty set that it is on with nothing ticked.
 */
import type { ControlRow } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { isInMesh, isReachable } from '../../../screens/common/guards';
import { saveOrder } from '../../../screens/common/rooms/sorting';
import { fillGroup, makeGroup } from '../../../screens/common/writes/makeGroup';
import { changeMemberships } from '../../../screens/common/writes/membership';
import { type Watched, waitFor } from '../../../screens/common/writes/waitFor';
import { placing } from '../rooms';
import { removeTiles } from './removal';
import type { TilePage } from './TilePage';
import { canGroup } from './tiles';

/** What the user does with the tiles of a room: groups them, and in edit mode sorts and deletes them. */
export class Arranging {
  constructor(private readonly page: TilePage) {}

  // Grouping

  drop = (tile: ControlRow, target: ControlRow) => {
    // The order of the two does not matter from here on: a lamp dropped on a group and a group
    // dropped on a lamp lead to the same change.
    const pair = [tile, target];
    if (!canGroup(tile, target) || !isInMesh() || !pair.every(isReachable)) return;
    const units = pair.filter(row => !row.isGroup);
    const group = pair.find(row => row.isGroup);
    // Two single units have no group yet, so a name is asked for first and makeGroup carries on
    // from the popup.
    if (!group) return this.page.open({ kind: 'newGroup', units });
    const changeOf = (unit: ControlRow) => placing(unit, this.page.state.roomId, [Number(group.controlId)]);
    this.write(units, watched => changeMemberships(units, changeOf, watched));
  };

  async makeGroup(name: string, units: readonly ControlRow[]) {
    // Read once before the waiting starts, so that showing another room meanwhile does not change
    // where the units go.
    const { roomId } = this.page.state;
    const group = makeGroup(name, roomId);
    // Without a group the naming popup stays open.
    if (!group) return;
    this.page.closeNaming(name);
    const changeOf = (unit: ControlRow) => placing(unit, roomId, [group.groupId]);
    if (await this.write(units, watched => fillGroup(group, units, watched, changeOf))) toastShort(I18n.t('toast28'));
  }

  private async write(units: readonly ControlRow[], work: (watched: Watched) => Promise<ControlRow[]>) {
    // The work yields the rows that failed, so an empty list means success.
    const rows = await waitFor(this.page, work, { tip: 'loading_tip4', count: units.length });
    if (rows.length > 0) this.page.open({ kind: 'failed', rows });
    return rows.length === 0;
  }

  // Edit mode

  start = () => this.page.setState({ ticked: new Set() });

  /** Drops the new order. */
  stop = () => {
    this.page.setState({ ticked: undefined });
    // Builds the tiles anew, which discards an order that was sorted but not saved.
    this.page.showTiles();
  };

  sort = (tiles: readonly ControlRow[]) => this.page.setState({ tiles });

  /** The units of a device can only be deleted together. */
  tick = ({ controlId }: ControlRow) => {
    // A copy, so the state gets a new set and the old one is not altered. Deleting gives false for
    // an id that was absent, which makes this a toggle.
    const ticked = new Set(this.page.state.ticked);
    if (!ticked.delete(controlId)) ticked.add(controlId);
    this.page.setState({ ticked });
  };

  isTicked = ({ controlId }: ControlRow) => this.page.state.ticked?.has(controlId) === true;

  done = () => {
    if (this.page.state.ticked?.size) this.page.open({ kind: 'deleteTiles' });
    else this.keepOrder();
  };

  keepOrder = () => {
    // Saved before stop, which replaces the tiles that hold the new order.
    saveOrder(this.page.state.tiles);
    this.page.closePopup();
    this.stop();
  };

  deleteTicked = async () => {
    // Collected first, because keepOrder ends edit mode and with it forgets the ticks.
    const doomed = this.page.state.tiles.filter(this.isTicked);
    this.keepOrder();
    await removeTiles(this.page, doomed);
    this.page.showTiles();
  };
}
