import { I18n } from '../../core/I18n';
import { heldWrite } from '../../devices/confirmed';
import { meshEvents } from '../../platform/mesh';
import type { MeshEvents } from '../../platform/mesh/contract';
import { OptionList } from '../common/options/OptionList';
import type { Option } from '../common/options/optionTable';
import { writeAll } from '../common/writes/writeAll';
import { WirelessSettingUtil } from './WirelessSettingUtil';

const THRESHOLDS = [
  ['conventional', -90],
  ['balanced', -95],
  ['better', -100],
] as const;

/** All devices have the same threshold: one of them is asked. */
const FIRST_DEVICE = [1, 0, 0, 0];
const ask = () => WirelessSettingUtil.getRssi(FIRST_DEVICE);

/** Chooses the signal threshold of the whole network. */
export class WirelessSetting extends OptionList<undefined> {
  /** Not every network tells its threshold. */
  private isTold = false;

  protected describe() {
    const options = THRESHOLDS.map(([name, value]) => ({ name: I18n.t(name), value }));
    return { title: I18n.t('wireless_setting'), options, optional: true, stays: true };
  }

  mounted() {
    this.listen(meshEvents, 'onSettingRssiGot', ({ setting_rssi }) => {
      this.isTold = true;
      this.arrived(setting_rssi);
    });
    ask();
  }

  protected async answer({ value }: Option) {
    const tell = () => WirelessSettingUtil.setRssi(value);
    const read = ({ setting_rssi }: MeshEvents['onSettingRssiGot']) => setting_rssi;
    const held = heldWrite(undefined, value, { tell, ask, answer: 'onSettingRssiGot', read });
    if (await writeAll(this, [this.isTold ? held : { send: tell }])) this.navigation.goBack();
  }
}
