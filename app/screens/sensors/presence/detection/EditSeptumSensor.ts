import { appEvents } from '../../../../core/events';
import { I18n } from '../../../../core/I18n';
import { UNKNOWN } from '../../../../core/numberTexts';
import type { Routes } from '../../../../core/screen/routes';
import { Screen } from '../../../../core/screen/Screen';
import { toastShort } from '../../../../core/screen/ToastUtil';
import { deviceWrite, verdictOf } from '../../../../devices/confirmed';
import type { VendorReply } from '../../../../platform/mesh/contract';
import { DeviceValues, textOf } from '../../../common/reading/DeviceValues';
import { hearDevice } from '../../../common/reading/hearDevice';
import { card, type SettingCard, type SettingRow, switchRow } from '../../../common/settings/settingRows';
import { writeAndTell } from '../../../common/writes/writeAll';
import { type Detection, detectorOf, type Parameter } from './parameters';

/** How a radar or 2.4 GHz sensor detects people. */
export class EditSeptumSensor extends Screen<Routes['EditSeptumSensor']> {
  state = {};

  private readonly detector = detectorOf(this.params);
  private readonly values = new DeviceValues<Detection>(this);

  mounted() {
    const { reply, read, ask } = this.detector;
    hearDevice(this, this.params.btAddr, appEvents, {
      [reply]: ({ data }: VendorReply) => this.values.read(read(data)),
    });
    ask(this.params.btAddr);
  }

  /** Those that are explained have a card each. */
  get cards(): SettingCard[] {
    const { parameters } = this.detector;
    if (!parameters.some(({ help }) => help)) return [card(parameters.map(this.rowOf))];
    return parameters.map(parameter => card([this.rowOf(parameter)], parameter.help));
  }

  private rowOf = ({ name, label, list }: Parameter): SettingRow => {
    const { pid, cid } = this.params;
    const value = this.values.now[name];
    const choose = (chosen: number) => this.values.choose({ [name]: chosen });
    if (!list) return switchRow(label, value === undefined ? undefined : value === 1, isOn => choose(isOn ? 1 : 0));
    const press = () =>
      this.navigation.navigate('SeptumSensorSetting', { pid, cid, title: label, value, callback: choose });
    // With a note, even an empty one, the value stays at the right however long the label is.
    return { kind: 'value', label, note: '', value: textOf(value, list.text) || UNKNOWN, press };
  };

  finish = async () => {
    const { btAddr } = this.params;
    const { parameters, reply, ask, write } = this.detector;
    const { now } = this.values;
    if (parameters.some(({ name }) => now[name] === undefined)) {
      ask(btAddr);
      return toastShort(I18n.t('sensor_unanswered'));
    }
    const writing = deviceWrite(
      btAddr,
      () => write(btAddr, now),
      reply,
      ({ data }) => verdictOf(data[1]),
    );
    if (await writeAndTell(this, [writing])) this.navigation.goBack();
  };
}
