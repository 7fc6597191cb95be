import { BleUtil } from '../../../core/ble/BleUtil';
import type { OrvineOption, OrvineSensorConfig } from '../../../core/screen/routeTypes';
import type { StepReport } from '../../../screens/common/sensing/sensorCodec';

/**
 * A lamp's day has three periods, each with a level for rest and one for motion, and a window in which its photocell
 * acts. It travels in the message in which other lamps get their steps, two bytes to a number.
 */

/** Times of day and lengths are counted in slots. */
export const SLOT_MINUTES = 10;
export const SLOTS_AN_HOUR = 60 / SLOT_MINUTES;
export const SLOTS_A_DAY = 24 * SLOTS_AN_HOUR;

/** A lamp that doesn't follow the clock knows only how long its periods last: their times are lengths then. */
export type PlanTime = `t${1 | 2 | 3}StartTime` | 'luxStartTime' | 'luxEndTime';
export type PlanValue = PlanTime | OrvineOption;

/** Levels in percent, hold times in seconds, `luxMin` in tens of lux. */
export type DayPlan = Record<PlanValue | 'maxBrightness', number> & { motionFlag: boolean; photoFlag: boolean };

const pack = (high = 0, low = 0) => ((high & 0xff) << 8) | (low & 0xff);
const unpack = (packed: number) => [(packed >> 8) & 0xff, packed & 0xff];

/** Proposed in place of a plan that was made for the clock. */
const USUAL_LENGTHS = { t1StartTime: 6 * SLOTS_AN_HOUR, t2StartTime: 12 * SLOTS_AN_HOUR };

function readPeriods({ enable: first, funcion }: StepReport, followsClock: boolean): Partial<DayPlan> {
  const [second, third] = unpack(funcion);
  if (followsClock) return { t1StartTime: first, t2StartTime: second, t3StartTime: third };
  return first === 0 ? { t1StartTime: second, t2StartTime: third - second } : USUAL_LENGTHS;
}

export function readPlan(report: StepReport, followsClock: boolean): Partial<DayPlan> {
  const [t1TriggerLevel, t1NormalLevel] = unpack(report.step1Level);
  const [t2TriggerLevel, t2NormalLevel] = unpack(report.step1Para1);
  const [t3TriggerLevel, t3NormalLevel] = unpack(report.step1Para2);
  const [luxStartTime, luxEndTime] = unpack(report.step2Level);
  return {
    ...readPeriods(report, followsClock),
    ...{ t1TriggerLevel, t1NormalLevel, t2TriggerLevel, t2NormalLevel, t3TriggerLevel, t3NormalLevel },
    triggerTimeout: report.step1Time,
    controlTimeout: report.step2Time,
    luxStartTime,
    luxEndTime,
    luxTriggerLevel: report.finalLevel & 0xff,
    luxTriggerTimeout: report.offDuration,
  };
}

/** Of what `readPlan` gives, what the lamp doesn't have. */
export const proposedPlan = ({ enable: first }: StepReport, followsClock: boolean): Partial<DayPlan> =>
  followsClock || first === 0 ? {} : USUAL_LENGTHS;

/** The length of the third period, where the other two are lengths. */
export const restOfDay = ({ t1StartTime = 0, t2StartTime = 0 }: Partial<DayPlan>) =>
  SLOTS_A_DAY - t1StartTime - t2StartTime;

/** Only the third period may begin after midnight, and the photocell's window can't pass it. */
export function hasSoundTimes(plan: Partial<DayPlan>, followsClock: boolean) {
  const { t1StartTime: first = 0, t2StartTime: second = 0, t3StartTime: third = 0 } = plan;
  const { motionFlag, photoFlag, luxStartTime = 0, luxEndTime = 0 } = plan;
  const arePeriodsSound = followsClock ? first < second && (third > second || third <= first) : restOfDay(plan) >= 0;
  return (!motionFlag || arePeriodsSound) && (!photoFlag || luxStartTime < luxEndTime);
}

export function configOf(plan: Partial<DayPlan>, followsClock: boolean): OrvineSensorConfig {
  const { motionFlag, photoFlag, t1StartTime = 0, t2StartTime = 0, t3StartTime = 0 } = plan;
  const [first, second, third] = followsClock
    ? [t1StartTime, t2StartTime, t3StartTime]
    : [0, t1StartTime, t1StartTime + t2StartTime];
  return {
    photoFlag,
    // The upper limit, in the high byte, is never used.
    luminanceSensitivity: photoFlag ? pack(0, plan.luxMin) : 0,
    motionFlag,
    motionSensitivity: motionFlag ? BleUtil.percent2Level(plan.detectionArea ?? 0) : 0,
    enable: first,
    step1Time: plan.triggerTimeout ?? 0,
    func: pack(second, third),
    step1Level: pack(plan.t1TriggerLevel, plan.t1NormalLevel),
    step1Para1: pack(plan.t2TriggerLevel, plan.t2NormalLevel),
    step1Para2: pack(plan.t3TriggerLevel, plan.t3NormalLevel),
    offDuration: plan.luxTriggerTimeout ?? 0,
    step2Time: plan.controlTimeout ?? 0,
    step2Level: pack(plan.luxStartTime, plan.luxEndTime),
    finalLevel: plan.luxTriggerLevel ?? 0,
    maxBrightness: plan.maxBrightness,
  };
}
