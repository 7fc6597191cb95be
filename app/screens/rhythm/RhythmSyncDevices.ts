import { isDemo } from '../../core/constant/modes';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { toastShort } from '../../core/screen/ToastUtil';
import { FreshUIUtil } from '../../devices/sync/FreshUIUtil';
import { CopyScreen } from '../common/copy/CopyScreen';
import type { ChooserTable } from '../common/targets/chooserTable';
import { rhythmSetting } from './rhythmAt';
import { storeRhythm } from './storedRhythm';

/** Gives rooms, groups and lamps the rhythm that was just saved. */
export class RhythmSyncDevices extends CopyScreen<Routes['RhythmSyncDevices']> {
  /** The lamps that didn't take it. */
  state: { failed: readonly ControlRow[] } = { failed: [] };
  protected readonly tip = 'loading_tip2';
  private isOpen = true;

  protected describe(): ChooserTable {
    return { offers: ({ isCtl }) => isCtl, allTick: 'target', needsChoice: false };
  }

  unmounted() {
    this.isOpen = false;
  }

  protected async copy() {
    const { isCircle: isOn, sunTimes, astroList } = this.params;
    const isDone = await this.give(rhythmSetting({ isOn, sunTimes, astroList }), this.store);
    if (isDemo()) toastShort(I18n.t('toast28'));
    return isDone;
  }

  private store = (rows: readonly ControlRow[]) => {
    const { isCircle: isOn, data: points, longitude, latitude } = this.params;
    storeRhythm(rows, { isOn, points }, { longitude, latitude });
  };

  protected tellFailed(failed: readonly ControlRow[]) {
    toastShort(I18n.t('scene_fail_toast'));
    this.setState({ failed });
  }

  closeFailed = () => this.setState({ failed: [] });

  /** The editor has done its work too. */
  finish = () => {
    if (!isDemo()) FreshUIUtil.getAllDevicesStatus();
    if (this.isOpen) this.navigation.goBackFrom(this.params.key);
  };
}
