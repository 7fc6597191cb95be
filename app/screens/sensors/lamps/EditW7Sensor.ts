import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { secondsText } from '../../../core/durationText';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { dimRow } from '../../../devices/rowControl';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { type Step, textOf } from '../../common/reading/DeviceValues';
import { LampSensorForm } from '../../common/sensing/LampSensorForm';
import { sensorExchange } from '../../common/sensing/lampSensorWrites';
import { percentOf } from '../../common/sensing/sensorCodec';
import { when } from '../../common/sensing/sensorWrites';
import { card, type SettingRow, switchRow, valueRow } from '../../common/settings/settingRows';
import { SensorValue } from '../choosing/sensorValues';
import { isLacking } from '../lacking';

const { SENSOR_PROPERTY_MOTION: MOTION } = constant;
const { STEP1_TIME, STEP2_TIME } = SensorValue;

/** Times in seconds, levels in percent; `step1Para` is the colour temperature in the lamp's 16 bits. */
type Values = {
  motionFlag: boolean;
  step1Time: number;
  step1Level: number;
  step1Para: number;
  step2Time: number;
  step2Level: number;
};

const STEP_LABELS = {
  step1Time: 'step1_time',
  step1Level: 'step1_level',
  step2Time: 'step2_time',
  step2Level: 'step2_level',
} as const;

/** How a lamp with a motion sensor, or a group of them, answers motion: with one light for a time, then with another. */
export class EditW7Sensor extends Screen<Routes['EditW7Sensor']> {
  state = {};

  readonly form = new LampSensorForm<Values>(this, this.params, {
    questions: lamp => [
      ...when(
        this.params.isGroup,
        // Any of its lamps may tell the steps
        { send: () => MeshUtil.getSensorGroupTimeAndLevelSetting(this.params.controlId) },
        { send: () => MeshUtil.sensorMotionActiveLimitGet(lamp.btAddr, lamp.unitIndex) },
      ),
      sensorExchange(lamp, MOTION),
    ],
    steps: ({ step1Time, step1Level, step1Para1, step2Time, step2Level }) => ({
      step1Time,
      step1Level: percentOf(step1Level),
      step1Para: step1Para1,
      step2Time,
      step2Level: percentOf(step2Level),
    }),
    motion: ({ isOn }) => ({ motionFlag: isOn }),
  });

  mounted() {
    this.listen(appEvents, 'change_sensor_time', ({ router, time }) => {
      if (router === STEP1_TIME) this.form.choose({ step1Time: time });
      if (router === STEP2_TIME) this.form.choose({ step2Time: time });
    });
    this.form.open();
  }

  get title() {
    return constant.IS_THEME_IMAGE_LOCAL ? I18n.t('sensor_setting') : this.params.name;
  }

  cards() {
    const { motionFlag, step1Time, step1Level, step2Time, step2Level } = this.form.now;
    const steps: SettingRow[] = [
      valueRow('step1_time', textOf(step1Time, secondsText), () => this.chooseTime(STEP1_TIME, step1Time)),
      valueRow('step1_level', textOf(step1Level, percentText), this.chooseLight),
      valueRow('step2_time', textOf(step2Time, secondsText), () => this.chooseTime(STEP2_TIME, step2Time)),
      { kind: 'level', label: 'step2_level', percent: step2Level, set: this.dim },
    ];
    return [
      card([switchRow('on_off', motionFlag, isOn => this.form.choose({ motionFlag: isOn }))], 'motion_sensor'),
      card(motionFlag ? steps : []),
    ];
  }

  private chooseTime(router: number, time?: number) {
    const btAddr = String(this.params.controlId);
    const product = { pid: MeshUtil.getDevicePid(btAddr), cid: MeshUtil.getDeviceCid(btAddr) };
    this.navigation.navigate('EditSensorTime', { router, time, ...product });
  }

  private chooseLight = () =>
    this.navigation.navigate('ColorControl', {
      ...this.params,
      isHsl: false,
      router: 'EditW7Sensor',
      callback: ({ level, temperature }) =>
        this.form.choose({ step1Level: level, step1Para: temperature === -1 ? undefined : temperature }),
    });

  /** The lamps show the level while it is set. */
  private dim = (percent: number, isFinal: boolean) => {
    dimRow({ ...this.params, index: this.params.unitIndex }, percent, isFinal);
    if (isFinal) this.form.choose({ step2Level: percent });
  };

  save = async () => {
    if (isDemo()) return this.navigation.goBack();
    if (this.form.now.motionFlag && isLacking(this.form, STEP_LABELS)) return this.form.askAgain();
    if ((await this.form.save(this, this.steps())) && !this.form.isIncomplete) this.navigation.goBack();
  };

  private steps(): Step<Values>[] {
    const { form } = this;
    const {
      motionFlag = false,
      step1Time = 0,
      step1Level = 0,
      step1Para = 0,
      step2Time = 0,
      step2Level = 0,
    } = form.now;
    const lights = {
      func: constant.ZQ_PROFILE_FUNCTION_ID_CTL,
      step1Time,
      step1Level: BleUtil.percent2Level(step1Level),
      step1Para1: step1Para,
      step1Para2: 0,
      step2Time,
      step2Level: BleUtil.percent2Level(step2Level),
      offDuration: 0,
    };
    const sensing: Step<Values> = {
      of: ['motionFlag'],
      write: () => form.tell(lamps => lamps.setSensing(MOTION, motionFlag)),
    };
    // Whoever doesn't look for motion keeps the steps that it has
    if (!motionFlag) return [sensing];
    return [
      sensing,
      {
        of: ['step1Time', 'step1Level', 'step1Para', 'step2Time', 'step2Level'],
        write: () => form.tell(lamps => lamps.setSteps(lights)),
      },
    ];
  }
}
