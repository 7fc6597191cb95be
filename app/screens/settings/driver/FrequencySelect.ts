import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';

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
    };
  }

  protected answer({ value }: Option) {
    LightUtil.setLightFreq(this.params.btAddr, value);
    this.params.callback(toKilohertz(value));
  }
}
