import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';

/** Chooses what is left of a desk lamp's light when nobody is there. A level that isn't listed stays until then. */
export class VovirodSelectLevel extends OptionList<Routes['VovirodSelectLevel']> {
  protected describe(): OptionTable {
    const options = optionsOf([0, 5, 10], percentText);
    return { title: I18n.t('unmanned_action'), options, value: this.params.level, optional: true };
  }

  protected answer({ value }: Option) {
    this.params.callback({ level: value });
  }
}
