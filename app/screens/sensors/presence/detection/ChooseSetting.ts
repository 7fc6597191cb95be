import { I18n } from '../../../../core/I18n';
import type { Routes } from '../../../../core/screen/routes';
import { OptionList } from '../../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, steps } from '../../../common/options/optionTable';
import { delayText, distanceText } from '../../choosing/sensorValues';

const LISTS = {
  distance: { title: 'detection_distance', codes: steps(40, 250, 5), text: distanceText },
  delay: { title: 'departure_delay', codes: steps(1, 250), text: delayText },
} as const;

/** Chooses how far a sensor sees, or how long it waits after the last person has left. The caller sends it. */
export class ChooseSetting extends OptionList<Routes['ChooseSetting']> {
  protected describe(): OptionTable {
    const { type, value } = this.params;
    const { title, codes, text } = LISTS[type];
    return { title: I18n.t(title), options: optionsOf(codes, text), value, optional: true, picture: 'CG_TIME_ICON' };
  }

  protected answer({ value }: Option) {
    this.params.callback(value);
  }
}
