import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { OptionList } from '../common/options/OptionList';
import type { Option, OptionTable } from '../common/options/optionTable';
import { SENSITIVITY_NAMES } from '../common/sensing/sensorCodec';
import { lightModels, panelModels } from './models';

/** Chooses the product that a lamp or panel is to become, or a sensor's sensitivity. The caller sends it. */
export class ModelSelect extends OptionList<Routes['ModelSelect']> {
  protected describe(): OptionTable {
    const { tag, model, cid } = this.params;
    if (tag === 'EditSensor' || tag === 'EditSensorNew') {
      const options = SENSITIVITY_NAMES.map((name, value) => ({ name: I18n.t(name), value }));
      return { title: I18n.t('sensor_sensitivity'), options, value: model };
    }
    const modelsOf = tag === 'DeviceSetting' ? lightModels : panelModels;
    return { title: I18n.t('mode'), options: modelsOf(model, cid), value: model };
  }

  protected answer({ value }: Option) {
    this.params.callback(value);
  }
}
