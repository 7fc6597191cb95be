import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import type { Option, OptionTable } from '../../common/options/optionTable';
import { keyFunctions } from './keyFunctions';

/** What a key can do: the same list for every panel. */
export class SwitchBtnFunction extends OptionList<Routes['SwitchBtnFunction']> {
  protected describe(): OptionTable {
    return {
      title: I18n.t('button_function'),
      options: keyFunctions.flatMap(({ code, label, offer }) =>
        offer ? [{ name: I18n.t(label), value: code, note: I18n.t(offer.description), card: offer.card }] : [],
      ),
      value: this.params.btnFunc,
      answers: 'tap',
    };
  }

  protected answer({ value }: Option) {
    this.params.callback(value);
  }
}
