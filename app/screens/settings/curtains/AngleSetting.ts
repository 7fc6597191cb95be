import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { BLADES, CurtainUtil, WIDEST_ANGLE } from '../../../devices/CurtainUtil';
import { deviceWrite } from '../../../devices/confirmed';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { writeAndTell } from '../../common/writes/writeAll';
import { PowerActionUtil } from '../power/PowerActionUtil';

const LEVEL = 90;

export const angleText = (degrees: number) => (degrees === LEVEL ? I18n.t('default') : degreesText(degrees));

/** Nobody answers it, but the curtain can be asked what it has. */
function angleWrite(btAddr: AddressText, degrees: number) {
  const send = () => {
    CurtainUtil.setCurtainAngle(btAddr, degrees);
    PowerActionUtil.getPowerSetting(btAddr, BLADES);
  };
  const isTaken = ({ data }: { data: Bytes }) => CurtainUtil.readCurtainAngle(data) === degrees;
  return deviceWrite(btAddr, send, 'onPowerupStateChanged', isTaken);
}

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
