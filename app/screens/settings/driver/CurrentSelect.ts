import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, steps } from '../../common/options/optionTable';

/** In mA. */
const STEP = 50;

export const currentText = (milliamperes: number) => `${milliamperes}mA`;

/** Sets the current that a driver gives. */
export class CurrentSelect extends OptionList<Routes['CurrentSelect']> {
  private get maxPower() {
    return DeviceFunctionByPidCidUtil.getMaxPower(this.params.pid, this.params.cid);
  }

  protected describe(): OptionTable {
    return {
      title: I18n.t('current_model_select'),
      options: optionsOf(steps(this.maxPower, STEP, -STEP), currentText),
      value: this.params.current,
      stays: true,
    };
  }

  protected answer({ value: current }: Option) {
    const { controlId, index, pid, cid, minBrightness = 0, maxBrightness, callback } = this.params;
    MeshUtil.setCurrent(controlId, current);
    // The driver keeps its range as a share of its highest current
    if (maxBrightness !== undefined) {
      MeshUtil.lightnessRangeSet(controlId, index, minBrightness, maxBrightness, pid, current, this.maxPower, cid);
    }
    callback(current);
    const parameter = { router: 'CurrentSelect', controlId, index, pid, cid, settingPara: current } as const;
    this.copyOffer.open(() => this.navigation.replace('SyncLightSetting', parameter));
  }
}
