/*
 * Carries out orders, each an opcode with parameter bytes for a group or for units of a node, on
 * the simulated lights. `carryOut` finds the receivers, looks the action up by opcode and returns
 * whom it addressed. `happen` does this for panels, sensors and timers and then tells the app what
 * is lit; `multiControl` does it for the app's own orders, without that report.
 */
import type { Bytes, MeshModule } from '../../contract';
import { addressBytes, byte, readI32, readU16 } from '../bytes';
import { type Command, colouredLight, cycleBy, dimTo, stay, stepBy, switchTo, whiteLight } from '../light';
import type { Node } from '../node';
import { productOf, SENSOR } from '../products';
import { EVERY_UNIT, EVERYBODY, type Target, unitsAt, unitsIn } from '../radio';
import { scheduler } from '../scheduler';
import { command, toggle } from './control';
import { fadeOut, fadingAt, heeds, seeMotion } from './motion';
import { type Order, ordersIn } from './orders';
import { recall } from './scenes';
import { keep } from './settings';
import { isCurtain, startFastRun } from './showing';

/**
 * The parameters are the bytes behind the opcode, which `carryOut` has cut off.
 */
type Action = (targets: readonly Target[], parameters: Bytes) => void;

/** An action that gives every unit the same command. */
const giving =
  (commandOf: (parameters: Bytes) => Command): Action =>
  (targets, parameters) =>
    command(targets, commandOf(parameters));

/** The command of a sensor, whose times begin behind so many bytes of values. */
const forAWhile =
  (length: number, action: Action): Action =>
  (targets, parameters) => {
    // `length` is where the times start: 1 behind an on/off byte, 2 behind a level, 6 behind three
    // words of colour.
    action(targets, parameters);
    for (const target of targets) fadeOut(target, fadingAt(parameters, length));
  };

const switching = giving(([on]) => switchTo(byte(on)));
const dimming = giving(bytes => dimTo(readU16(bytes, 0)));
/**
 * Three words at 0, 2 and 4 fill six bytes; the timed variants in the table rely on that length.
 */
const whitening = giving(bytes => whiteLight(readU16(bytes, 0), readU16(bytes, 2), readU16(bytes, 4)));
const colouring = giving(bytes => colouredLight(readU16(bytes, 0), readU16(bytes, 2), readU16(bytes, 4)));

const recalling: Action = (targets, [scene]) => recall(targets, scene);
/**
 * The scene takes byte 0, so the times start at 1. The fade is handed to `recall` as a callback
 * instead of being started here for all targets.
 */
const recallingForAWhile: Action = (targets, bytes) =>
  recall(targets, bytes[0], target => fadeOut(target, fadingAt(bytes, 1)));

/** By opcode; most have a second one that asks for an answer. */
const actions: readonly [opcodes: readonly number[], action: Action][] = [
  [[834, 835, 841, 842], switching],
  [[844, 845], toggle],
  [[866], dimming],
  [[870, 871, 876, 877], giving(bytes => stepBy('level', readI32(bytes, 0)))],
  [[873, 874], giving(bytes => cycleBy('level', readI32(bytes, 0)))],
  [[914], whitening],
  [[927, 928], giving(bytes => stepBy('temperature', readI32(bytes, 0)))],
  [[936, 937], giving(bytes => cycleBy('temperature', readI32(bytes, 0)))],
  // Comes without a saturation
  [[978], giving(bytes => colouredLight(readU16(bytes, 0), readU16(bytes, 2), 65535))],
  [[1000, 1001], giving(bytes => cycleBy('hue', readI32(bytes, 0)))],
  [[780, 784], recalling],
  [[36867], targets => command(targets.filter(isCurtain), stay)],
  [[1116], seeMotion],
  [[1132], forAWhile(1, switching)],
  [[1133], forAWhile(2, dimming)],
  [[1134], forAWhile(6, whitening)],
  [[1135], forAWhile(6, colouring)],
  [[1136], recallingForAWhile],
  // Nobody is there: it only switches off
  [[1137], forAWhile(0, () => {})],
  [
    [1283, 1284],
    (targets, [on]) =>
      command(
        keep(targets, () => ({ rhythm: byte(on) })),
        switchTo(true),
      ),
  ],
  [[1274], targets => targets.forEach(startFastRun)],
  // Light modes, colour loops and demonstrations
  [[1543, 32773], giving(() => switchTo(true))],
];

/**
 * `byte` comes first, so that a -1 counts as 255 as well.
 */
const isEverybody = (units: Bytes) => units.slice(0, 6).every(value => byte(value) === 255);

function receivers(order: Order) {
  if ('group' in order) return unitsIn(order.group);
  if (isEverybody(order.units)) return unitsAt(EVERYBODY, EVERY_UNIT);
  // Bit n of the mask stands for the unit with index n: a mask of 5, binary 101, picks units 0 and
  // 2.
  const mask = readU16(order.units, 6);
  return unitsAt(order.units.slice(0, 6), EVERY_UNIT).filter(({ index }) => mask & (1 << index));
}

/** Sensors stand in the rooms that they light. */
const isDriven = ({ node }: Target) => productOf(node).appearance !== SENSOR || node.units.length > 1;

/**
 * With a sensor given, only targets that are driven and heed it remain; without one, all receivers
 * do. An unknown opcode changes nothing, but its targets are still returned.
 */
function carryOut(order: Order, sensor?: Node) {
  const opcode = readU16(order.action, 0);
  const action = actions.find(([opcodes]) => opcodes.includes(opcode))?.[1];
  const targets = receivers(order).filter(target => !sensor || (isDriven(target) && heeds(target, sensor)));
  action?.(targets, order.action.slice(2));
  return targets;
}

const UNIT = 1;
const GROUP = 2;

/** The app hears who was switched on without its doing; a scene reports itself. */
function reportLit(order: Order, targets: readonly Target[]) {
  // Looks at the lights as they are after the action, so a target that was already on counts too.
  const lit = targets.filter(({ unit }) => unit.light.on);
  if ('group' in order) {
    // A group makes one event however many of its units are lit, whereas units are reported one by
    // one, as address bytes followed by the index. Orders to everybody send none.
    if (lit.length) scheduler.send('onAutoOn', { countrolType: GROUP, target: [byte(order.group)] });
  } else if (!isEverybody(order.units)) {
    for (const { node, index } of lit) {
      scheduler.send('onAutoOn', { countrolType: UNIT, target: [...addressBytes(node.address), index] });
    }
  }
}

/** Carries out what panels, sensors and timers want. */
export function happen(orders: readonly Order[], sensor?: Node) {
  // `carryOut` runs before `reportLit` looks, and each order is finished before the next, which
  // thus meets the lights that the earlier one left.
  for (const order of orders) reportLit(order, carryOut(order, sensor));
}

export const multipleControl = {
  multiControl(data) {
    for (const order of ordersIn(data)) carryOut(order);
  },
} satisfies Partial<MeshModule>;
