import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { lampOptions } from './lampOptions';

/** Chooses one value of a lamp's sensor. The caller sends it. */
export class EditZeltoSensorSetting extends OptionList<Routes['EditZeltoSensorSetting']> {
  protected describe(): OptionTable {
    const { title, values, text } = lampOptions[this.params.type];
    return { title: I18n.t(title), options: optionsOf(values, text), value: this.params.model, optional: true };
  }

  protected answer(choice: Option) {
    this.params.callback(choice);
  }
}
