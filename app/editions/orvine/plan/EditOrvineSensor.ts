/*
 * Shows and writes the day plan, the motion and daylight sensors and the highest output of a lamp,
 * or of a group read through one of its lamps. Answers come in through `form`, which keeps what
 * was told apart from what was chosen; the rows show both together. Moving the output is tried on
 * the lamps at once and undone on leaving, unless it was saved. Save first checks that the plan is
 * complete and its times are sound, then runs the steps that write it, and hands the result to the
 * caller. The periods are either starting times or lengths, fixed when the screen opens.
 */
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import type { OrvineOption, OrvineSensorConfig } from '../../../core/screen/routeTypes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { deviceWrite } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { TextKey } from '../../../i18n/en';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { sourceAddress } from '../../../mesh/vendor/source';
import { meshEvents } from '../../../platform/mesh';
import { type Step, textOf } from '../../../screens/common/reading/DeviceValues';
import { hearDevice } from '../../../screens/common/reading/hearDevice';
import { LampSensorForm } from '../../../screens/common/sensing/LampSensorForm';
import { sensorExchange } from '../../../screens/common/sensing/lampSensorWrites';
import { percentOf } from '../../../screens/common/sensing/sensorCodec';
import { when } from '../../../screens/common/sensing/sensorWrites';
import { LevelRange } from '../../../screens/common/settings/LevelRange';
import { card, switchRow, valueRow } from '../../../screens/common/settings/settingRows';
import {
  configOf,
  type DayPlan,
  hasSoundTimes,
  type PlanTime,
  type PlanValue,
  proposedPlan,
  readPlan,
  restOfDay,
} from './dayPlan';
import { isTime, lengthText, MOTION_VALUES, PHOTOCELL_VALUES, planOptions, planTimes, slotText } from './planValues';

// A sensor that is off reports no sensitivity: these are offered for when it is switched on.
const USUAL_DETECTION_PERCENT = 50;
/**
 * The lamp counts in tens, so 10 is shown as 100 Lux.
 */
const USUAL_TENS_OF_LUX = 10;

const { SENSOR_PROPERTY_LUMINANCE, SENSOR_PROPERTY_MOTION } = constant;

/** All but the output. */
const SENSING = ['motionFlag', 'photoFlag', ...MOTION_VALUES, ...PHOTOCELL_VALUES] as const;

type State = {
  /** The time that is being set on the wheels. */
  turning?: PlanTime;
  /** What Save has asked for. These rows show also while their sensor is off. */
  askedFor: readonly PlanValue[];
};

/** The day plan, the sensors and the output of a lamp, or of the lamps of a group. */
export class EditOrvineSensor extends Screen<Routes['EditOrvineSensor'], State> {
  state: State = { askedFor: [] };

  /**
   * True when periods start by the clock. False when they are lengths that follow one another, and
   * the third takes what is left.
   */
  private readonly followsClock = this.params.updateOnOff;
  private readonly target = { ...this.params, index: this.params.unitIndex };
  private readonly range = new LevelRange(this.target);

  readonly form: LampSensorForm<DayPlan> = new LampSensorForm<DayPlan>(this, this.params, {
    prefersOwnMember: true,
    // The range counts as answered whatever it holds, because its value is picked up by the
    // listener in `mounted`. The time of day is requested only from a shared lamp, and no answer
    // to it is awaited.
    questions: lamp => [
      deviceWrite(
        lamp.btAddr,
        () => MeshUtil.lightnessRangeGet(lamp.btAddr, lamp.unitIndex),
        'onLightnessRangeChanged',
        () => true,
      ),
      sensorExchange(lamp, SENSOR_PROPERTY_LUMINANCE),
      sensorExchange(lamp, SENSOR_PROPERTY_MOTION),
      ...when(lamp.isShared, { send: () => OrvineUtil.getDayTime(lamp.btAddr) }),
    ],
    steps: report => {
      // A report from another lamp adds no values. Without this check the plan of a lamp that
      // answers late or elsewhere would replace what is shown for this one.
      if (sourceAddress(report) !== this.form.lamp?.btAddr) return {};
      this.propose(proposedPlan(report, this.followsClock));
      return readPlan(report, this.followsClock);
    },
    motion: ({ isOn, sensitivity }) => {
      const detectionArea = percentOf(sensitivity) || USUAL_DETECTION_PERCENT;
      // A sensor that is on with no sensitivity would show 50 % without the lamp holding it.
      // Proposing the value makes Save send it. For a sensor that is off, it is only shown.
      if (isOn && percentOf(sensitivity) === 0) this.propose({ detectionArea });
      return { motionFlag: isOn, detectionArea };
    },
    daylight: ({ isOn, sensitivity }) => {
      // The limit is in the low byte. A lamp may use the high byte for something of its own:
      // 0x320a gives 10.
      const luxMin = sensitivity & 0xff || USUAL_TENS_OF_LUX;
      if (isOn && (sensitivity & 0xff) === 0) this.propose({ luxMin });
      return { photoFlag: isOn, luxMin };
    },
  });

