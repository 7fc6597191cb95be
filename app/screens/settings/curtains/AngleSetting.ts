import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { BLADES, CurtainUtil, WIDEST_ANGLE } from '../../../devices/CurtainUtil';
import { heldWrite } from '../../../devices/confirmed';
import type { AddressText } from '../../../platform/mesh/contract';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { writeAndTell } from '../../common/writes/writeAll';
import { PowerActionUtil } from '../power/PowerActionUtil';

const LEVEL = 90;

export const angleText = (degrees: number) => (degrees === LEVEL ? I18n.t('default') : degreesText(degrees));

const angleWrite = (btAddr: AddressText, degrees: number) =>
  heldWrite(btAddr, degrees, {
    tell: () => CurtainUtil.setCurtainAngle(btAddr, degrees),
    ask: () => PowerActionUtil.getPowerSetting(btAddr, BLADES),
    answer: 'onPowerupStateChanged',
    read: ({ data }) => CurtainUtil.readCurtainAngle(data),
  });

/** Sets the angle that a curtain's blades take when the power comes back. */
export class AngleSetting extends OptionList<Routes['AngleSetting']> {
  protected describe(): OptionTable {
    return {
      title: I18n.t('default_angle'),
      value: this.params.angle,
      options: optionsOf([LEVEL, 0, WIDEST_ANGLE], angleText),
      custom: { kind: 'field', hint: I18n.t('default_angle_txt1'), unit: '°', max: WIDEST_ANGLE },
      stays: true,
    };
  }

  protected async answer({ value }: Option) {
    const { btAddr, callback } = this.params;
    if (!(await writeAndTell(this, [angleWrite(btAddr, value)]))) return;
    callback(value);
    this.navigation.goBack();
  }
}
