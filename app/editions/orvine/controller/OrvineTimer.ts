/*
 * Shows a battery controller's charge and clock, opens its groups and firmware, and removes it
 * from the home. On mounting it listens first and then asks the units around it; their reports
 * come back as mesh events and are turned into text in the state. The groups and firmware pages
 * wait for `waking.version`, which is there only once the controller has been woken. Leaving the
 * screen, by deletion or otherwise, calls `params.callback`.
 */
import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { LogUtil } from '../../../cloud/remote/LogUtil';
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { currentNet, editNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { percentText, twoDigits } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { meshEvents } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { Waking } from '../../../screens/common/waking/Waking';

/** A clock that shows an earlier year has never been set: it only counts the time since it got power. */
const FIRST_TRUE_YEAR = 2021;

/**
 * Pads to at least two digits: 8, 7, 6 become 08, 07, 06, while a year such as 2021 stays whole.
 */
const padded = (...values: number[]) => values.map(twoDigits);

function timeText({ year, month, day, hour, minute, second }: MeshEvents['onTimeStatus']) {
  const time = padded(hour, minute, second).join(':');
  return year < FIRST_TRUE_YEAR ? `${time}(${I18n.t('time_mode')})` : `${padded(year, month, day).join('-')} ${time}`;
}

/**
 * The same limit applies to when the charge was heard: a time of 0 gives 85%, one in 2024 gives
 * 80(2024-03-05 08:07:06).
 */
const chargeText = ({ percent, heardAt }: { percent: number; heardAt: number }) =>
  BleUtil.formatDateByDateGetYear(heardAt) < FIRST_TRUE_YEAR
    ? percentText(percent)
    : `${percent}(${BleUtil.formatDateByDate(heardAt)})`;

type State = { electricity: string; timeTxt: string; isAskingToDelete: boolean };

/** A battery controller. It sleeps, so that its charge and the time come from the lamps around it. */
export class OrvineTimer extends Screen<Routes['OrvineTimer'], State> {
  state: State = { electricity: '', timeTxt: '', isAskingToDelete: false };

  readonly waking = new Waking(this);

  /**
   * The listeners come before the questions, so that no answer can arrive unheard.
   */
  mounted() {
    this.listen(meshEvents, 'onTimeStatus', report => this.takeTime(report));
    this.listen(meshEvents, 'onBatteryCacheStatus', report => this.takeCharges(report));
    this.waking.start(this.params.btAddr, 'controller');
    // Several units may share one `controlId`; the set asks each address once.
    for (const btAddr of new Set(constant.ALL_DEVICES_UNITS.map(({ controlId }) => controlId))) {
      OrvineUtil.getTime(btAddr);
      OrvineUtil.getElectricity(btAddr);
    }
  }

  unmounted() {
    this.params.callback();
  }

  private takeTime(report: MeshEvents['onTimeStatus']) {
    LogUtil.updateLog(`获取时间${JSON.stringify(report)}`);
    const timeTxt = timeText(report);
    // Many units can answer with the same time; an unchanged text causes neither a second log line
    // nor a new render.
    if (timeTxt === this.state.timeTxt) return;
    LogUtil.updateLog(`时间timeTxt${timeTxt}`);
    this.setState({ timeTxt });
  }

  private takeCharges(report: MeshEvents['onBatteryCacheStatus']) {
    LogUtil.updateLog(`获取电量${JSON.stringify(report)}`);
    // One message can carry the charges of several controllers. If this one isn't among them, the
    // last known charge stays.
    const own = OrvineUtil.readElectricity(report.data).find(({ btAddr }) => btAddr === this.params.btAddr);
    if (own) this.setState({ electricity: chargeText(own) });
  }

  private get device() {
    const { btAddr, pid, cid } = this.params;
    return { btAddr, pid, cid };
  }

  openGroups = () => {
    if (this.waking.version) this.navigation.navigate('OrvineRemoteSelectGroup', this.device);
    else this.waking.needsAwake();
  };

  openFirmware = () => {
    const { version } = this.waking;
    // Under this flag a missing version ends the tap silently, without the prompt to wake the
    // controller, and the demo home never gets to the firmware.
    if (constant.IS_THEME_IMAGE_LOCAL && (!version || isDemo())) return;
    if (version) this.navigation.navigate('Firmware', { ...this.device, version });
    else this.waking.needsAwake();
  };

  get canDelete() {
    return !isDemo();
  }

  askToDelete = async () => {
    // `mayChangeHome` is asked only outside the demo, and the question opens only after it agrees.
    if (this.canDelete && (await mayChangeHome())) this.setState({ isAskingToDelete: true });
  };

  closeQuestion = () => this.setState({ isAskingToDelete: false });

  /** Only the home forgets it: it stays in the network, and a search finds it again. */
  delete = () => {
    if (!currentNet()) return;
    editNet(({ devices }) => {
      const place = devices.findIndex(({ btAddr }) => btAddr === this.params.btAddr);
      // Without the check, `splice(-1, 1)` would remove the last device of the home when the
      // controller isn't in it.
      if (place !== -1) devices.splice(place, 1);
    });
    this.closeQuestion();
    toastShort(I18n.t('toast17'));
    this.navigation.goBack();
  };
}
