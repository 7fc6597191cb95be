import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { pause } from '../../../devices/confirmed';
import { type Step, textOf } from '../../common/reading/DeviceValues';
import { LampSensorForm } from '../../common/sensing/LampSensorForm';
import { sensorExchange } from '../../common/sensing/lampSensorWrites';
import { LAST_LIGHT, percentOf } from '../../common/sensing/sensorCodec';
import { card, switchRow, valueRow } from '../../common/settings/settingRows';
import { take } from '../../common/writes/writeAll';
import { isLacking } from '../lacking';
import { type LampOption, lampOptions } from './lampOptions';

const { SENSOR_PROPERTY_MOTION: MOTION, SENSOR_PROPERTY_LUMINANCE: DAYLIGHT, ZQ_PROFILE_FUNCTION_ID_CTL } = constant;

type Values = Record<LampOption, number> & { motionFlag: boolean; photoFlag: boolean };

/** In percent; of a sensor that is switched on, and had none. */
const USUAL_SENSITIVITY = 50;
const PAUSE_MS = 500;

const STEP_LABELS = {
  holdTime: 'hold_time',
  standByDimLevel: 'stand_by_dim_level',
  standByPeriod: 'stand_by_period',
} as const;

/** The motion and daylight sensor of a lamp, or of the lamps of a group. */
export class EditZeltoSensor extends Screen<Routes['EditZeltoSensor']> {
  state = {};

  readonly form = new LampSensorForm<Values>(this, this.params, {
    prefersOwnMember: true,
    questions: lamp => [DAYLIGHT, MOTION].map(property => sensorExchange(lamp, property)),
    steps: ({ step1Time, step2Level, step2Time }) => ({
      holdTime: step1Time,
      standByDimLevel: percentOf(step2Level),
      standByPeriod: step2Time,
    }),
    // These lamps are switched off by making them blind.
    motion: ({ sensitivity }) => ({
      motionFlag: sensitivity > 0,
      detectionArea: percentOf(sensitivity) || USUAL_SENSITIVITY,
    }),
    daylight: ({ isOn, sensitivity }) => ({ photoFlag: isOn, daylightSensor: sensitivity }),
  });

  mounted() {
    this.form.open();
  }

  get title() {
    return I18n.t('sensor_setting');
  }

  cards() {
    const { form } = this;
    const { motionFlag, photoFlag } = form.now;
    return [
      card([
        switchRow('motion_on_off', motionFlag, isOn => this.switchMotion(isOn)),
        this.optionRow('holdTime'),
        this.optionRow('standByDimLevel'),
        this.optionRow('standByPeriod'),
        !!motionFlag && this.optionRow('detectionArea'),
      ]),
      card([
        this.optionRow('daylightSensor'),
        switchRow('daylight_priority', photoFlag, isOn => form.choose({ photoFlag: isOn })),
      ]),
    ];
  }

  private optionRow(type: LampOption) {
    const { title, text } = lampOptions[type];
    const model = this.form.now[type];
    return valueRow(title, textOf(model, text), () =>
      this.navigation.navigate('EditZeltoSensorSetting', {
        type,
        model,
        callback: choice => this.form.choose({ [type]: choice?.value }),
      }),
    );
  }

  private switchMotion(motionFlag: boolean) {
    // No choice of the user's: the lamp's answer may still replace it.
    if (this.form.now.detectionArea === undefined) this.form.read({ detectionArea: USUAL_SENSITIVITY });
    this.form.choose({ motionFlag });
  }

  save = async () => {
    if (isDemo()) return this.navigation.goBack();
    if (isLacking(this.form, STEP_LABELS)) return this.form.askAgain();
    if ((await this.form.save(this, this.steps())) && !this.form.isIncomplete) this.navigation.goBack();
  };

  private steps(): Step<Values>[] {
    const { now } = this.form;
    // Only a lamp that looks for motion offers a sensitivity
    const { motionFlag = true, detectionArea = USUAL_SENSITIVITY, photoFlag = false, daylightSensor = 0 } = now;
    const { holdTime = 0, standByPeriod = 0, standByDimLevel = 0 } = now;
    const motion = motionFlag ? BleUtil.percent2Level(detectionArea) : 0;
    const times = { step1Time: holdTime, step2Time: standByPeriod, offDuration: 0 };
    const light = {
      ...LAST_LIGHT,
      func: ZQ_PROFILE_FUNCTION_ID_CTL,
      step2Level: BleUtil.percent2Level(standByDimLevel),
    };
    // The lamps need a moment between two messages
    const told = (write: Parameters<typeof this.form.tell>[0]) => async () =>
      (await this.form.tell(write)) && take(pause(PAUSE_MS));
    return [
      { of: ['motionFlag', 'detectionArea'], write: told(lamps => lamps.setSensitivity(MOTION, motion)) },
      { of: ['photoFlag'], write: told(lamps => lamps.setSensing(DAYLIGHT, photoFlag)) },
      { of: ['daylightSensor'], write: told(lamps => lamps.setSensitivity(DAYLIGHT, daylightSensor)) },
      {
        of: ['holdTime', 'standByDimLevel', 'standByPeriod'],
        write: told(lamps => lamps.setSteps({ ...light, ...times })),
      },
    ];
  }
}
