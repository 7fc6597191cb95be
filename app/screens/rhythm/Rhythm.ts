import { Platform } from 'react-native';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import type { RhythmPoint } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import { clockText } from '../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../core/screen/routes';
import { toastShort } from '../../core/screen/ToastUtil';
import { FreshUIUtil } from '../../devices/sync/FreshUIUtil';
import { BEDTIME, SUNSET } from '../../mesh/rhythm/astro';
import type { SunRiseSet } from '../../mesh/rhythm/sunTimes';
import { ZiRuzUdi } from '../../platform/mesh';
import { withBedtimeOnly } from './points';
import { type EditorState, RhythmEditor } from './RhythmEditor';
import { RhythmUtil } from './RhythmUtil';

/** Edits a rhythm that follows the sun: only bedtime is set by hand, and nothing goes without the home's position. */
export class Rhythm extends RhythmEditor<Routes['Rhythm'], EditorState> {
  state: EditorState = { selected: 0 };

  /** Some lamps light differently by day and by night: for a preview their clock is set to where the point belongs. */
  private readonly goesByClock = is.isRhythmSetTime(this.params.pid, this.params.cid);
  private clockSide?: keyof SunRiseSet;
  private hasTested = false;

  mounted() {
    super.mounted();
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
  }

  unmounted() {
    if (this.hasTested) this.target.fastRun(false);
    const now = new Date();
    if (this.goesByClock) this.setClock(now.getHours(), now.getMinutes(), now.getSeconds());
  }

  protected positionKnown() {
    if (!this.params.isGroup && !isDemo()) this.askLamp();
    else if (this.load()) this.pointsRead();
  }

  protected pointsRead() {
    this.select(this.state.selected);
  }

  protected inForm(points: readonly RhythmPoint[]) {
    return withBedtimeOnly(points).map((point, at) => ({ ...point, flag: at === this.state.selected }));
  }

  protected hasTimeNode() {
    return constant.IS_SET_TIME_SWITCH || constant.QX_THEME_UID.includes(constant.THEME_UID);
  }

  protected mayWrite() {
    if (!this.state.position) toastShort(I18n.t('rhythm_toast1'));
    return this.state.position !== undefined;
  }

  protected copyDeclined() {
    FreshUIUtil.getAllDevicesStatus();
  }

  private setClock(hour: number, minute: number, second: number) {
    RhythmUtil.rhythmSetTime(String(this.params.controlId), this.params.unitIndex, hour, minute, second);
  }

  select(point: number) {
    const side = point < SUNSET ? 'sunRiseTime' : 'sunSetTime';
    if (this.goesByClock && side !== this.clockSide) {
      this.clockSide = side;
      const minutes = this.sun[side];
      this.setClock(Math.trunc(minutes / 60), minutes % 60, 0);
    }
    super.select(point);
  }

  setBedtime(minute: number) {
    this.close();
    this.change([[BEDTIME, { time: clockText(minute) }]]);
  }

  /** The lamp runs through its day in a minute. */
  test = async () => {
    if (!(await this.writeForTest())) return;
    this.hasTested = true;
    this.target.fastRun(true);
  };
}
