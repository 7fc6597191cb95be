import type { ActiveLimitEntry, Bytes } from '../../contract';
import { addressText, byte, readU16 } from '../bytes';
import { COLOURED, type Command, colouredLight, DIMMED, dimTo, switchTo, WHITE, whiteLight } from '../light';
import type { MotionStepRecord, Node } from '../node';
import type { Target } from '../radio';
import { command } from './control';
import { SUNRISE, SUNSET } from './rhythm';
import { DAYLIGHT, motionStepOf } from './sensors';
import { plan, show } from './showing';

/** What lamps do when a sensor sees motion. All times are in seconds. */

// Kinds of rules
const WINDOW = 1;
const BY_DAY = 2;
const BY_NIGHT = 3;

/** `enable` of a step that only switches off. */
const UNMANNED = 2;
/** Above it the number is no function, but two times of a day plan. */
const LAST_FUNCTION = 15;
const SLOT_MINUTES = 10;

const minuteAt = ({ clockOffset }: Node) => {
  const now = new Date(Date.now() + clockOffset);
  return 60 * now.getHours() + now.getMinutes();
};

const isBetween = (minute: number, start: number, end: number) =>
  start <= end ? start <= minute && minute < end : start <= minute || minute < end;

function holds({ type, luxLimit, ...window }: ActiveLimitEntry, minute: number) {
  if (luxLimit && DAYLIGHT > luxLimit) return false;
  switch (type & 0xf) {
    case WINDOW:
      return isBetween(minute, 60 * window.startHour + window.startMinute, 60 * window.endHour + window.endMinute);
    case BY_DAY:
      return isBetween(minute, SUNRISE, SUNSET);
    case BY_NIGHT:
      return isBetween(minute, SUNSET, SUNRISE);
    default:
      return true;
  }
}

/** A lamp, and a sensor too, may keep rules for a sensor; then one of them has to hold. */
export function heeds({ node, unit }: Pick<Target, 'node' | 'unit'>, sensor: Node) {
  const rules = (unit.settings.activeLimits ?? []).filter(({ mac }) => addressText(mac) === sensor.address);
  return rules.length === 0 || rules.some(rule => holds(rule, minuteAt(node)));
}

/** The first time of 0 means for good. */
type Fading = { time: number; dimTime?: number; dimLevel?: number; finalLevel?: number };

/** Has a unit hold its light, then dim it for a while, and go out. The light that it held comes back with "on". */
export function fadeOut(target: Target, { time, dimTime = 0, dimLevel = 0, finalLevel = 0 }: Fading) {
  if (!time || !target.unit.light.on) return;
  const held = target.unit.light;
  const end = () => show(target, dimTo(finalLevel).change(held), 'onLevelStatus');
  plan(target, 1000 * time, () => {
    if (!dimTime || !dimLevel) return end();
    show(target, { ...held, level: Math.min(held.level, dimLevel) }, 'onLevelStatus');
    plan(target, 1000 * dimTime, end);
  });
}

/** The times that stand behind the values of a sensor's own command. */
export const fadingAt = (bytes: Bytes, at: number): Fading => ({
  time: readU16(bytes, at),
  dimTime: readU16(bytes, at + 2),
  dimLevel: readU16(bytes, at + 4),
});

const ofPercent = (percent: number) => Math.round(655.35 * Math.min(percent, 100));

/** Three periods, each with a level for motion and one for rest. */
function followDayPlan(target: Target, step: MotionStepRecord) {
  const starts = [step.enable, step.funcion >> 8, byte(step.funcion)].map(slot => SLOT_MINUTES * slot);
  const minute = minuteAt(target.node);
  const period = starts.findIndex((start, place) => isBetween(minute, start, starts[(place + 1) % starts.length]));
  const levels = [step.step1Level, step.step1Para1, step.step1Para2][Math.max(period, 0)];
  command([target], dimTo(ofPercent(levels >> 8)));
  fadeOut(target, { time: step.step1Time, finalLevel: ofPercent(byte(levels)) });
}

/** A level of 0 stands for the last light. */
function lightOf({ funcion, step1Level, step1Para1, step1Para2 }: MotionStepRecord) {
  const lights: Record<number, Command> = {
    [DIMMED]: dimTo(step1Level),
    [WHITE]: whiteLight(step1Level, step1Para1, step1Para2),
    [COLOURED]: colouredLight(step1Level, step1Para1, step1Para2),
  };
  return (step1Level && lights[funcion]) || switchTo(true);
}

/** Each does what it was told to do at motion. */
export function seeMotion(targets: readonly Target[]) {
  for (const target of targets) {
    const step = motionStepOf(target);
    if (step.funcion > LAST_FUNCTION) {
      followDayPlan(target, step);
    } else if (step.enable) {
      if (step.enable !== UNMANNED) command([target], lightOf(step));
      const { step1Time: time, step2Time: dimTime, step2Level: dimLevel, finalLevel } = step;
      fadeOut(target, { time, dimTime, dimLevel, finalLevel });
    }
  }
}
