/*
 * Joins two sources into one set of values: the light, which the inherited state holds, and the
 * motor angles, which are kept here. Reports of the watched head and commands sent from here both
 * pass through showAngles, so the screen shows a new angle at once and a later report corrects it.
 * Light goes out through shine, except for a plain level, and motors through move or the reset
 * calls. Copy and paste meet in the stored preset, which carries values from one head to another.
 */
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { robotPreset } from '../../../core/stored';
import { within } from '../../../core/within';
import { type Motor, RobotUtil } from '../../../devices/lamps/RobotUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { findUnit } from '../../../mesh/units/lookups';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { meshEvents } from '../../../platform/mesh';
import { ColorControl } from '../../colour/ColorControl';
import { FINAL } from '../../colour/lamp';
import type { Reading } from '../../colour/reading';
import { hearDevice } from '../../common/reading/hearDevice';
import { type HeadValue, headValues, KELVIN_STEP } from './headValues';

const { DELTA_UV, UNIT0, ROBOT_CID } = constant;

type Angles = { [Name in Motor]?: number };

/** Where a reset leaves the motors, in the order in which they are told. */
const START: Required<Angles> = { focalLength: 15, robotLevel: 0, swing: 0 };
/**
 * The keys keep the order in which START lists them, so reset and paste both tell focal length,
 * robotLevel and swing in turn.
 */
const MOTORS = Object.keys(START) as Motor[];

/** The answer to a ping counts the motors from 1. */
const FIRST_PINGED = 1;

const inRange = (name: HeadValue, value: number) => within(value, headValues[name].range);

/** Controls the light and the three motors of a light head, or of all in a group or room. */
export class RobotColorControl extends ColorControl {
  /** The light is the first unit, whichever the caller names. */
  protected target = { ...this.params, unitIndex: UNIT0 };

  /** The one head whose motors are shown. */
  private watched = '';
  /**
   * Lies outside the state, so a change needs a redraw. A missing motor is one whose angle isn't
   * known yet.
   */
  private angles: Angles = {};

  /**
   * Both listeners stand before super.mounted() runs, so that nothing it sets off is answered
   * unheard.
   */
  mounted() {
    // The address is passed as a function because it is still empty here; askMore fills it in
    // later.
    hearDevice(this, () => this.watched, appEvents, {
      get_robot_data: ({ data }) => this.showAngles(RobotUtil.readMotors(data)),
    });
    this.listen(meshEvents, 'onPingStatusVendorHandler', ({ type, companyId, btAddrStr, data }) => {
      const isOfHead = type === ProfileConstant.PING_STATUS_TYPE_VENDOR && companyId === ROBOT_CID;
      if (isOfHead && btAddrStr === this.watched) this.showAngles(RobotUtil.readMotors(data, FIRST_PINGED));
    });
    super.mounted();
  }

  protected askMore({ devices }: Reading) {
    // Further readings keep the first choice, so the angles shown don't switch from one head to
    // another.
    if (this.watched) return;
    // Prefers the first device whose first unit carries ROBOT_CID, and otherwise takes the first
    // of the list.
    this.watched = devices.find(btAddr => findUnit(btAddr, UNIT0)?.cid === ROBOT_CID) ?? devices[0];
    MeshUtil.pingSingleDevice(this.watched);
  }

  protected shownTemperature(raw: number) {
    return KELVIN_STEP * BleUtil.level2PercentRobot(raw);
  }

  private showAngles(angles: Angles) {
    // A report may hold one motor only. Merging a swing of 15 into a robotLevel of 90 keeps both.
    this.angles = { ...this.angles, ...angles };
    this.redraw();
  }

  /** Without those that the head hasn't told. */
  get values(): { [Name in HeadValue]?: number } {
    const { level } = this.state;
    // Angles may arrive before the light does, so they are given without level and temperature
    // until the level is known.
    return level === undefined ? this.angles : { level, temperature: this.temperature, ...this.angles };
  }

  /** Motors are told only where they are to stop. */
  set(name: HeadValue, value: number, type: number) {
    const { level } = this.state;
    if (name === 'level') return this.setLevel(value, type);
    // Level and temperature go out together, so without a known level there is nothing that could
    // be sent.
    if (name === 'temperature') return level === undefined ? undefined : this.shine(level, value, type);
    if (type === FINAL) this.move(name, value);
  }

  private shine(level: number, kelvin: number, type: number) {
    const [warmest, coldest] = headValues.temperature.range;
    this.touched();
    // The lamp takes the place within the range in percent: 4400 K is 1700 of 3300 above the
    // warmest, about 51.5.
    this.lamp.warmth(level, (100 * (kelvin - warmest)) / (coldest - warmest), type);
    // The state holds the raw scale, which shownTemperature turns back into kelvin; 4400 K goes in
    // as 44.
    const temperature = Math.round(BleUtil.percentToLevelRobot(kelvin / KELVIN_STEP));
    this.take({ level, onOff: level > 0, isColoured: false, white: { temperature, deltaUv: DELTA_UV } });
  }

  private move(motor: Motor, degrees: number) {
    const { controlId, isGroup } = this.target;
    if (isGroup) RobotUtil.setGroupData(controlId, motor, degrees);
    else RobotUtil.setData(String(controlId), motor, degrees);
    this.showAngles({ [motor]: degrees });
  }

  /** Puts the light out, and has the motors find their start. */
  reset = () => {
    const { controlId, isGroup } = this.target;
    const { temperature } = this.values;
    // The temperature is known only together with the level. Where it is, it is sent along and so
    // survives the reset.
    if (temperature === undefined) this.lamp.level(0, FINAL);
    else this.shine(0, temperature, FINAL);
    for (const motor of MOTORS) {
      if (isGroup) RobotUtil.resetGroupData(controlId, motor);
      else RobotUtil.resetData(String(controlId), motor);
    }
    this.showAngles(START);
  };

  copy = () => {
    const { level, temperature } = this.values;
    if (level === undefined || temperature === undefined) return;
    // Stored in hundreds of kelvin, 4400 as 44; paste multiplies again. Unknown motors are left
    // out, and paste then doesn't move them.
    robotPreset.write({ level, temperature: temperature / KELVIN_STEP, ...this.angles });
  };

  paste = () => {
    const preset = robotPreset.read();
    if (!preset) return;
    // The preset may hold values outside the ranges of a head, so each is brought to the nearest
    // limit before it is sent.
    this.shine(inRange('level', preset.level), inRange('temperature', KELVIN_STEP * preset.temperature), FINAL);
    for (const motor of MOTORS) {
      const degrees = preset[motor];
      if (degrees !== undefined) this.move(motor, inRange(motor, degrees));
    }
    toastShort(I18n.t('toast28'));
  };
}
