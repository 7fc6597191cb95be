import { I18n } from '../../core/I18n';
import { meshEvents } from '../../platform/mesh';
import { OptionList } from '../common/options/OptionList';
import type { Option } from '../common/options/optionTable';
import { WirelessSettingUtil } from './WirelessSettingUtil';

const THRESHOLDS = [
  ['conventional', -90],
  ['balanced', -95],
  ['better', -100],
] as const;

/** All devices have the same threshold: one of them is asked. */
const FIRST_DEVICE = [1, 0, 0, 0];

/** Chooses the signal threshold of the whole network. */
export class WirelessSetting extends OptionList<undefined> {
  protected describe() {
    const options = THRESHOLDS.map(([name, value]) => ({ name: I18n.t(name), value }));
    return { title: I18n.t('wireless_setting'), options, optional: true };
  }

  mounted() {
    this.listen(meshEvents, 'onSettingRssiGot', ({ setting_rssi }) => this.arrived(setting_rssi));
    WirelessSettingUtil.getRssi(FIRST_DEVICE);
  }

  protected answer({ value }: Option) {
    WirelessSettingUtil.setRssi(value);
  }
}
