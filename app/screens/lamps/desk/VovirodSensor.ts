import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { deviceWrite, replyWrite } from '../../../devices/confirmed';
import { VovirodUtil } from '../../../devices/lamps/VovirodUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { followHomePosition, type HomePosition, sunTimesAt } from '../../common/homePosition';
import { allDay } from '../../common/period/period';
import { askAll } from '../../common/reading/askAll';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { percentOf, readRules, type StepReport, word } from '../../common/sensing/sensorCodec';
import { writeAll } from '../../common/writes/writeAll';
import { type DeskSensing, dimsInOrder, type LampSensing, type LightSensing, sensingWrites } from './deskSensing';

const { UNIT0, SENSOR_PROPERTY_LUMINANCE, SENSOR_PROPERTY_MOTION } = constant;

const LIGHT_NAMES = ['up_light', 'down_light'] as const;

// What is shown where the lamp hasn't told otherwise. A light that motion doesn't drive has none of this to tell.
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
  /** The lamp tells its new settings one by one: they would pass for what it had before. */
  private isWriting = false;

  mounted() {
    const { btAddr } = this.params;
    followHomePosition(this, position => {
      this.position = position;
    });
    hearDevice(this, btAddr, meshEvents, {
      onSensorMotionActiveLimit: answer => {
        const rules = readRules(answer, { btAddr });
        if (rules && !this.isWriting) this.lamp.read({ period: rules[0]?.period ?? allDay });
      },
      onSensorMotionStepSettingChanged: report => this.isWriting || this.takeSteps(report),
      onSensorSettingChanged: ({ sensorProperty, onoff }) => {
        if (sensorProperty !== SENSOR_PROPERTY_MOTION && !this.isWriting) {
          this.lamp.read({ isLightSensor: onoff === 1 });
        }
      },
    });
    hearDevice(this, btAddr, appEvents, {
      vovirod_fyrdal_lux: ({ data }) =>
        this.setState({ luxLimit: VovirodUtil.readFyrdalLux(data) ?? this.state.luxLimit }),
    });

    this.ask();
  }

  private ask() {
    const { btAddr } = this.params;
    const askRules = () => MeshUtil.sensorMotionActiveLimitGet(btAddr, UNIT0);
    const askSwitch = (property: number) =>
      deviceWrite(
        btAddr,
        () => VovirodUtil.sensorGetOnOffByFyrdal(btAddr, UNIT0, property),
        'onSensorSettingChanged',
        ({ sensorProperty }) => sensorProperty === property,
      );
    askAll(this, [
      deviceWrite(btAddr, askRules, 'onSensorMotionActiveLimit', answer => !!readRules(answer, { btAddr })),
      ...this.lights.map((_, unit) =>
        deviceWrite(
          btAddr,
          () => MeshUtil.getSensorTimeAndLevelSetting(btAddr, unit),
          'onSensorMotionStepSettingChanged',
          ({ unitIndex }) => unitIndex === unit,
        ),
      ),
      replyWrite(btAddr, () => VovirodUtil.getFyrdalLux(btAddr), 'vovirod_fyrdal_lux'),
      askSwitch(SENSOR_PROPERTY_LUMINANCE),
      askSwitch(SENSOR_PROPERTY_MOTION),
    ]);
  }

  /** Every message overwrites several values at once. */
  private get isKnown() {
    const { isLightSensor, period } = this.lamp.asRead;
    const areLightsKnown = this.lights.every(({ asRead }) => asRead.isTicked !== undefined);
    return areLightsKnown && isLightSensor !== undefined && period !== undefined;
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
    if (!this.isKnown) {
      this.ask();
      return toastShort(I18n.t('lamp_unanswered'));
    }
    if (!shown.lights.every(dimsInOrder)) return toastLong(I18n.t('vovirod_tips1'));

    const changes = { lamp: this.lamp.changes, lights: this.lights.map(light => light.changes) };
    const writes = sensingWrites(this.params.btAddr, shown, changes, sunTimesAt(this.position));
    this.isWriting = true;
    const isTaken = await writeAll(this, writes);
    this.isWriting = false;
    if (isTaken) this.navigation.goBack();
  };
}
