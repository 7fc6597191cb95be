import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import { Life } from '../../core/Life';
import type { Routes } from '../../core/screen/routes';
import type { Target } from '../../core/screen/routeTypes';
import { toastShort } from '../../core/screen/ToastUtil';
import { confirmAll } from '../../devices/confirmed';
import { FreshUIUtil } from '../../devices/sync/FreshUIUtil';
import { CopyScreen } from '../common/copy/CopyScreen';
import type { ChooserTable } from '../common/targets/chooserTable';
import { type Watched, waitFor } from '../common/writes/waitFor';
import { rhythmAt } from './rhythmAt';
import { storeRhythm } from './storedRhythm';

const targetOf = ({ controlId, isGroup, index }: ControlRow): Target => ({ controlId, isGroup, unitIndex: index });

/** An answer doesn't say which unit it comes from: each round has one unit of each device. */
function inRounds(units: readonly ControlRow[]) {
  const rounds: ControlRow[][] = [];
  const counts = new Map<ControlRow['controlId'], number>();
  for (const unit of units) {
    const round = counts.get(unit.controlId) ?? 0;
    counts.set(unit.controlId, round + 1);
    rounds[round] ??= [];
    rounds[round].push(unit);
  }
  return rounds;
}

/** Gives rooms, groups and lamps the rhythm that was just saved. Only single lamps confirm it. */
export class RhythmSyncDevices extends CopyScreen<Routes['RhythmSyncDevices']> {
  /** The lamps that never answered. */
  state: { failed: readonly ControlRow[] } = { failed: [] };

  protected describe(): ChooserTable {
    return { offers: ({ isCtl }) => isCtl, allTick: 'target', needsChoice: false };
  }

  protected async copy() {
    const { targets, chosen } = this.chooser;
    const groups = targets.filter(({ isGroup }) => isGroup);
    const units = targets.filter(({ isGroup }) => !isGroup);
    this.store([...groups, ...chosen.filter(({ isGroup }) => isGroup)]);
    if (isDemo()) {
      this.store(units);
      toastShort(I18n.t('toast28'));
      return true;
    }

    confirmAll(groups, this.writesOf);
    const failed = await this.copyToUnits(units);
    this.store(units.filter(unit => !failed.includes(unit)));
    if (failed.length === 0) return true;
    toastShort(I18n.t('scene_fail_toast'));
    this.setState({ failed });
    return false;
  }

  private store(rows: readonly ControlRow[]) {
    const { isCircle: isOn, data: points, longitude, latitude } = this.params;
    if (rows.length > 0) storeRhythm(rows.map(targetOf), { isOn, points }, { longitude, latitude });
  }

  private writesOf = (row: ControlRow) => {
    const { isCircle: isOn, sunTimes, astroList } = this.params;
    return rhythmAt(targetOf(row)).writes({ isOn, sunTimes, astroList });
  };

  /** The copy goes on when the screen is closed, but not in another network. */
  private async copyToUnits(units: readonly ControlRow[]) {
    const copying = new Life();
    let isCalledOff = false;
    copying.listen(appEvents, 'join_mesh', () => {
      isCalledOff = true;
      copying.end();
    });

    const work = async ({ life, onProgress }: Watched) => {
      const failed: ControlRow[] = [];
      let done = 0;
      for (const round of inRounds(units)) {
        if (isCalledOff) break;
        const options = { together: true, life, onProgress: (more: number) => onProgress(done + more) };
        failed.push(...(await confirmAll(round, this.writesOf, options)));
        done += round.length;
      }
      return failed;
    };
    const failed = await waitFor(copying, work, { tip: 'loading_tip2', count: units.length });
    copying.end();
    return failed;
  }

  closeFailed = () => this.setState({ failed: [] });

  /** The editor has done its work too. */
  finish = () => {
    if (!isDemo()) FreshUIUtil.getAllDevicesStatus();
    if (this.isOpen) this.navigation.goBackFrom(this.params.key);
  };
}
