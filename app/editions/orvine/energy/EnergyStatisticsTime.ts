/*
 * Lets the user pick a recording interval from a fixed list and hands the choice to the caller's
 * callback.
 */
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../../screens/common/options/OptionList';
import { type Option, optionsOf } from '../../../screens/common/options/optionTable';
import { holdTimeText } from '../plan/planValues';

/**
 * Ascending, up to a whole day. The label is made from 60 times the value, so 10 goes to
 * `holdTimeText` as 600.
 */
const MINUTES = [1, 10, 30, 60, 120, 300, 720, 1440];

/** How often a lamp records what it uses. */
export class EnergyStatisticsTime extends OptionList<Routes['EnergyStatisticsTime']> {
  protected describe() {
    const options = optionsOf(MINUTES, minutes => holdTimeText(60 * minutes));
    return { title: I18n.t('intervals'), options, value: this.params.time, optional: true };
  }

  protected answer(choice: Option) {
    this.params.callback(choice);
  }
}
