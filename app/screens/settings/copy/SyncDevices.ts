import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { editNet } from '../../../core/home/homes';
import type { NetEntry } from '../../../core/home/homeTypes';
import type { Routes } from '../../../core/screen/routes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { CopyScreen } from '../../common/copy/CopyScreen';
import { WHOLE_HOME } from '../../common/rooms/roomList';
import { fadeWrite } from '../../common/settings/lampWrites';
import type { ChooserTable } from '../../common/targets/chooserTable';
import { editEntry } from '../../common/writes/storedUnit';
import { writeToUnits } from '../../common/writes/writeToUnits';

/** Gives other white lamps the fade time of a lamp or group, with one command for a whole room or the whole home. */
export class SyncDevices extends CopyScreen<Routes['SyncDevices']> {
  protected describe(): ChooserTable {
    const { controlId, index } = this.params;
    const isSource = (row: ControlRow) =>
      String(row.controlId) === String(controlId) &&
      (row.isGroup || row.index === index || index === constant.UNIT_MASK_ALL);
    return { offers: unit => unit.isCtl && !isSource(unit), lists: row => !isSource(row), allTick: 'target' };
  }

  /** The home notes the time where it has gone out to a room or group, and for each unit that has confirmed it. */
  protected copy() {
    const { transitionTime } = this.params;
    const { targets } = this.chooser;
    for (const { isGroup, controlId } of targets)
      if (isGroup) MeshUtil.lightnessTimeGroupSet(controlId, transitionTime);
    editNet(net => {
      for (const entry of this.entriesInGroups(net)) entry.transitionTime = transitionTime;
    });
    const units = targets.filter(({ isGroup }) => !isGroup);
    return writeToUnits(this, units, ({ controlId, index }) => {
      const btAddr = String(controlId);
      const note = () => editEntry({ controlId: btAddr, index }, { transitionTime });
      return [fadeWrite(btAddr, index, transitionTime), { send: note }];
    });
  }

  /** A room's command reaches its groups and other lamps too. */
  private entriesInGroups({ devices, groups }: NetEntry) {
    const { targets, chosen } = this.chooser;
    const ids = new Set([...targets, ...chosen].flatMap(row => (row.isGroup ? row.controlId : [])));
    const units = devices.filter(({ group }) => ids.has(WHOLE_HOME) || group.some(id => ids.has(id)));
    return [...units, ...groups.filter(({ groupId }) => ids.has(Number(groupId)))];
  }
}
