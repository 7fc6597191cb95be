import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { editNet } from '../../../core/home/homes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { unitKey } from '../../../core/home/unitKey';
import type { Routes } from '../../../core/screen/routes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { CopyScreen } from '../../common/copy/CopyScreen';
import { WHOLE_HOME } from '../../common/rooms/roomList';
import { fadeWrite } from '../../common/settings/lampWrites';
import type { ChooserTable } from '../../common/targets/chooserTable';
import { isRoomRow } from '../../common/targets/targets';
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

  protected async copy() {
    const { transitionTime } = this.params;
    const { targets } = this.chooser;
    for (const row of targets) if (row.isGroup) MeshUtil.lightnessTimeGroupSet(row.controlId, transitionTime);
    const units = targets.filter(({ isGroup }) => !isGroup);
    const writesOf = ({ controlId, index }: ControlRow) => [fadeWrite(String(controlId), index, transitionTime)];
    if (!(await writeToUnits(this, units, writesOf))) return false;
    editNet(net => {
      for (const entry of this.reachedEntries(net)) entry.transitionTime = transitionTime;
    });
    return true;
  }

  /** A room's command reaches its other lamps too. */
  private reachedEntries({ devices, groups }: NetEntry) {
    const { targets, chosen } = this.chooser;
    const roomIds = new Set(targets.filter(isRoomRow).map(({ controlId }) => controlId));
    const groupIds = new Set(chosen.filter(({ isGroup }) => isGroup).map(({ controlId }) => controlId));
    const unitKeys = new Set(chosen.map(unitKey));
    const units = devices.filter(
      ({ btAddr, index, group, isCtl }) =>
        roomIds.has(WHOLE_HOME) ||
        unitKeys.has(unitKey({ controlId: btAddr, index })) ||
        group.some(id => roomIds.has(id) || (isCtl && groupIds.has(id))),
    );
    return [...units, ...groups.filter(({ groupId }) => groupIds.has(Number(groupId)))];
  }
}
