import { I18n } from '../../../../core/I18n';
import type { Routes } from '../../../../core/screen/routes';
import { OptionList } from '../../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, steps } from '../../../common/options/optionTable';
import { detectorOf } from './parameters';

/** The values that one parameter of a radar or 2.4 GHz sensor can have. The caller sends it. */
export class SeptumSensorSetting extends OptionList<Routes['SeptumSensorSetting']> {
  protected describe(): OptionTable {
    const { title, value } = this.params;
    const list = detectorOf(this.params).parameters.find(({ label }) => label === title)?.list;
    const options = list ? optionsOf(steps(...list.range), list.text) : [];
    return { title: I18n.t(title), options, value, answers: 'closing', search: true };
  }

  protected answer({ value }: Option) {
    this.params.callback(value);
  }
}
