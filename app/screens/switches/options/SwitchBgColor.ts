import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, replyWrite } from '../../../devices/confirmed';
import { SwitchUtil } from '../../../devices/SwitchUtil';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { waitFor } from '../../common/writes/waitFor';

/** Whether the keys of a panel glow orange or white. */
export class SwitchBgColor extends OptionList<Routes['SwitchBgColor'], boolean> {
  protected describe(): OptionTable<boolean> {
    return {
      title: I18n.t('backlight_color'),
      options: optionsOf([true, false], isOrange => I18n.t(isOrange ? 'orange' : 'white')),
      value: this.params.isOrange,
      stays: true,
    };
  }

  /** The panel's answer has no status: it names the colour that it now has. */
  protected async answer({ value: isOrange }: Option<boolean>) {
    const { btAddr, callback } = this.params;
    const send = () => SwitchUtil.setSwitchColor(btAddr, isOrange);
    const write = replyWrite(btAddr, send, 'sw_led_color', ({ data }) => SwitchUtil.readSwitchColor(data) === isOrange);
    const isTaken = await waitFor(this, ({ life }) => confirm(write, { life }));
    toastShort(I18n.t(isTaken ? 'toast28' : 'toast29'));
    if (!isTaken) return;
    callback(isOrange);
    this.navigation.goBack();
  }
}
