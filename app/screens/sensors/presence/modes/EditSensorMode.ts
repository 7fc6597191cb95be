import { appEvents } from '../../../../core/events';
import { I18n } from '../../../../core/I18n';
import type { Routes } from '../../../../core/screen/routes';
import type { TextKey } from '../../../../i18n/en';
import { OptionList } from '../../../common/options/OptionList';
import type { Option, OptionTable } from '../../../common/options/optionTable';
import { modeLook, PRESENCE, UNMANNED } from '../link';

function option(mode: number, tips: TextKey): Option {
  const { label, picture } = modeLook(mode);
  return { value: mode, name: I18n.t(label), note: I18n.t(tips), picture };
}

/** Turns the screen below to the sensor's other mode. Nothing is sent from here. */
export class EditSensorMode extends OptionList<Routes['EditSensorMode']> {
  protected describe(): OptionTable {
    return {
      title: I18n.t('work_mode'),
      options: [option(PRESENCE, 'mode_of_existence_tips'), option(UNMANNED, 'unmanned_mode_tips')],
      value: this.params.mode,
      answers: 'tap',
    };
  }

  protected answer({ value }: Option) {
    if (value !== this.params.mode) appEvents.emit('change_mode', value);
  }
}
