import { RemoteUtil } from '../cloud/RemoteUtil';
import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import { appEvents } from '../core/events';
import type { DeviceUnit } from '../core/home/deviceTypes';
import { unitKey } from '../core/home/unitKey';
import { isSameRecord } from '../core/keepSame';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { BLADES } from './CurtainUtil';
import { confirm, meshWrite, pause } from './confirmed';

/**
 * What was commanded and isn't reported yet. It is shown at once; a second later the mesh is asked what became of it, and
 * then what the devices do counts again. A curtain is asked until it stands still.
 */

/** Long enough for the devices to answer, also through the cloud. */
export const answerMs = () => (RemoteUtil.isRemote() ? 2500 : 1000);

/** What a row stands for: a unit, all units of a device, or the members of a group or room. */
export type Target = { controlId: string | number; index: number; isGroup: boolean };

type UnitRef = Pick<Target, 'controlId' | 'index'>;

/** What commands change in a unit. */
export type Look = Partial<
  Pick<
    DeviceUnit,
    'onOff' | 'level' | 'bright' | 'functionId' | 'temperature' | 'deltaUv' | 'hue' | 'saturation' | 'angle'
  >
>;

export type Send = (to: Target) => void;

/** Each command has a form for units and one for groups. */
export const sending =
  <Values extends unknown[]>(
    unitForm: (btAddr: AddressText, index: number, ...values: Values) => void,
    groupForm: (id: string | number, ...values: Values) => void,
  ) =>
  (...values: Values): Send =>
  ({ controlId, index, isGroup }) =>
    isGroup ? groupForm(controlId, ...values) : unitForm(String(controlId), index, ...values);

/** A command as it reached one unit. */
type Order = {
  unit: DeviceUnit;
  look: Look;
  send: Send;
  /** It was on its way already: that it moves doesn't mean that it has heard this. */
  isLater?: boolean;
  /** A curtain has left the place where it stood. */
  isHeard?: boolean;
  isAsked?: boolean;
  /** The answer to the last question. */
  told?: Look;
};

/** By unit; the blades of a curtain turn by themselves. */
const orders = new Map<string, Order>();
let question: ReturnType<typeof setTimeout> | undefined;

const bladesKey = (unit: UnitRef) => `${unitKey(unit)} blades`;

/** The unit as the last commands should leave it. */
export function asCommanded(unit: DeviceUnit): DeviceUnit {
  if (orders.size === 0) return unit;
  const [state, blades] = [orders.get(unitKey(unit)), orders.get(bladesKey(unit))];
  return state || blades ? { ...unit, ...state?.look, ...blades?.look } : unit;
}

/** A unit doesn't report all that every command changes. */
export const isMet = (look: Look, report: Look) =>
  (Object.keys(look) as (keyof Look)[]).every(field => [undefined, look[field]].includes(report[field]));

const isCurtain = ({ apperanceType }: DeviceUnit) => apperanceType === constant.CURTAIN_TYPE;

/** A group's command also reaches units that can't do what it says. */
function canObey({ isHsl, isCtl, isLevel }: DeviceUnit, look: Look) {
  if (look.hue !== undefined) return isHsl;
  if (look.temperature !== undefined) return isCtl;
  return look.level === undefined || isHsl || isCtl || isLevel;
}

/** Sends a command, and shows what it should bring about. Of a movement only the last value is shown. */
export function command(to: Target, look: Look, send: Send, isFinal = true) {
  send(to);
  // The demo home has changed at once.
  if (!isFinal || isDemo()) return;
  const { controlId, index, isGroup } = to;
  const isReached = (unit: DeviceUnit) => {
    if (unit.apperanceType === constant.SWITCH_TYPE) return false;
    if (isGroup) return unit.group.includes(Number(controlId));
    return unit.controlId === controlId && (unit.index === index || index === constant.UNIT_MASK_ALL);
  };
  const units = constant.ALL_DEVICES_UNITS.filter(unit => isReached(unit) && canObey(unit, look));
  show(units.map(unit => ({ unit, look, send })));
}

function show(news: readonly Order[]) {
  if (news.length === 0) return;
  for (const order of news) {
    const { unit, look } = order;
    const isForBlades = look.angle !== undefined;
    const key = (isForBlades ? bladesKey : unitKey)(unit);
    orders.set(key, { ...order, isLater: orders.has(key) });
    appEvents.emit('unit_commanded', { key: isForBlades ? unitKey({ ...unit, index: BLADES }) : key, look });
  }
  constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.map(asCommanded);
  appEvents.emit('devices_change', 1);
  clearTimeout(question);
  question = setTimeout(ask, answerMs());
}

function ask() {
  if (orders.size === 0) return;
  for (const [key, order] of orders) {
    // Who hasn't answered is gone.
    if (order.isAsked) orders.delete(key);
    order.isAsked = true;
  }
  ZiRuzUdi.allDevicesStatus();
  question = setTimeout(ask, answerMs());
}

/** What a report tells that is news: not what is from before the last command, nor from a curtain's way. */
export function newsOf(unit: DeviceUnit, report: Look): Look {
  const isCommanded = orders.has(unitKey(unit)) || (report.angle !== undefined && orders.has(bladesKey(unit)));
  if (!isCommanded) return report;
  const { angle, ...state } = report;
  return { ...heed(unitKey(unit), state), ...(angle !== undefined && heed(bladesKey(unit), { angle })) };
}

function hasLeft(unit: DeviceUnit, { onOff, level = unit.level, angle }: Look) {
  if (angle !== undefined) return angle !== unit.angle;
  return onOff !== unit.onOff || (onOff && level !== unit.level);
}

function heed(key: string, report: Look): Look {
  const order = orders.get(key);
  if (!order) return report;
  const isDone = isMet(order.look, report);
  if (order.isAsked) {
    order.isHeard ||= isCurtain(order.unit) && !order.isLater && hasLeft(order.unit, report);
    const rests = !isCurtain(order.unit) || (order.told && isSameRecord(order.told, report));
    if (isDone || rests) orders.delete(key);
    Object.assign(order, { told: report, isAsked: false });
  }
  return isDone || !orders.has(key) ? report : {};
}

/** Something else takes the place of what these units were told. */
export function forgetCommands(units: readonly UnitRef[]) {
  for (const unit of units) {
    orders.delete(unitKey(unit));
    orders.delete(bladesKey(unit));
  }
}

/**
 * Whoever relies on what the last commands should have made of these units has those repeated here that got lost. A
 * curtain that has heard its command may have been sent elsewhere since, by another hand. Where a scene `hasMovedThem`,
 * moving doesn't mean that it has heard.
 */
export async function ensureCommands(units: readonly UnitRef[], hasMovedThem = false) {
  const keys = new Set(units.map(unitKey));
  const sent = [...orders.values()].filter(({ unit }) => keys.has(unitKey(unit)));
  if (sent.length === 0 || isDemo()) return;
  await confirm([pause(answerMs()), meshWrite(() => ZiRuzUdi.allDevicesStatus(), 'allDevicesStatus')], { tries: 1 });
  const missed = sent.filter(({ look, told, isHeard }) => told && (hasMovedThem || !isHeard) && !isMet(look, told));
  for (const { unit, send } of missed) send({ ...unit, isGroup: false });
  show(missed.map(({ unit, look, send }) => ({ unit, look, send })));
}
