/*
 * Lets the user pick a percentage from a list or type one, and gives it to the caller's callback.
 * The function of the key decides the title and whether negative values are offered.
 */
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, steps } from '../../common/options/optionTable';
import { isCustom, keyFunction } from './keyFunctions';

const UP = steps(5, 25, 5);
const DOWN = steps(-25, -5, 5);
const MOST = 100;

/** By how much a press changes brightness, colour or the angle of blades. */
export class SwitchPercent extends OptionList<Routes['SwitchPercent']> {
  protected describe(): OptionTable {
    const { buttonFun, percent } = this.params;
    const { label, parameter } = keyFunction(buttonFun);
    // Signed options run from -25 to 25 and the field from -100; otherwise both stay above 0.
    const isSigned = parameter === 'signedStep' || isCustom(buttonFun);
    const hint = I18n.t('please_enter_percent');
    return {
      title: I18n.t(isSigned || parameter === 'step' ? label : 'trigger_interval'),
      options: optionsOf(isSigned ? [...DOWN, ...UP] : UP, percentText),
      value: percent,
      custom: { kind: 'field', hint, unit: '%', min: isSigned ? -MOST : 1, max: MOST },
      // Needed for the signed field, where 0 lies between the bounds but would change nothing.
      faultOf: value => (value === 0 ? hint : undefined),
    };
  }

  protected answer({ value }: Option) {
    this.params.callback(value);
  }
}
