/*
 * Lets a sun-tracking light be turned by hand, and keeps what it reports in step with what the
 * user chooses. All answers come as one event, and take sorts them by their first byte into the
 * device values. Angles are sent directly while a slider moves, with turn for each move and stop
 * at the end. Run mode and speed go through LiveChanges with a write that can ask the light for
 * its answer.
 */
import { appEvents } from '../../../core/events';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { within } from '../../../core/within';
import { heldWrite } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import type { Bytes } from '../../../platform/mesh/contract';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { LiveChanges } from '../../common/writes/LiveChanges';

/** The two motors: their numbers, how many degrees they turn, and their messages. */
export const axes = {
  horizontal: { motor: 0, max: 300, ask: LightUtil.getChaseHAngle, turn: LightUtil.setChaseHAngle },
  pitch: { motor: 1, max: 90, ask: LightUtil.getChasePAngle, turn: LightUtil.setChasePAngle },
};

export type Axis = keyof typeof axes;

/** Of the horizontal motor, whose speeds count from 1. */
export const TOP_SPEED = 20;

/**
 * The angles go by the names of the axes, so one piece of code can read, choose and release either
 * of them.
 */
type Values = Record<Axis | 'speed', number> & { isManual: boolean };

type State = {
  isChoosingSpeed: boolean;
  /** What was started here, until the light is told something else. */
  specialMode?: number;
};

/** Turns a sun-tracking light by hand. Everything is sent at once. */
export class ChaseManualSetting extends Screen<Routes['ChaseManualSetting'], State> {
  state: State = { isChoosingSpeed: false };

  readonly values = new DeviceValues<Values>(this);
  private readonly changes = new LiveChanges(this.values);

  private readonly btAddr = this.params.btAddr;

  mounted() {
    // Listens before the requests below go out, so that no answer is missed.
    hearDevice(this, this.btAddr, appEvents, { light_chase_setting: ({ data }) => this.take(data) });
    LightUtil.getChaseRunMode(this.btAddr);
    for (const { ask } of Object.values(axes)) ask(this.btAddr);
    LightUtil.getHorizontalMotorSpeed(this.btAddr);
  }

  private take(data: Bytes) {
    // The run mode has a reader of its own and is dealt with first; the answers below each carry
    // one number.
    if (data[0] === LightUtil.RUN_MODE_RET) return this.values.read(LightUtil.readRunMode(data));
    const number = LightUtil.readChaseNumber(data);
    if (number === undefined) return;
    // Keeps a reported angle on the slider: a horizontal 320 is shown as 300.
    const readAngle = (axis: Axis) => this.values.read({ [axis]: Math.min(number, axes[axis].max) });
    switch (data[0]) {
      case LightUtil.HORIZONTAL_ANGLE_RET:
        return readAngle('horizontal');
      case LightUtil.PITCH_ANGLE_RET:
        return readAngle('pitch');
      case LightUtil.HORIZONTAL_MOTOR_SPEED_RET:
        return this.values.read({ speed: number });
    }
  }

  setManual = (isManual: boolean) => {
    const { btAddr } = this;
    const write = heldWrite(btAddr, isManual, {
      tell: () => LightUtil.setChaseRunMode(btAddr, isManual),
      ask: () => LightUtil.getChaseRunMode(btAddr),
      answer: 'light_chase_setting',
      // Other answers arrive under the same event. Undefined marks them as no answer to this
      // write, so a reported angle can't be taken for the run mode.
      read: ({ data }) => (data[0] === LightUtil.RUN_MODE_RET ? LightUtil.readRunMode(data)?.isManual : undefined),
    });
    this.changes.make({ isManual }, write);
    this.setState({ specialMode: undefined });
  };

  /**
   * Sends without asking back. The value stays the user's choice until stop releases it.
   */
  turn(axis: Axis, degrees: number) {
    axes[axis].turn(this.btAddr, degrees);
    this.values.choose({ [axis]: degrees });
    this.setState({ specialMode: undefined });
  }

  /** The slider stays until the light has told where the motor stopped. */
  stop(axis: Axis) {
    LightUtil.setChaseStopAngle(this.btAddr, axes[axis].motor);
    // Asked after the stop, as the motor may not have reached the angle that was last chosen.
    axes[axis].ask(this.btAddr);
    // Enters the chosen angle as though the light had told it, before the choice is released.
    // Otherwise the slider could fall back to an older reading.
    this.values.read({ [axis]: this.values.now[axis] });
    this.values.release(axis);
  }

  startSpecialMode = (specialMode: number) => {
    LightUtil.setChaseSpecialMode(this.btAddr, specialMode);
    this.setState({ specialMode });
  };

  /** Where the wheel opens: a light may tell a speed that it doesn't offer. */
  get nearestSpeed() {
    // An unknown speed opens the wheel at 1, a reported 0 also at 1, and a reported 25 at 20.
    return within(this.values.now.speed ?? 1, [1, TOP_SPEED]);
  }

  setSpeed(speed: number) {
    const { btAddr } = this;
    const write = heldWrite(btAddr, speed, {
      tell: () => LightUtil.setHorizontalMotorSpeed(btAddr, speed),
      ask: () => LightUtil.getHorizontalMotorSpeed(btAddr),
      answer: 'light_chase_setting',
      // The first byte has to be checked, because the answers with angles carry a number too and
      // would pass for a speed.
      read: ({ data }) =>
        data[0] === LightUtil.HORIZONTAL_MOTOR_SPEED_RET ? LightUtil.readChaseNumber(data) : undefined,
    });
    this.changes.make({ speed }, write);
    // Closes the choice at once, without waiting for the light to confirm the speed.
    this.setState({ isChoosingSpeed: false });
  }
}
