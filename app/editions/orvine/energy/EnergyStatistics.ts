import { appEvents } from '../../../core/events';
import { isOffline } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import type { Choice, EnergySyncInfo } from '../../../core/screen/routeTypes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { meshWrite } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { Bytes } from '../../../platform/mesh/contract';
import { askAll } from '../../../screens/common/reading/askAll';
import { DeviceValues } from '../../../screens/common/reading/DeviceValues';
import { hearDevice } from '../../../screens/common/reading/hearDevice';
import { tellLamps } from '../../../screens/common/writes/tellLamps';
import { EnergyExport, lampsOf } from './EnergyExport';
import { clearRecords, recordingSetting } from './recording';

// For a lamp that has never recorded.
const USUAL_MINUTES = 10;
export const USUAL_WATTS = 10;
/** What fits into 16 bits. */
const MOST_WATTS = 65535;

/** `interval` in minutes; `power` in watts, as it stands in its field. */
type Values = { onOff: boolean; interval: Choice; power: string; motionOnOff: boolean };

type State = { isAskingToClear: boolean; powerFault?: string };

const intervalOf = (minutes: number): Choice => ({
  value: minutes,
  name: minutes < 60 ? `${minutes}min` : `${minutes / 60}h`,
});

function faultOfPower(text: string) {
  if (Number(text) === 0) return I18n.t('energy_consumption_statistics_toast1');
  if (!/^\d+$/.test(text) || Number(text) > MOST_WATTS) return `${I18n.t('power')}: 1 – ${MOST_WATTS}`;
}

/** How a lamp or a group records the energy that it uses, and what becomes of the record. */
export class EnergyStatistics extends Screen<Routes['EnergyStatistics'], State> {
  state: State = { isAskingToClear: false };

  /** A group may have lamps that missed the power that another has told. */
  readonly values = new DeviceValues<Values>(this, {}, this.params.isGroup ? [] : ['power']);
  private readonly export = new EnergyExport(this);
  private asked = 0;

  mounted() {
    hearDevice(this, this.params, appEvents, { get_orvine_energy_setting: ({ data }) => this.take(data) });
    this.ask();
  }

  /** One lamp speaks for a group. The next one is asked when it is silent. */
  private ask() {
    const lamps = lampsOf(this.params).filter(lamp => !isOffline(lamp));
    const next = () => OrvineUtil.getEnergySetting(lamps[this.asked++ % lamps.length].controlId);
    const isRead = () => this.values.asRead.onOff !== undefined;
    if (lamps.length > 0) askAll(this, [meshWrite(next, 'get_orvine_energy_setting', isRead)]);
  }

  /** Every message is a whole setting: what the lamp hasn't told would be overwritten. */
  private isRead() {
    if (this.values.asRead.onOff !== undefined) return true;
    this.ask();
    toastShort(I18n.t('lamp_unanswered'));
    return false;
  }

  /** Only the first answer: clearing the record is answered too, as if recording were off. */
  private take(data: Bytes) {
    const setting = OrvineUtil.readEnergySetting(data);
    if (!setting || this.values.asRead.onOff !== undefined) return;
    const { isOn, minutes, countsMotion, power } = setting;
    this.values.read({
      onOff: isOn,
      interval: intervalOf(minutes || USUAL_MINUTES),
      power: String(power || USUAL_WATTS),
      motionOnOff: countsMotion,
    });
  }

  get shown() {
    return { interval: intervalOf(USUAL_MINUTES), power: String(USUAL_WATTS), ...this.values.now };
  }

  private get setting(): EnergySyncInfo {
    const { onOff = false, interval, motionOnOff = false, power } = this.shown;
    return { onOff, time: interval.value, motionOnOff, power: Number(power) };
  }

  /** What the record was made with, whatever has been typed since. */
  private get reportedPower() {
    return Number(this.values.asRead.power ?? 0);
  }

  chooseInterval = () =>
    this.navigation.navigate('EnergyStatisticsTime', {
      time: this.setting.time,
      callback: interval => this.values.choose({ interval }),
    });

  typePower = (power: string) => {
    this.values.choose({ power });
    this.setState({ powerFault: undefined });
  };

  /** For whatever sends the power; its field tells what is wrong. */
  private hasSoundPower() {
    const powerFault = faultOfPower(this.shown.power.trim());
    if (powerFault) this.refuseEntry({ powerFault });
    return !powerFault;
  }

  save = async () => {
    const isEdited = Object.keys(this.values.asChosen).length > 0;
    if (!isEdited && this.values.asRead.onOff === undefined) return this.navigation.goBack();
    if (!this.isRead() || !this.hasSoundPower()) return;
    const { setting } = this;
    const recorders = { ...this.params, index: this.params.unitIndex };
    const write = () => tellLamps(recorders, recordingSetting(setting), this.values.missed);
    if (!(await this.values.save(this, [{ of: ['onOff', 'interval', 'power', 'motionOnOff'], write }]))) return;
    this.params.callback(this.setting);
    this.navigation.goBack();
  };

  writeFile = () => this.export.run(lampsOf(this.params), this.reportedPower);

  askToClear = () => this.setState({ isAskingToClear: this.isRead() && this.hasSoundPower() });

  onRequestClose = () => this.setState({ isAskingToClear: false });

  clear = () => {
    this.onRequestClose();
    return clearRecords([this.params], this.setting);
  };

  exportMany = () => this.openBatch('export', this.reportedPower);

  clearMany = () => this.isRead() && this.hasSoundPower() && this.openBatch('clear', this.setting.power);

  private openBatch(type: 'export' | 'clear', power: number) {
    const { controlId, unitIndex } = this.params;
    const { time, motionOnOff } = this.setting;
    this.navigation.navigate('OrvineLight', { controlId, unitIndex, type, time, motionOnOff, power });
  }
}
