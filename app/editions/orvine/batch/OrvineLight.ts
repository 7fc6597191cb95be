/*
 * Applies one action to the lamps and rows the user ticks; `params.type` picks the action, and
 * with it the title and whether the source may be chosen. `describe` tells the shared chooser what
 * to offer, and `copy` carries the choice out once it is confirmed. Binding goes through
 * `Pairing`, which ticks what the lamp already holds; export goes through `EnergyExport`; the
 * other types send settings or clear records.
 */
import { LogUtil } from '../../../cloud/remote/LogUtil';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Routes } from '../../../core/screen/routes';
import { CopyScreen } from '../../../screens/common/copy/CopyScreen';
import { hasSensor } from '../../../screens/common/sensing/lampSensorSettings';
import { byName, type ChooserTable } from '../../../screens/common/targets/chooserTable';
import { EnergyExport, lampsOf } from '../energy/EnergyExport';
import { clearRecords, recordingSetting } from '../energy/recording';
import { configSetting } from '../plan/configSetting';
import { Pairing } from './Pairing';

/** `offersSource`: the lamp or group that the user came from can be chosen too. */
export const modes = {
  sync: { title: 'sensor_configuration_synchronization', offersSource: false },
  syncEnergy: { title: 'energy_consumption_statistics_configuration_synchronization', offersSource: false },
  bind: { title: 'bind_other_lamps', offersSource: false },
  export: { title: 'energy_consumption_batch_export', offersSource: true },
  clear: { title: 'batch_clear', offersSource: true },
} as const;

/** Does one thing to many lamps with a sensor, chosen singly or by groups and rooms. */
export class OrvineLight extends CopyScreen<Routes['OrvineLight']> {
  /**
   * Field initialisers run after the base constructor, so `params` and `chooser` must already be
   * set there.
   */
  private readonly pairing = new Pairing(this, String(this.params.controlId), this.chooser);
  private readonly export = new EnergyExport(this, line => LogUtil.updateLog(`OrvineLight ${line}`));

  protected describe(): ChooserTable {
    const { type, controlId } = this.params;
    // Ids are compared as text, so 5 and '5' count as the same source.
    const isOffered = (row: ControlRow) => modes[type].offersSource || String(row.controlId) !== String(controlId);
    return {
      offers: unit => hasSensor(unit) && isOffered(unit),
      lists: isOffered,
      order: byName,
      roomTick: 'target',
      allTick: 'target',
      roomClears: 'rows',
      needsChoice: false,
      refuses: row => this.isEmptyRoom(row) && 'toast10',
    };
  }

  /** All its lamps may stand under a group that is listed in another room. */
  private isEmptyRoom(row: ControlRow) {
    const sections = this.chooser.shownLists.flatMap(list => list.sections);
    // The room is matched by object identity, so a copied row would never count as empty.
    return sections.some(({ room, rows }) => room === row && rows.length === 0);
  }

  mounted() {
    super.mounted();
    if (this.params.type === 'bind') this.pairing.read();
  }

  protected copy() {
    const { params, chooser } = this;
    switch (params.type) {
      case 'bind':
        return this.pairing.write();
      case 'export':
        // The run isn't awaited: false is returned at once, and `finish` is called when the last
        // lamp is through.
        this.export.run(chooser.chosen.flatMap(lampsOf), params.power, this.finish);
        return false;
      case 'sync':
        return this.give(configSetting(params.syncInfo));
      case 'syncEnergy':
        return this.give(recordingSetting(params.syncInfo));
      case 'clear':
        return clearRecords(chooser.chosen, params);
    }
  }
}
