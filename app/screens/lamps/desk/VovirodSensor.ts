/*
 * Reads a desk lamp's sensing setup, lets the user change it, and writes it back on Save. On
 * mounting, the screen first listens and then asks the lamp; answers go into values as read, while
 * edits go in as choices on top. The getter shown lays both over the usual values, and is what
 * Save works from. Edits made on other screens come back through callbacks. Save goes through the
 * network check, the demo mode, the completeness of the answers and the order of the levels before
 * it writes.
 */
import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { deviceWrite } from '../../../devices/confirmed';
import { VovirodUtil } from '../../../devices/lamps/VovirodUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { followHomePosition, type HomePosition, sunTimesAt } from '../../common/homePosition';
import { allDay } from '../../common/period/period';
import { askAll } from '../../common/reading/askAll';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { percentOf, readRules, type StepReport } from '../../common/sensing/sensorCodec';
import {
  type DeskSensing,
  type DeskValues,
  dimsInOrder,
  type LightSensing,
  lightOf,
  ofUnit,
  stepsToSave,
} from './deskSensing';

const { UNIT0, SENSOR_PROPERTY_LUMINANCE, SENSOR_PROPERTY_MOTION } = constant;

/**
 * The position in this list is the unit index that the mesh messages use: 0 is the up light and 1
 * the down light.
 */
const LIGHT_NAMES = ['up_light', 'down_light'] as const;

// What is shown where the lamp hasn't told otherwise. A light that motion doesn't drive has none of this to tell.
const USUAL_LIGHT: LightSensing = { isTicked: false, level: 50, temperature: 50, time: 0, finalLevel: 0 };
/**
 * These fill the gaps in shown only; isKnown looks at asRead, so they don't count as told by the
 * lamp.
 */
const USUAL = {
  ...{ isLightSensor: false, isMotionSensor: false, interval: 0, period: allDay },
  ...ofUnit(0, USUAL_LIGHT),
  ...ofUnit(1, USUAL_LIGHT),
} as DeskValues;

type State = { luxLimit?: number; isSaving: boolean };

/** Sets up the motion and light sensing of a desk lamp. Nothing of it is written before "Save". */
export class VovirodSensor extends Screen<Routes['VovirodSensor'], State> {
  state: State = { isSaving: false };

  readonly values = new DeviceValues<DeskValues>(this);

  private position?: HomePosition;
  /**
   * Set when the screen closes, because save may still be waiting for the network check then.
   */
  private isOver = false;

  mounted() {
    const { btAddr } = this.params;
    followHomePosition(this, position => {
      this.position = position;
    });
    hearDevice(this, btAddr, meshEvents, {
      onSensorMotionActiveLimit: answer => {
        const rules = readRules(answer, { btAddr });
        // An answer without rules means no limit on the period, hence allDay.
        if (rules) this.values.read({ period: rules[0]?.period ?? allDay });
      },
      onSensorMotionStepSettingChanged: report => this.takeSteps(report),
      onSensorSettingChanged: ({ sensorProperty, onoff }) => {
        // A motion report is passed over here, since takeSteps works that switch out from the
        // ticks.
        if (sensorProperty !== SENSOR_PROPERTY_MOTION) this.values.read({ isLightSensor: onoff === 1 });
      },
    });
    hearDevice(this, btAddr, appEvents, {
      vovirod_fyrdal_lux: ({ data }) =>
        this.setState({ luxLimit: VovirodUtil.readFyrdalLux(data) ?? this.state.luxLimit }),
    });

    // Asked last, when the listeners above are ready for the answers.
    this.ask();
  }

  private ask() {
    const { btAddr } = this.params;
    const askRules = () => MeshUtil.sensorMotionActiveLimitGet(btAddr, UNIT0);
    // Both switches answer with the same event, so the property tells which question was answered.
    const askSwitch = (property: number) =>
      deviceWrite(
        btAddr,
        () => VovirodUtil.sensorGetOnOffByFyrdal(btAddr, UNIT0, property),
        'onSensorSettingChanged',
        ({ sensorProperty }) => sensorProperty === property,
      );
    askAll(this, [
      deviceWrite(btAddr, askRules, 'onSensorMotionActiveLimit', answer => !!readRules(answer, { btAddr })),
      ...LIGHT_NAMES.map((_, unit) =>
        deviceWrite(
          btAddr,
          () => MeshUtil.getSensorTimeAndLevelSetting(btAddr, unit),
          'onSensorMotionStepSettingChanged',
          ({ unitIndex }) => unitIndex === unit,
        ),
      ),
      deviceWrite(btAddr, () => VovirodUtil.getFyrdalLux(btAddr), 'vovirod_fyrdal_lux'),
      askSwitch(SENSOR_PROPERTY_LUMINANCE),
      askSwitch(SENSOR_PROPERTY_MOTION),
    ]);
  }

