import { formatDate } from '../../../core/ble/dates';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Ending } from '../../../core/Life';
import { UNKNOWN } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { lastPlace } from '../../../devices/lamps/sunTracker';
import { DONE } from '../../../mesh/vendor/replyStatus';
import type { Bytes } from '../../../platform/mesh/contract';
import { hearDevice } from '../../common/reading/hearDevice';

/** In degrees; unknown while the light hasn't found them. */
type Angles = { horizontal?: number; pitch?: number };
export type RunPoint = Angles & { minuteOfDay: number };

type State = {
  /** The light says that it runs its demonstration. */
  isDemo: boolean;
  angles?: Angles;
  /** Sunrise, noon and sunset. */
  plan: readonly RunPoint[];
  /** How far the demonstration that was started here is in its day, in percent. */
  progress?: number;
};

const DEMO_SPEED = 5;
/** So many seconds of the day pass in one of the demonstration. */
const QUICK_MOTION = 1600;
const WHOLE_DAY = 100;

/** How long one percent of the demonstration takes, in ms; not above 0 for a plan without a day. */
function stepTime([sunrise, , sunset]: readonly RunPoint[]) {
  const daySeconds = sunset ? 60 * (sunset.minuteOfDay - sunrise.minuteOfDay) : 0;
  return Math.trunc((1000 * daySeconds) / QUICK_MOTION / WHOLE_DAY);
}

/** Shows how a light follows the sun, and has it run through its day. */
export class ChaseSetting extends Screen<Routes['ChaseSetting'], State> {
  state: State = { isDemo: false, plan: [] };

  readonly currentTime = formatDate();
  readonly place = lastPlace()?.join(', ') ?? UNKNOWN;

  private readonly btAddr = String(this.params.controlId);
  private stopRing?: Ending;

  mounted() {
    hearDevice(this, this.btAddr, appEvents, { light_chase_setting: ({ data }) => this.take(data) });
    LightUtil.getChaseMode(this.btAddr);
    LightUtil.getRunStatus(this.btAddr);
    LightUtil.getDemoRunStatus(this.btAddr);
  }

  unmounted() {
    const { controlId, isGroup, callback } = this.params;
    callback?.({ controlId, isGroup });
  }

  private take(data: Bytes) {
    switch (data[0]) {
      case LightUtil.DEMO_RET:
        return this.takeDemo(data);
      case LightUtil.REAL_RUN_STATUS_RET:
        return this.setState({ angles: LightUtil.readRunStatus(data) ?? this.state.angles });
      case LightUtil.RUN_DATE_ANGLE_RET:
        return this.takePlan(data);
    }
  }

  private takeDemo(data: Bytes) {
    const demo = LightUtil.readChaseMode(data);
    if (demo) return this.setState({ isDemo: demo.isOn });
    const status = data[1] & 0xff;
    if (status !== DONE) return toastShort(`${I18n.t('switch_button_setting_error2')}${status}`);
    toastShort(I18n.t('toast28'));
    LightUtil.getChaseMode(this.btAddr);
  }

  private takePlan(data: Bytes) {
    const points = LightUtil.readRunPlan(data);
    if (!points) return;
    this.setState({
      plan: points.map(({ hour, minute, ...angles }) => ({ ...angles, minuteOfDay: 60 * hour + minute })),
    });
    this.turnRing(this.state.progress);
  }

  /** The ring only guesses where the light is, and starts each day anew as the light does. */
  private turnRing(progress: number | undefined) {
    this.stopRing?.();
    this.setState({ progress });
    const ms = stepTime(this.state.plan);
    if (progress === undefined || ms <= 0) return;
    this.stopRing = this.after(ms, () => this.turnRing(progress < WHOLE_DAY ? progress + 1 : 0));
  }

  /** The button follows what the light answers, and not the press. */
  toggleDemo = () => {
    const starts = !this.state.isDemo;
    if (starts) LightUtil.setLightLocation(this.btAddr);
    LightUtil.setChaseMode(this.btAddr, starts, DEMO_SPEED);
    this.turnRing(starts ? 0 : undefined);
  };

  reset = () => LightUtil.setChaseReset(this.btAddr);

  openMore = () => this.navigation.navigate('ChaseManualSetting', { btAddr: this.btAddr });
}
