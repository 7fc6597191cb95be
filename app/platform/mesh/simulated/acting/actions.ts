import type { Bytes, MeshModule } from '../../contract';
import { addressBytes, byte, readI32, readU16 } from '../bytes';
import {
  COLOURED,
  type Command,
  colouredLight,
  cycleBy,
  DIMMED,
  dimTo,
  stepBy,
  switchTo,
  WHITE,
  whiteLight,
} from '../light';
import { EVERY_UNIT, EVERYBODY, type Target, unitsAt, unitsIn } from '../radio';
import { scheduler } from '../scheduler';
import { command, toggle } from './control';
import { type Order, ordersIn } from './orders';
import { recall } from './scenes';
import { motionStepOf } from './sensors';
import { keep } from './settings';

type Action = (targets: readonly Target[], parameters: Bytes) => void;

/** An action that gives every unit the same command. */
const giving =
  (commandOf: (parameters: Bytes) => Command): Action =>
  (targets, parameters) =>
    command(targets, commandOf(parameters));

const seeMotion: Action = targets => {
  for (const target of targets) {
    const { enable, funcion, step1Level, step1Para1, step1Para2 } = motionStepOf(target);
    const lights: Record<number, Command> = {
      [DIMMED]: dimTo(step1Level),
      [WHITE]: whiteLight(step1Level, step1Para1, step1Para2),
      [COLOURED]: colouredLight(step1Level, step1Para1, step1Para2),
    };
    if (enable) command([target], lights[funcion] ?? switchTo(true));
  }
};

/** By opcode; most have a second one that asks for an answer. */
const actions: readonly [opcodes: readonly number[], action: Action][] = [
  [[834, 835, 841, 842, 1132], giving(([on]) => switchTo(byte(on)))],
  [[844, 845], toggle],
  [[866, 1133], giving(bytes => dimTo(readU16(bytes, 0)))],
  [[870, 871, 876, 877], giving(bytes => stepBy('level', readI32(bytes, 0)))],
  [[873, 874], giving(bytes => cycleBy('level', readI32(bytes, 0)))],
  [[914, 1134], giving(bytes => whiteLight(readU16(bytes, 0), readU16(bytes, 2), readU16(bytes, 4)))],
  [[927, 928], giving(bytes => stepBy('temperature', readI32(bytes, 0)))],
  [[936, 937], giving(bytes => cycleBy('temperature', readI32(bytes, 0)))],
  // Comes without a saturation
  [[978], giving(bytes => colouredLight(readU16(bytes, 0), readU16(bytes, 2), 65535))],
  [[1135], giving(bytes => colouredLight(readU16(bytes, 0), readU16(bytes, 2), readU16(bytes, 4)))],
  [[1000, 1001], giving(bytes => cycleBy('hue', readI32(bytes, 0)))],
  [[780, 784, 1136], (targets, [scene]) => recall(targets, scene)],
  [[1116], seeMotion],
  [[1283, 1284], (targets, [on]) => void keep(targets, () => ({ rhythm: byte(on) }))],
  // Light modes, colour loops and demonstrations
  [[1274, 1543, 32773], giving(() => switchTo(true))],
];

const isEverybody = (units: Bytes) => units.slice(0, 6).every(value => byte(value) === 255);

function receivers(order: Order) {
  if ('group' in order) return unitsIn(order.group);
  if (isEverybody(order.units)) return unitsAt(EVERYBODY, EVERY_UNIT);
  const mask = readU16(order.units, 6);
  return unitsAt(order.units.slice(0, 6), EVERY_UNIT).filter(({ index }) => mask & (1 << index));
}

function carryOut(order: Order) {
  const opcode = readU16(order.action, 0);
  const action = actions.find(([opcodes]) => opcodes.includes(opcode))?.[1];
  const targets = receivers(order);
  action?.(targets, order.action.slice(2));
  return targets;
}

const UNIT = 1;
const GROUP = 2;

/** The app hears who was switched on without its doing; a scene reports itself. */
function reportLit(order: Order, targets: readonly Target[]) {
  const lit = targets.filter(({ unit }) => unit.light.on);
  if ('group' in order) {
    if (lit.length) scheduler.send('onAutoOn', { countrolType: GROUP, target: [byte(order.group)] });
  } else if (!isEverybody(order.units)) {
    for (const { node, index } of lit) {
      scheduler.send('onAutoOn', { countrolType: UNIT, target: [...addressBytes(node.address), index] });
    }
  }
}

/** Carries out what panels, sensors and timers want. */
export function happen(orders: readonly Order[]) {
  for (const order of orders) reportLit(order, carryOut(order));
}

export const multipleControl = {
  multiControl(data) {
    for (const order of ordersIn(data)) carryOut(order);
  },
} satisfies Partial<MeshModule>;