  /** Every message overwrites several values at once. */
  private get isKnown() {
    // The four stand for four messages: the light switch, the rules and one step report per light.
    // The measured limit is not waited for.
    const { isLightSensor, period, isTicked0, isTicked1 } = this.values.asRead;
    return [isLightSensor, period, isTicked0, isTicked1].every(value => value !== undefined);
  }

  unmounted() {
    this.isOver = true;
    // Sends the opening screen back to the unit that it was showing.
    this.params.callback(this.params.unitIndex);
  }

  /** A light that motion doesn't drive has only zeros to tell. */
  private takeSteps({ unitIndex, enable, ...report }: StepReport) {
    if (!(unitIndex in LIGHT_NAMES)) return;
    const isTicked = enable === 1;
    this.values.read(ofUnit(unitIndex, { isTicked }));
    const { isTicked0, isTicked1 } = this.values.asRead;
    // Needs the tick stored just above: motion sensing counts as on once either light is driven.
    this.values.read({ isMotionSensor: isTicked0 || isTicked1 });
    if (!isTicked) return;
    const light = {
      level: percentOf(report.step1Level),
      temperature: percentOf(report.step1Para1),
      time: report.step1Time,
      finalLevel: percentOf(report.finalLevel),
    };
    this.values.read({ ...ofUnit(unitIndex, light), interval: report.offDuration });
  }

  get shown(): DeskSensing {
    const values = { ...USUAL, ...this.values.now };
    return { ...values, lights: [lightOf(values, 0), lightOf(values, 1)] };
  }

  nameOf = (unit: number) => `${this.params.name}(${I18n.t(LIGHT_NAMES[unit])})`;

  chooseLight = (unit: number, light: Partial<LightSensing>) => this.values.choose(ofUnit(unit, light));

  /** The light for motion is chosen on the lamp itself. A mere look at one that motion drives already changes nothing. */
  editLight(unitIndex: number) {
    // Taken before the tick is set below, since the callback needs to know how the light stood
    // when it was opened.
    const { isTicked } = this.shown.lights[unitIndex];
    if (!isTicked) this.chooseLight(unitIndex, { isTicked: true });
    this.navigation.navigate('ColorControl', {
      controlId: this.params.btAddr,
      unitIndex,
      isGroup: false,
      name: this.nameOf(unitIndex),
      router: 'VovirodSensor',
      isHsl: false,
      callback: ({ level, temperature = -1, isTouched }) => {
        if (isTicked && !isTouched) return;
        // A temperature of 13100 becomes 20 percent; a missing or negative one becomes undefined.
        this.chooseLight(unitIndex, { level, temperature: temperature < 0 ? undefined : percentOf(temperature) });
      },
    });
  }

  editTime(unit: number) {
    this.navigation.navigate('EditVovirodSensorTime', {
      name: I18n.t('unmanned_time'),
      time: this.shown.lights[unit].time,
      callback: ({ time }) => this.chooseLight(unit, { time }),
    });
  }

  editFinalLevel(unit: number) {
    this.navigation.navigate('VovirodSelectLevel', {
      level: this.shown.lights[unit].finalLevel,
      callback: ({ level }) => this.chooseLight(unit, { finalLevel: level }),
    });
  }

  editInterval = () =>
    this.navigation.navigate('EditVovirodSensorTime', {
      name: I18n.t('trigger_time'),
      time: this.shown.interval,
      callback: ({ time }) => this.values.choose({ interval: time }),
    });

  save = async () => {
    if (this.state.isSaving) return;
    this.setState({ isSaving: true });
    const isOnline = await HttpUtils.getNetInfo();
    // The screen may have closed during the check; then nothing is set or written.
    if (this.isOver) return;
    this.setState({ isSaving: false });
    if (!isOnline) return toastShort(I18n.t('check_net'));
    if (isDemo()) return;

    // Read after the wait, so that edits made meanwhile are saved too.
    const { shown } = this;
    if (!this.isKnown) {
      // The questions go out again, and the user has to press Save once more.
      this.ask();
      return toastShort(I18n.t('lamp_unanswered'));
    }
    // For example, 21 falling to 10 is turned down, and 22 falling to 10 passes.
    if (!shown.lights.every(dimsInOrder)) return toastLong(I18n.t('vovirod_tips1'));

    const steps = stepsToSave(this.params.btAddr, shown, sunTimesAt(this.position));
    // The screen goes back only after a save that succeeded.
    if (await this.values.save(this, steps)) this.navigation.goBack();
  };
}
