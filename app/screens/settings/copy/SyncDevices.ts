import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { editNet } from '../../../core/home/homes';
import type { Routes } from '../../../core/screen/routes';
import { CopyScreen } from '../../common/copy/CopyScreen';
import { fadeSetting, hasFadeTime } from '../../common/settings/lampWrites';
import type { ChooserTable } from '../../common/targets/chooserTable';
import { entriesOf } from '../../common/targets/targets';

/** Gives other white lamps the fade time of a lamp or group. */
export class SyncDevices extends CopyScreen<Routes['SyncDevices']> {
  protected describe(): ChooserTable {
    const { controlId, index } = this.params;
    const isSource = (row: ControlRow) =>
      String(row.controlId) === String(controlId) &&
      (row.isGroup || row.index === index || index === constant.UNIT_MASK_ALL);
    return {
      offers: unit => unit.isCtl && hasFadeTime(unit) && !isSource(unit),
      lists: row => !isSource(row),
      allTick: 'target',
    };
  }

  protected copy() {
    return this.give(fadeSetting(this.params.transitionTime), this.note);
  }

  private note = (rows: readonly ControlRow[]) =>
    editNet(net => {
      const { units, groups } = entriesOf(net, rows);
      for (const entry of [...units, ...groups]) entry.transitionTime = this.params.transitionTime;
    });
}
