import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { OptionList } from '../../common/options/OptionList';
import type { Option, OptionTable } from '../../common/options/optionTable';
import { writeAndTell } from '../../common/writes/writeAll';
import { pinsWrite } from './driverWrites';
import { readWiring, type Wiring, wiringMap, wiringNames } from './wiring';

/** Sets which output of a driver a channel uses. */
export class PinSetting extends OptionList<Routes['PinSetting']> {
  private get wiring(): Wiring {
    const { footPositionData, pid, cid } = this.params;
    return { pins: footPositionData, isWhite: DeviceFunctionByPidCidUtil.isOnlyCtl(pid, cid) };
  }

  protected describe(): OptionTable {
    return {
      title: I18n.t('wiring_mode'),
      options: wiringNames(this.wiring).map((name, value) => ({ name, value })),
      value: readWiring(this.wiring, this.params.isCool),
      stays: true,
    };
  }

  protected async answer({ value }: Option) {
    const { controlId, index, pid, cid, isCool, footPositionData, callback } = this.params;
    const pinData = wiringMap(this.wiring, isCool, value);
    if (!(await writeAndTell(this, [pinsWrite(controlId, pinData)]))) return;
    callback([...footPositionData.slice(0, pinData.length), ...pinData]);
    this.copyOffer.open(() =>
      this.navigation.replace('SyncLightSetting', { router: 'PinSetting', controlId, index, pid, cid, pinData }),
    );
  }
}
