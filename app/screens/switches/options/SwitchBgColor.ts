/*
 * Offers two colours as a list and writes the picked one to the panel. The options are booleans,
 * true for orange, and the current one comes from the route's parameters. A pick runs the write
 * first, then the caller's callback, then the step back.
 */
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { heldWrite } from '../../../devices/confirmed';
import { SwitchUtil } from '../../../devices/SwitchUtil';
import { OptionList } from '../../common/options/OptionList';
import { type Option, type OptionTable, optionsOf } from '../../common/options/optionTable';
import { writeAndTell } from '../../common/writes/writeAll';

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

  protected async answer({ value: isOrange }: Option<boolean>) {
    const { btAddr, callback } = this.params;
    const write = heldWrite(btAddr, isOrange, {
      tell: () => SwitchUtil.setSwitchColor(btAddr, isOrange),
      ask: () => SwitchUtil.getSwitchColor(btAddr),
      answer: 'sw_led_color',
      read: ({ data }) => SwitchUtil.readSwitchColor(data),
    });
    // If the write doesn't succeed, the callback isn't run and the list stays open, so the caller
    // never hears of a colour that wasn't confirmed.
    if (!(await writeAndTell(this, [write]))) return;
    callback(isOrange);
    this.navigation.goBack();
  }
}
