import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { isOffline } from '../../core/home/reach';
import type { TargetAction, TimerAction, TimerTarget } from '../../core/home/timerTypes';
import { unitKey } from '../../core/home/unitKey';
import type { GivenTarget } from '../common/live/liveRows';
import { FULL_SATURATION } from './keepers/gatewayActions';

const UNUSED = -1;

export const targetsOf = (actions: readonly TimerAction[]) => actions.filter(action => action.kind === 'target');
export const sceneOf = (actions: readonly TimerAction[]) => actions.find(action => action.kind === 'scene');

/** All that a timer of the mesh can set. */
export const switchingOf = ({ controlId, index, onOff }: ControlRow): TimerTarget => ({ controlId, index, onOff });

/** What a timer has to set so that a target is as its row shows it. */
export function targetOf(row: ControlRow): TimerTarget {
  const { onOff, level, hue, temperature, isHsl, isCtl, isLevel } = row;
  const switched = switchingOf(row);
  // A lamp that was just switched on has yet to tell its level, and 0 would leave it dark.
  const lacksLevel = level === 0 && row.apperanceType !== constant.CURTAIN_TYPE;
  if (!onOff || lacksLevel) return switched;
  if (isHsl && temperature === UNUSED) return { ...switched, level, hue };
  if (isHsl || isCtl) return { ...switched, level, temperature: Math.max(0, temperature) };
  return isLevel ? { ...switched, level } : switched;
}

/** The other way: the values of a row that shows what a timer sets. */
export function valuesOf({ controlId, index, onOff, level, hue, temperature }: TimerTarget): GivenTarget {
  const values = { controlId, index, onOff, level };
  if (hue !== undefined) return { ...values, hue, saturation: FULL_SATURATION, temperature: UNUSED };
  return temperature === undefined ? values : { ...values, temperature, hue: UNUSED };
}

const STATE = ['onOff', 'level', 'hue', 'temperature'] as const;
const setsTheSame = (a: TimerTarget, b: TimerTarget) => STATE.every(field => a[field] === b[field]);

/**
 * The actions of a timer whose targets are now these rows. A target keeps the action that it had while it is offline
 * or in the same state; what the app can't read stays too. Targets take the place of a scene.
 */
export function withTargets(
  actions: readonly TimerAction[],
  rows: readonly ControlRow[],
  stateOf: typeof targetOf,
): TimerAction[] {
  const before = new Map<string, TargetAction[]>();
  for (const action of targetsOf(actions))
    before.set(unitKey(action), [...(before.get(unitKey(action)) ?? []), action]);

  const targets = rows.flatMap((row): TargetAction[] => {
    const [old, target] = [before.get(unitKey(row)), stateOf(row)];
    const isUntouched = old && (isOffline(row) || old.some(action => setsTheSame(action, target)));
    return isUntouched ? old : [{ kind: 'target', ...target }];
  });
  // The mesh has room for one action, so there the new one replaces whatever it was.
  const stays = (action: TimerAction) =>
    action.kind !== 'target' && (rows.length === 0 || (action.kind === 'unknown' && !action.fromMesh));
  return [...targets, ...actions.filter(stays)];
}

/** A scene takes the place of everything else. */
export const withScene = (actions: readonly TimerAction[], sceneId: number): readonly TimerAction[] =>
  sceneOf(actions)?.sceneId === sceneId ? actions : [{ kind: 'scene', sceneId }];
