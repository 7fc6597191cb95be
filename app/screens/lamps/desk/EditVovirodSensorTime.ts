/*
 * Supplies the table for a list of 10, 20 and 30 seconds plus a custom choice on wheels, starting
 * from the time in the params, and hands the chosen seconds back through the caller's callback.
 */
import { secondsText } from '../../../core/durationText';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf, timeWheels } from '../../common/options/optionTable';

/** Chooses how long a desk lamp holds its light, or ignores motion. */
export class EditVovirodSensorTime extends OptionList<Routes['EditVovirodSensorTime']> {
  protected describe(): OptionTable {
    return {
      title: this.params.name,
      value: this.params.time,
      picture: 'CG_TIME_ICON',
      options: optionsOf([10, 20, 30], secondsText),
      custom: { kind: 'wheels', wheels: timeWheels('minute'), text: secondsText },
      // Zero passes, and only a negative time is refused.
      faultOf: seconds => (seconds < 0 ? I18n.t('please_enter_time') : undefined),
    };
  }

  protected answer({ value }: Option) {
    this.params.callback({ time: value });
  }
}
