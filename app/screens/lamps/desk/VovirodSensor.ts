import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { VovirodUtil } from '../../../devices/lamps/VovirodUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { followHomePosition, type HomePosition, sunTimesAt } from '../../common/homePosition';
import { allDay } from '../../common/period/period';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { percentOf, readRules, type StepReport, word } from '../../common/sensing/sensorCodec';
import { type DeskSensing, dimsInOrder, type LampSensing, type LightSensing, writeSensing } from './deskSensing';

const { UNIT0, SENSOR_PROPERTY_LUMINANCE, SENSOR_PROPERTY_MOTION } = constant;

const LIGHT_NAMES = ['up_light', 'down_light'] as const;

// What is shown, and saved, where the lamp hasn't told otherwise
const USUAL_LAMP: LampSensing = { isLightSensor: false, isMotionSensor: false, interval: 0, period: allDay };
const USUAL_LIGHT: LightSensing = { isTicked: false, level: 50, temperature: 50, time: 0, finalLevel: 0 };

type State = { luxLimit?: number; isSaving: boolean };

/** Sets up the motion and light sensing of a desk lamp. Nothing of it is written before "Save". */
export class VovirodSensor extends Screen<Routes['VovirodSensor'], State> {
  state: State = { isSaving: false };

  readonly lamp = new DeviceValues<LampSensing>(this);
  /** By the indexes of their units. */
  readonly lights = LIGHT_NAMES.map(() => new DeviceValues<LightSensing>(this));

  private position?: HomePosition;
  private isOver = false;

  mounted() {
    const { btAddr } = this.params;
    followHomePosition(this, position => {
      this.position = position;
    });
    hearDevice(this, btAddr, meshEvents, {
      onSensorMotionActiveLimit: answer => this.lamp.read({ period: readRules(answer, { btAddr })?.[0]?.period }),
      onSensorMotionStepSettingChanged: report => this.takeSteps(report),
      onSensorSettingChanged: ({ sensorProperty, onoff }) => {
        if (sensorProperty !== SENSOR_PROPERTY_MOTION) this.lamp.read({ isLightSensor: onoff === 1 });
      },
    });
    hearDevice(this, btAddr, appEvents, {
      vovirod_fyrdal_lux: ({ data }) =>
        this.setState({ luxLimit: VovirodUtil.readFyrdalLux(data) ?? this.state.luxLimit }),
    });

    MeshUtil.sensorMotionActiveLimitGet(btAddr, UNIT0);
    for (const unit of this.lights.keys()) MeshUtil.getSensorTimeAndLevelSetting(btAddr, unit);
    VovirodUtil.getFyrdalLux(btAddr);
    VovirodUtil.sensorGetOnOffByFyrdal(btAddr, UNIT0, SENSOR_PROPERTY_LUMINANCE);
    VovirodUtil.sensorGetOnOffByFyrdal(btAddr, UNIT0, SENSOR_PROPERTY_MOTION);
  }

  unmounted() {
    this.isOver = true;
    this.params.callback(this.params.unitIndex);
  }

  /** A light that motion doesn't drive has only zeros to tell. */
  private takeSteps(report: StepReport) {
    const light = this.lights[report.unitIndex];
    if (!light) return;
    const isTicked = report.enable === 1;
    light.read({ isTicked });
    this.lamp.read({ isMotionSensor: this.lights.some(({ asRead }) => asRead.isTicked) });
    if (!isTicked) return;
    light.read({
      level: percentOf(report.step1Level),
      temperature: percentOf(report.step1Para1),
      time: word(report.step1Time),
      finalLevel: percentOf(report.finalLevel),
    });
    this.lamp.read({ interval: word(report.offDuration) });
  }

  get shown(): DeskSensing {
    return { ...USUAL_LAMP, ...this.lamp.now, lights: this.lights.map(({ now }) => ({ ...USUAL_LIGHT, ...now })) };
  }

  nameOf = (unit: number) => `${this.params.name}(${I18n.t(LIGHT_NAMES[unit])})`;

  /** The light for motion is chosen on the lamp itself. */
  editLight(unitIndex: number) {
    const light = this.lights[unitIndex];
    light.choose({ isTicked: true });
    this.navigation.navigate('ColorControl', {
      controlId: this.params.btAddr,
      unitIndex,
      isGroup: false,
      name: this.nameOf(unitIndex),
      router: 'VovirodSensor',
      isHsl: false,
      callback: ({ level, temperature = -1 }) =>
        light.choose({ level, temperature: temperature < 0 ? undefined : percentOf(temperature) }),
    });
  }

  editTime(unit: number) {
    this.navigation.navigate('EditVovirodSensorTime', {
      name: I18n.t('unmanned_time'),
      time: this.shown.lights[unit].time,
      callback: ({ time }) => this.lights[unit].choose({ time }),
    });
  }

  editFinalLevel(unit: number) {
    this.navigation.navigate('VovirodSelectLevel', {
      level: this.shown.lights[unit].finalLevel,
      callback: ({ level }) => this.lights[unit].choose({ finalLevel: level }),
    });
  }

  editInterval = () =>
    this.navigation.navigate('EditVovirodSensorTime', {
      name: I18n.t('trigger_time'),
      time: this.shown.interval,
      callback: ({ time }) => this.lamp.choose({ interval: time }),
    });

  save = async () => {
    if (this.state.isSaving) return;
    this.setState({ isSaving: true });
    const isOnline = await HttpUtils.getNetInfo();
    if (this.isOver) return;
    this.setState({ isSaving: false });
    if (!isOnline) return toastShort(I18n.t('check_net'));
    if (isDemo()) return;

    const { shown } = this;
    if (!shown.lights.every(dimsInOrder)) return toastLong(I18n.t('vovirod_tips1'));
    writeSensing(this.params.btAddr, shown, sunTimesAt(this.position));
    this.navigation.goBack();
  };
}
