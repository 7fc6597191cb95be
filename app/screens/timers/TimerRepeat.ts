/*
 * Offers the usual repeats and a custom entry, and answers the opener with a list of weekday
 * numbers. The custom entry swaps the options for the days on the same screen.
 */
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { OptionList } from '../common/options/OptionList';
import type { Option, OptionTable } from '../common/options/optionTable';
import { DAY_NAMES, REPEATS } from './weekdays';

/**
 * One past the last index of `REPEATS`, so it can't coincide with the value of a usual repeat.
 */
const CUSTOM = REPEATS.length;

/** How a timer repeats: in one of the usual ways, or on weekdays that are ticked on a second list. */
export class TimerRepeat extends OptionList<Routes['TimerRepeat']> {
  protected describe(): OptionTable {
    const options = [
      ...REPEATS.map(({ name }, value) => ({ name: I18n.t(name), value })),
      { name: I18n.t('customize'), value: CUSTOM },
    ];
    return { title: I18n.t('repeat_execution'), options, stays: true };
  }

  protected answer({ value }: Option, all: Option[]) {
    // Only the list of days sets `several`, which tells an answer there from one on the first
    // list.
    if (this.state.table.several) return this.params.callback(all.map(day => day.value));
    if (value === CUSTOM) {
      const options = DAY_NAMES.map((name, day) => ({ name: I18n.t(name), value: day }));
      return this.show({ title: I18n.t('customize'), options, several: [] });
    }
    this.params.callback(REPEATS[value].days);
    this.navigation.goBack();
  }
}
