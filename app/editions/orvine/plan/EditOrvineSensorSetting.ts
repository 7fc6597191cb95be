import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../../screens/common/options/OptionList';
import { type Option, optionsOf } from '../../../screens/common/options/optionTable';
import { planOptions } from './planValues';

/** Chooses one value of a day plan. The options of a level are the places of a slider. */
export class EditOrvineSensorSetting extends OptionList<Routes['EditOrvineSensorSetting']> {
  protected describe() {
    const { title, values, text } = planOptions[this.params.type];
    return { title: I18n.t(title), options: optionsOf(values, text), value: this.params.model, optional: true };
  }

  protected answer(choice: Option) {
    this.params.callback(choice);
  }
}
