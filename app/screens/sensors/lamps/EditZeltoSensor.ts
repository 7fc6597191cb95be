import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { Life } from '../../../core/Life';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { textOf } from '../../common/reading/DeviceValues';
import { LampSensorForm } from '../../common/sensing/LampSensorForm';
import { LAST_LIGHT, percentOf } from '../../common/sensing/sensorCodec';
import { card, switchRow, valueRow } from '../../common/settings/settingRows';
import { isLacking } from '../lacking';
import { type LampOption, lampOptions } from './lampOptions';

const { SENSOR_PROPERTY_MOTION: MOTION, SENSOR_PROPERTY_LUMINANCE: DAYLIGHT } = constant;

type Values = Record<LampOption, number> & { motionFlag: boolean; photoFlag: boolean };

/** In percent; of a sensor that is switched on, and had none. */
const USUAL_SENSITIVITY = 50;
const PAUSE_MS = 500;

const STEP_LABELS = {
  holdTime: 'hold_time',
  standByDimLevel: 'stand_by_dim_level',
  standByPeriod: 'stand_by_period',
} as const;

/** The first goes at once and the others after a pause each, also when the screen is gone, but not into another network. */
function sendPaced([first, ...others]: readonly (() => unknown)[]) {
  const sending = new Life();
  sending.listen(appEvents, 'join_mesh', () => sending.end());
  first();
  for (const [place, write] of others.entries()) sending.after((place + 1) * PAUSE_MS, write);
  sending.after(others.length * PAUSE_MS, () => sending.end());
}

/** The motion and daylight sensor of a lamp, or of the lamps of a group. */
export class EditZeltoSensor extends Screen<Routes['EditZeltoSensor']> {
  state = {};

  readonly form = new LampSensorForm<Values>(this, this.params, {
    prefersOwnMember: true,
    ask({ btAddr, unitIndex }) {
      MeshUtil.getSensorTimeAndLevelSetting(btAddr, unitIndex);
      MeshUtil.zeltoSensitivityGet(btAddr, unitIndex, DAYLIGHT);
      MeshUtil.zeltoSensitivityGet(btAddr, unitIndex, MOTION);
    },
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

  save = () => {
    if (isDemo()) return this.navigation.goBack();
    if (isLacking(this.form, STEP_LABELS)) return;
    const { lamps, now } = this.form;
    const { motionFlag, detectionArea = USUAL_SENSITIVITY, photoFlag, daylightSensor } = now;
    sendPaced([
      () =>
        motionFlag !== undefined && lamps.setSensitivity(MOTION, motionFlag ? BleUtil.percent2Level(detectionArea) : 0),
      () => photoFlag !== undefined && lamps.setSensing(DAYLIGHT, photoFlag),
      () => daylightSensor !== undefined && lamps.setSensitivity(DAYLIGHT, daylightSensor),
      () => this.sendSteps(now),
    ]);
    this.navigation.goBack();
  };

  private sendSteps({ holdTime, standByPeriod, standByDimLevel }: Partial<Values>) {
    if (holdTime === undefined || standByPeriod === undefined || standByDimLevel === undefined) return;
    this.form.lamps.setSteps({
      ...LAST_LIGHT,
      func: constant.ZQ_PROFILE_FUNCTION_ID_CTL,
      step1Time: holdTime,
      step2Time: standByPeriod,
      step2Level: BleUtil.percent2Level(standByDimLevel),
      offDuration: 0,
    });
  }
}
