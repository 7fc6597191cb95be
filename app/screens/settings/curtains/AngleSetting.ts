import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { CurtainUtil, WIDEST_ANGLE } from '../../../devices/CurtainUtil';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';

const LEVEL = 90;

export const angleText = (degrees: number) => (degrees === LEVEL ? I18n.t('default') : degreesText(degrees));

/** Sets the angle that a curtain's blades take when the power comes back. */
export class AngleSetting extends OptionList<Routes['AngleSetting']> {
  protected describe(): OptionTable {
    return {
      title: I18n.t('default_angle'),
      value: this.params.angle,
      options: optionsOf([LEVEL, 0, WIDEST_ANGLE], angleText),
      custom: { kind: 'field', hint: I18n.t('default_angle_txt1'), unit: '°', max: WIDEST_ANGLE },
    };
  }

  protected answer({ value }: Option) {
    CurtainUtil.setCurtainAngle(this.params.btAddr, value);
    this.params.callback(value);
  }
}
