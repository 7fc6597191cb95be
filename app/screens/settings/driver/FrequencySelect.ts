import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { writeAndTell } from '../../common/writes/writeAll';
import { frequencyWrite } from './driverWrites';

export const toKilohertz = (hertz: number) => Math.trunc(hertz / 1000);

export const frequencyText = (kilohertz: number) => `${kilohertz}${I18n.t('frequency_unit')}`;

/** Sets how fast a driver pulses its outputs. */
export class FrequencySelect extends OptionList<Routes['FrequencySelect']> {
  protected describe(): OptionTable {
    const { pid, cid, frequency } = this.params;
    return {
      title: I18n.t('frequency'),
      value: frequency && frequency * 1000,
      options: optionsOf(DeviceFunctionByPidCidUtil.getPwmFreqs(pid, cid), hertz => frequencyText(toKilohertz(hertz))),
      stays: true,
    };
  }

  protected async answer({ value }: Option) {
    const { btAddr, callback } = this.params;
    if (!(await writeAndTell(this, [frequencyWrite(btAddr, value)]))) return;
    callback(toKilohertz(value));
    this.navigation.goBack();
  }
}
