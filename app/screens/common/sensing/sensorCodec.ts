import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { ControlState, SensorControlEntry } from '../../../core/home/homeTypes';
import { macAddress } from '../../../mesh/delivery';
import { int } from '../../../mesh/sending';
import type { MotionSteps } from '../../../mesh/settings/motionSteps';
import { DONE, VALUE } from '../../../mesh/vendor/replyStatus';
import type { AddressText, Bytes, MeshEvents } from '../../../platform/mesh/contract';
import { allDay, type DayPeriod, periodBetween, periodOfRule, windowOf } from '../period/period';

/** What sensors and their lamps keep: as the screens hold it, as it travels, and as the home stores it. */

const {
  CLIENT_CONTROL_TARGET_SINGLE: SINGLE,
  CLIENT_CONTROL_TARGET_MULTI: MULTI,
  ZQ_PROFILE_FUNCTION_ID_INVALID: NONE,
  ZQ_PROFILE_FUNCTION_ID_ONOFF: ONOFF,
  ZQ_PROFILE_FUNCTION_ID_LEVEL: LEVEL,
  ZQ_PROFILE_FUNCTION_ID_CTL: CTL,
  ZQ_PROFILE_FUNCTION_ID_HSL: HSL,
  ZQ_PROFILE_FUNCTION_ID_HSL1: HSL1,
} = constant;

/** One sensor of a device. */
export type SensorUnit = { btAddr: AddressText; unitIndex: number };

/** A unit by its address text and index, or a group or room by its id. */
export type Driven = { controlId: string | number; index: number; isGroup: boolean };

/** As a message holds it, in 16 bits. */
export const word = (value: number) => value & 0xffff;

export const percentOf = (level: number) => BleUtil.zqLevel2Percent(word(level));

// Sensitivity

/** The names of the levels 0 to 2. */
export const SENSITIVITY_NAMES = ['low', 'medium', 'high'] as const;
const SENSITIVITY_CODES = [6550, 32750, 65535];

export const sensitivityCode = (level = 0) => SENSITIVITY_CODES[level] ?? SENSITIVITY_CODES[0];

/** Whatever else a sensor reports counts as high. */
export const sensitivityLevel = (code: number) => {
  const level = SENSITIVITY_CODES.indexOf(word(code));
  return level === -1 ? SENSITIVITY_CODES.length - 1 : level;
};

// The control target: whom a sensor tells of motion

const TARGET_LENGTH = 7;

const padded = (bytes: Bytes) => [...bytes, ...Array<number>(Math.max(0, TARGET_LENGTH - bytes.length)).fill(0)];

/** A control target holds one unit, or groups and rooms. */
export const fitsControlTarget = (targets: readonly Driven[]) =>
  targets.length <= 1 || targets.every(({ isGroup }) => isGroup);

/** The last two arguments of `sensorControlSet`, for targets that fit. None clear it. */
export function controlTarget(targets: readonly Driven[]): [bytes: Bytes, kind: number] {
  const [first] = targets;
  if (!first) return [padded([]), SINGLE];
  if (!first.isGroup) return [[...macAddress(first.controlId), 1 << first.index], SINGLE];
  return [padded([targets.length, ...targets.map(({ controlId }) => int(controlId))]), MULTI];
}

/** A sensor without a target may answer with an error. Nothing for the answer to a write. */
export function readControlTarget(answer: MeshEvents['onClientControlTargetStatus']): Driven[] | undefined {
  const bytes = answer.controlTarget.map(byte => byte & 0xff);
  const status = answer.status & 0xff;
  if (status === DONE && bytes.some(Boolean)) return undefined;
  if (status !== VALUE || !bytes.some(Boolean)) return [];
  if (answer.controlType === MULTI) {
    return bytes.slice(1, 1 + bytes[0]).map(controlId => ({ controlId, index: 0, isGroup: true }));
  }
  if (answer.controlType !== SINGLE) return [];
  return [{ controlId: BleUtil.byte2HexStrInv(bytes), index: BleUtil.lowestBit(bytes[6] ?? 0), isGroup: false }];
}

// The first step: the light that a lamp gives at motion

export type StepLight = Pick<SensorControlEntry, 'func' | 'step1Level' | 'step1Para1' | 'step1Para2'>;

/** Without a second step the light is halved for a while before it goes out. */
export type Steps = StepLight & Pick<MotionSteps, 'step1Time' | 'offDuration'> & Partial<MotionSteps>;

export type StepReport = MeshEvents['onSensorMotionStepSettingChanged'];

const UNUSED = -1;

/** The lamp comes on as it last was. */
export const LAST_LIGHT: StepLight = { func: ONOFF, step1Level: 0, step1Para1: 0, step1Para2: 0 };

/** The lamp is given its light by what drives it. */
export const NO_LIGHT: StepLight = { ...LAST_LIGHT, func: NONE };

