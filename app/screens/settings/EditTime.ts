import { durationText } from '../../core/durationText';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { OptionList } from '../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../common/options/optionTable';

/** Leaves the time to the lamp. */
const DEFAULT = 0;
/** Stands for no time at all, since 0 is taken. */
const NONE = 1;
const RECOMMENDED = 3000;
const PRESETS = [500, 800, 1000, 2000, 3000, 4000, 5000];

/** Chooses a fade or delay time, in ms. The caller sends or stores it. */
export class EditTime extends OptionList<Routes['EditTime']> {
  protected describe(): OptionTable {
    const { title, transitionTime, tag } = this.params;
    // A lamp's own fade time is what "Default" means elsewhere
    const isLampsOwn = tag === 'DeviceSetting';
    const recommend = (option: Option) =>
      option.value === RECOMMENDED ? { ...option, note: I18n.t('recommend') } : option;
    return {
      title,
      value: transitionTime,
      picture: 'CG_TIME_ICON',
      options: isLampsOwn
        ? optionsOf(PRESETS, durationText).map(recommend)
        : optionsOf([DEFAULT, ...PRESETS], durationText),
      custom: {
        kind: 'wheels',
        title: I18n.t('delay_action'),
        wheels: [
          { unit: I18n.t('second'), name: I18n.t('seconds'), step: 1000, count: 60 },
          {
            unit: I18n.t('millsecond'),
            name: I18n.t('milliseconds'),
            step: 100,
            count: 10,
            entry: tenths => String(tenths * 100),
          },
        ],
        text: ms => durationText(ms || NONE),
      },
    };
  }

  protected answer({ value }: Option) {
    const { transitionTime, callback } = this.params;
    const isAsItCame = value === transitionTime && !this.state.table.options.some(option => option.value === value);
    callback(this.state.ticked.length > 0 || isAsItCame ? value : value || NONE);
  }
}