  /** What is on show and isn't in the lamp goes out with Save. What the user has chosen counts before it. */
  private propose(values: Partial<DayPlan>) {
    // The later spread wins, so a proposal never replaces a choice: with 30 chosen and 10
    // proposed, 30 stays. Choosing the rest marks it for Save.
    this.form.choose({ ...values, ...this.form.asChosen });
  }

  mounted() {
    MeshUtil.syncTime();
    // Listening starts before `open` asks anything, so that no answer is missed. The address is
    // given as a function because it has to be looked up as the form settles on a lamp.
    hearDevice(this, () => this.form.lamp?.btAddr ?? '', meshEvents, {
      onLightnessRangeChanged: range => {
        // `hear` decides whether this is the lamp's own range. The answer to a preview must not
        // count as such, or going back would restore the preview.
        if (this.range.hear(range)) this.form.read({ maxBrightness: percentOf(range.max) });
      },
    });
    this.form.open();
  }

  unmounted() {
    this.range.putBack();
  }

  cards() {
    return [
      this.sensorCard('motion', 'motionFlag', MOTION_VALUES),
      this.sensorCard('light_sensitive', 'photoFlag', PHOTOCELL_VALUES),
      card([
        !constant.IS_THEME_IMAGE_LOCAL && {
          kind: 'level',
          label: 'orvine_output_setting',
          percent: this.form.now.maxBrightness,
          isDisabled: !this.range.isKnown,
          set: this.setOutput,
        },
      ]),
    ];
  }

  private sensorCard(label: TextKey, flag: 'motionFlag' | 'photoFlag', values: readonly PlanValue[]) {
    const isOn = this.form.now[flag];
    // Rows of a sensor that is off are hidden, except those Save has asked for. One sensor alone
    // needs the other's times and levels too, and the user must be able to reach them.
    const shown = values.filter(name => isOn || this.state.askedFor.includes(name));
    return card([
      switchRow(label, isOn, on => this.form.choose({ [flag]: on })),
      ...shown.map(name => (isTime(name) ? this.timeRow(name) : this.optionRow(name))),
    ]);
  }

  labelOf(name: PlanValue) {
    if (!isTime(name)) return planOptions[name].title;
    // A time that has no name as a length goes by the name of its start in both modes.
    const { start, length = start } = planTimes[name];
    return this.followsClock ? start : length;
  }

  private isLength = (name: PlanTime) => !this.followsClock && planTimes[name].length !== undefined;

  /** It takes what the other periods leave of the day. */
  private isRest = (name: PlanValue) => !this.followsClock && name === 't3StartTime';

  private timeRow(name: PlanTime) {
    const { now } = this.form;
    const label = this.labelOf(name);
    if (this.isRest(name)) {
      // The rest of the day stays blank while neither of the other periods is known, since a
      // number there would look like something the lamp has told. The row gets no action, as it
      // can't be set.
      const isKnown = now.t1StartTime !== undefined || now.t2StartTime !== undefined;
      return valueRow(label, isKnown ? lengthText(restOfDay(now)) : '');
    }
    const text = textOf(now[name], this.isLength(name) ? lengthText : slotText);
    return valueRow(label, text, () => this.setState({ turning: name }));
  }

  private optionRow(type: OrvineOption) {
    const { title, text } = planOptions[type];
    const model = this.form.now[type];
    return valueRow(title, textOf(model, text), () =>
      this.navigation.navigate('EditOrvineSensorSetting', {
        type,
        model,
        callback: choice => this.form.choose({ [type]: choice?.value }),
      }),
    );
  }

