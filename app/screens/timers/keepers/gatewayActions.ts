import * as v from 'valibot';
import { BleUtil } from '../../../core/ble/BleUtil';
import type { TimerAction, TimerTarget } from '../../../core/home/timerTypes';
import { numbers, text } from '../../../platform/shapes';
import { unitOfMask } from './MeshTimerUtil';

/** The actions of a gateway's scenes. */

/** A timer keeps only the hue of a colour. */
export const FULL_SATURATION = 0xffff;

/** A device's address without its colons, then the mask of its units in decimal digits. */
const UNIT_TARGET = /^([\da-f]{12})(\d+)$/i;
const GROUP_TARGET = /^\d+$/;

function targetOf({ controlId, index }: TimerTarget) {
  if (typeof controlId === 'number') return { type: 'group', target: String(controlId) };
  return { type: 'single', target: `${BleUtil.btAddr2Str(controlId)}000${1 << index}` };
}

function readTarget(type: string, target: string) {
  if (type === 'group' && GROUP_TARGET.test(target)) return { controlId: Number(target), index: 0 };
  const [, digits, mask] = (type === 'single' && UNIT_TARGET.exec(target)) || [];
  const controlId = digits && BleUtil.str2BtAddr(digits);
  return controlId ? { controlId, index: unitOfMask(Number(mask)) } : undefined;
}

function stateOf({ onOff, level, hue, temperature }: TimerTarget) {
  if (!onOff || level === undefined) return { action: 'onoff', parameter: [Number(onOff)] };
  const lightness = BleUtil.percent2Level(level) & 0xffff;
  if (temperature !== undefined) return { action: 'ctl', parameter: [lightness, temperature, 0] };
  if (hue !== undefined) return { action: 'hsl', parameter: [lightness, hue, FULL_SATURATION] };
  return { action: 'level', parameter: [lightness] };
}

function readState(action: string, parameter: readonly number[]) {
  if (action === 'onoff') return { onOff: parameter.includes(1) };
  const [lightness, colour] = parameter;
  if (lightness === undefined) return undefined;
  const lit = { onOff: true, level: BleUtil.zqLevel2Percent(lightness) };
  if (action === 'level') return lit;
  if (colour === undefined) return undefined;
  if (action === 'ctl') return { ...lit, temperature: colour };
  return action === 'hsl' ? { ...lit, hue: colour } : undefined;
}

export function writeAction(action: TimerAction): unknown {
  if (action.fromGateway !== undefined || action.kind === 'unknown') return action.fromGateway;
  const what =
    action.kind === 'scene'
      ? { type: 'all', target: String(action.sceneId), action: 'scene', parameter: [action.sceneId] }
      : { ...targetOf(action), ...stateOf(action) };
  return { time: 0, ...what, transitionTime: 0 };
}

const knownAction = v.object({ type: text, target: v.fallback(text, ''), action: text, parameter: numbers });

function understand({ type, target, action, parameter }: v.InferOutput<typeof knownAction>): TimerAction {
  if (type === 'all' && action === 'scene' && parameter.length > 0) return { kind: 'scene', sceneId: parameter[0] };
  const [who, state] = [readTarget(type, target), readState(action, parameter)];
  return who && state ? { kind: 'target', ...who, ...state } : { kind: 'unknown' };
}

export function readAction(fromGateway: unknown): TimerAction {
  const { success, output } = v.safeParse(knownAction, fromGateway);
  return success ? { ...understand(output), fromGateway } : { kind: 'unknown', fromGateway };
}
