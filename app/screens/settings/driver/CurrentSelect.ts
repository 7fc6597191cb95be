import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, steps } from '../../common/options/optionTable';
import { writeAll, writeAndTell } from '../../common/writes/writeAll';
import { currentWrites } from './driverWrites';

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

  protected async answer({ value: current }: Option) {
    const { controlId, index, pid, cid, minBrightness: min, maxBrightness: max, callback } = this.params;
    const driver = { btAddr: controlId, unit: index, pid, cid };
    const range = min === undefined || max === undefined ? undefined : { min, max };
    const [setting, ...rest] = currentWrites(driver, current, range);
    if (!(await writeAll(this, [setting]))) return;
    // Whoever reads the range has to know by which current
    callback(current);
    if (!(await writeAndTell(this, rest))) return;
    const parameter = { router: 'CurrentSelect', controlId, index, pid, cid, settingPara: current } as const;
    this.copyOffer.open(() => this.navigation.replace('SyncLightSetting', parameter));
  }
}