  setTime(name: PlanTime, slots: number) {
    // Periods of 72 and 72 slots fill the 144 of the day and leave nothing for the third, so the
    // value is refused and the wheels stay open. Starting times by the clock aren't checked here
    // but in `save`.
    if (this.isLength(name) && restOfDay({ ...this.form.now, [name]: slots }) <= 0) {
      return toastShort(I18n.t('orvine_toast1'));
    }
    this.form.choose({ [name]: slots });
    this.closeWheels();
  }

  closeWheels = () => this.setState({ turning: undefined });

  /** Under a moving finger the lamps don't go out. */
  private setOutput = (percent: number, isFinal: boolean) => {
    const maxBrightness = isFinal ? percent : Math.max(1, percent);
    this.range.preview(maxBrightness, true);
    // The preview reaches the lamps at once; the choice is what makes Save keep it.
    this.form.choose({ maxBrightness });
  };

  /** One message holds the times and levels of both sensors, so that either needs them all. */
  private lacking() {
    const { now } = this.form;
    const { motionFlag, photoFlag } = now;
    // With both sensors off no plan is sent, so nothing can be missing.
    if (!motionFlag && !photoFlag) return [];
    // Sensitivity and daylight limit are needed only for a sensor that is on; other values are
    // needed for either, except the third length, which is worked out. The order of the list
    // matters: `save` names its first entry.
    const isNeeded = (name: PlanValue) =>
      name === 'detectionArea' ? motionFlag : name === 'luxMin' ? photoFlag : !this.isRest(name);
    return [...MOTION_VALUES, ...PHOTOCELL_VALUES].filter(name => now[name] === undefined && isNeeded(name));
  }

  save = async () => {
    if (isDemo()) return this.navigation.goBack();
    const { now, asChosen } = this.form;
    // Gaps and wrong times stop Save only when something about sensing was changed. A change of
    // the output alone goes out even if the plan isn't known.
    const isSensingChosen = SENSING.some(name => name in asChosen);
    const lacking = this.lacking();
    if (isSensingChosen && lacking.length > 0) {
      this.setState({ askedFor: lacking });
      // Asks the lamp once more, so that the gaps may fill without the user choosing each value.
      this.form.askAgain();
      return toastShort(`${I18n.t('toast9')}: ${I18n.t(this.labelOf(lacking[0])).trim()}`);
    }
    if (isSensingChosen && !hasSoundTimes(now, this.followsClock)) return toastShort(I18n.t('orvine_toast1'));

    const config = configOf(now, this.followsClock);
    if (!(await this.form.save(this, this.steps(config)))) return;
    // Other lamps are offered no more than is known of this one
    if (lacking.length === 0 && Object.keys(now).length > 0) this.params.callback(config);
    // Some lamps may have missed the write even though the others took it. The screen then stays,
    // so that another Save can reach them.
    if (!this.form.isIncomplete) this.navigation.goBack();
  };

  /**
   * Each step names in `of` the values that it writes. A flag that is undefined was neither told
   * nor chosen, and its step is left out; otherwise the default of `false` in `sense` would switch
   * off a sensor nobody touched.
   */
  private steps(config: OrvineSensorConfig): Step<DayPlan>[] {
    const { form } = this;
    const { photoFlag, motionFlag, luminanceSensitivity, motionSensitivity, maxBrightness = 0 } = config;
    const sense = (property: number, isOn = false, sensitivity = 0) =>
      form.tell(lamps => lamps.setSensor(property, isOn, sensitivity));
    const daylight = () => sense(SENSOR_PROPERTY_LUMINANCE, photoFlag, luminanceSensitivity);
    const motion = () => sense(SENSOR_PROPERTY_MOTION, motionFlag, motionSensitivity);
    return [
      { of: ['maxBrightness'], write: () => this.range.save(maxBrightness, form.missed) },
      ...when(photoFlag !== undefined, { of: ['photoFlag', 'luxMin'], write: daylight } as const),
      ...when(motionFlag !== undefined, { of: ['motionFlag', 'detectionArea'], write: motion } as const),
      ...when(!!(photoFlag || motionFlag), { of: SENSING, write: () => form.tell(lamps => lamps.setDayPlan(config)) }),
    ];
  }
}
