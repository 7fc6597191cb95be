import { type Command, type Light, WHITE } from '../light';
import type { Unit } from '../node';
import { CURTAIN, productOf } from '../products';
import { sourceOf, type Target } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { rhythmLight } from './rhythm';

/** A curtain covers this much of its way in each step, and all of it in five seconds. */
const TRAVEL_STEP = 6554;
const TRAVEL_STEP_MS = 500;

/** What each unit will do next by itself, and where a curtain is heading. */
const plans = new WeakMap<Unit, { cancel(): void; goal?: Light }>();

/** A unit does one thing at a time: any command, and any later plan, takes the place of this one. */
export function plan({ unit }: Target, ms: number, run: () => void, goal?: Light) {
  dropPlan(unit);
  const cancel = scheduler.inTime(ms, () => {
    plans.delete(unit);
    run();
  });
  plans.set(unit, { cancel, goal });
}

function dropPlan(unit: Unit) {
  plans.get(unit)?.cancel();
  plans.delete(unit);
}

/** What the unit shows when it has come to rest. */
export const restingLight = (unit: Unit) => plans.get(unit)?.goal ?? unit.light;

function report({ node, unit, index }: Target, light: Light, status: Command['status']) {
  unit.light = light;
  unit.assumed = undefined;
  world.save(node);
  scheduler.sendFromDevice(status, { ...sourceOf(node), unitIndex: index });
}

const positionOf = ({ on, level }: Light) => (on ? level : 0);

function travel(target: Target, goal: Light) {
  const { light } = target.unit;
  const way = positionOf(goal) - positionOf(light);
  if (Math.abs(way) <= TRAVEL_STEP) return report(target, goal, 'onLevelStatus');
  report(target, { ...light, on: true, level: positionOf(light) + Math.sign(way) * TRAVEL_STEP }, 'onLevelStatus');
  plan(target, TRAVEL_STEP_MS, () => travel(target, goal), goal);
}

export const isCurtain = ({ node }: Target) => productOf(node).appearance === CURTAIN;

/** Has a unit take a light and report it. Where time passes, a curtain takes a while to get there. */
export function show(target: Target, light: Light, status: Command['status']) {
  dropPlan(target.unit);
  target.unit.isFollowing = undefined;
  if (isCurtain(target) && target.index === 0 && scheduler.pace) travel(target, light);
  else report(target, light, status);
}

/** A lamp with a rhythm gives the light of the hour, until it is given another one. */
export function followRhythm(target: Target) {
  const { node, unit, index } = target;
  if (!unit.settings.rhythm || !unit.light.on || productOf(node).units[index] < WHITE) return;
  const now = new Date(Date.now() + node.clockOffset);
  const light = rhythmLight(unit, 60 * now.getHours() + now.getMinutes());
  unit.isFollowing = true;
  if (light.level !== unit.light.level || light.temperature !== unit.light.temperature) {
    report(target, light, 'onCTLStatus');
  }
}

const DAY = 1440;
const FAST_RUN_STEPS = 60;
const FAST_RUN_STEP_MS = 1000;

/** What lamps showed before they began to run through their day. */
const beforeRun = new WeakMap<Unit, Light>();

export function endFastRun(target: Target) {
  const light = beforeRun.get(target.unit);
  beforeRun.delete(target.unit);
  if (light && plans.has(target.unit)) show(target, light, 'onCTLStatus');
}

/** From midnight to midnight in one minute. */
export function startFastRun(target: Target) {
  endFastRun(target);
  const { light } = target.unit;
  beforeRun.set(target.unit, light);
  const step = (count: number) => {
    if (count === FAST_RUN_STEPS) return show(target, light, 'onCTLStatus');
    show(target, rhythmLight(target.unit, (DAY * count) / FAST_RUN_STEPS), 'onCTLStatus');
    plan(target, FAST_RUN_STEP_MS, () => step(count + 1));
  };
  step(0);
}