/** The light of a row whose `hue` is -1 unless it shows a colour, as far as its lamps can give it. */
export function stepLightOf(row: Partial<ControlState>): StepLight {
  const { isHsl, isCtl, isLevel, level = 0, hue = UNUSED, saturation = 0, temperature = 0 } = row;
  const lit = { ...LAST_LIGHT, step1Level: BleUtil.percent2Level(level) };
  if (isHsl && hue !== UNUSED) return { ...lit, func: HSL, step1Para1: hue, step1Para2: saturation };
  if (isHsl || isCtl) return { ...lit, func: CTL, step1Para1: temperature };
  return isLevel ? { ...lit, func: LEVEL } : lit;
}

export const reportedLight = ({ funcion, step1Level, step1Para1, step1Para2 }: StepReport): StepLight => ({
  func: funcion,
  step1Level,
  step1Para1,
  step1Para2,
});

/** What of the steps means something: of the first light only the values that its function has. */
export function readSteps(steps: MotionSteps) {
  const { enable, func, step1Level, step1Para1, step1Para2 } = steps;
  if (!enable) return { enable };
  const isColour = func === HSL || func === HSL1;
  return {
    enable,
    func: isColour ? HSL : func,
    ...(func !== NONE && { step1Level: percentOf(step1Level) }),
    ...((isColour || func === CTL) && { step1Para1: word(step1Para1) }),
    ...(isColour && { step1Para2: word(step1Para2) }),
    times: [steps.step1Time, steps.step2Time, steps.offDuration].map(word),
    levels: [steps.step2Level, steps.finalLevel].map(percentOf),
  };
}

/** The values of a row. Of `hue` and `temperature` the one that doesn't apply is -1. */
export function lightOfStep({ func, step1Level, step1Para1, step1Para2 }: StepLight): Partial<ControlState> {
  const level = percentOf(step1Level);
  if (func === HSL || func === HSL1) {
    return { level, hue: word(step1Para1), saturation: word(step1Para2), temperature: UNUSED };
  }
  return func === CTL ? { level, temperature: word(step1Para1), hue: UNUSED } : { level };
}

// Rules: when a sensor is heeded

/** A `luxLimit` of 0 is none. */
export type Rule = { period: DayPeriod; luxLimit: number };

/** Lamps without a rule always heed a sensor. */
export const NO_RULE: Rule = { period: allDay, luxLimit: 0 };

/**
 * Those that a unit keeps for a sensor; without an index, for any sensor of that device. A unit that keeps none may call
 * that an error. Nothing for a failed read.
 */
export function readRules(
  { status, limits }: MeshEvents['onSensorMotionActiveLimit'],
  { btAddr, unitIndex }: { btAddr: AddressText; unitIndex?: number },
): Rule[] | undefined {
  if (limits.length > 0 && (status & 0xff) !== VALUE) return undefined;
  return limits
    .filter(({ mac }) => BleUtil.byte2HexStrInv(mac) === btAddr)
    .filter(({ type }) => unitIndex === undefined || (type & 0xff) >> 4 === unitIndex)
    .map(rule => ({ period: periodOfRule(rule), luxLimit: rule.luxLimit }));
}

// The stored copy, from which a replaced lamp is set up again and the demo home is shown

/** What holds for all targets of a sensor. Times in seconds, the sensitivity as a level. */
export type Conditions = Rule & { offTime: number; interval: number; sensitivity?: number };

/** What a sensor begins with. */
export const BLANK = { ...NO_RULE, offTime: 0, interval: 0 };

type StoredTarget = Pick<SensorControlEntry, 'controlId' | 'isGroup' | 'index' | 'groups' | 'apperanceType'>;

export function controlEntry(target: StoredTarget, light: StepLight, conditions: Conditions): SensorControlEntry {
  const { offTime, interval, sensitivity, luxLimit, period } = conditions;
  const [startHour, startMin, endHour, endMin] = windowOf(period);
  return {
    ...target,
    ...light,
    step1Time: offTime,
    offDuration: interval,
    sensitivity: sensitivityCode(sensitivity),
    luxLimit,
    timeType: period.kind,
    ...{ startHour, startMin, endHour, endMin },
  };
}

/** Older records hold numbers as texts, and a word for "none". */
const whole = (value: number | string) => int(value) || 0;

export const conditionsOf = (entry: SensorControlEntry): Conditions => ({
  offTime: whole(entry.step1Time),
  interval: whole(entry.offDuration),
  sensitivity: Math.max(0, SENSITIVITY_CODES.indexOf(whole(entry.sensitivity))),
  luxLimit: whole(entry.luxLimit),
  period: {
    ...periodBetween(whole(entry.startHour), whole(entry.startMin), whole(entry.endHour), whole(entry.endMin)),
    kind: whole(entry.timeType),
  },
});

export const storedLight = (entry: SensorControlEntry): StepLight => ({
  func: whole(entry.func),
  step1Level: whole(entry.step1Level),
  step1Para1: whole(entry.step1Para1),
  step1Para2: whole(entry.step1Para2),
});
