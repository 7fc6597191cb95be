import * as v from 'valibot';
import { freeId } from '../../../core/home/ids';
import type { Timer, TimerDraft } from '../../../core/home/timerTypes';
import { byKey } from '../../../core/indexed';
import {
  anyRecord,
  flag,
  goodOnes,
  isRecord,
  maybe,
  number,
  numbers,
  orUsual,
  type Shape,
  text,
} from '../../../platform/shapes';
import { FIRST_GATEWAY_SCENE } from '../../common/scenes/scenes';
import { EVERY_DAY } from '../weekdays';
import { readAction, writeAction } from './gatewayActions';

/**
 * The document in which a gateway keeps its timers: a schedule says when, and names the scene that says what. It is
 * always written whole, so its entries stay as they came, whether they can be read or not.
 */
export type GatewaySceneConfig = {
  schedule: readonly unknown[];
  advancedScene: readonly unknown[];
  [member: string]: unknown;
};

function numberIn(entry: unknown, member: string) {
  const { success, output } = v.safeParse(number, isRecord(entry) && entry[member]);
  return success ? output : undefined;
}

const idOf = (entry: unknown) => numberIn(entry, 'id');
const sceneIdOf = (schedule: unknown) => numberIn(schedule, 'sceneID');
const withId = (entries: readonly unknown[], id?: number) =>
  id === undefined ? undefined : entries.filter(isRecord).find(entry => idOf(entry) === id);

const entries = v.array(v.unknown());
const byId = (a: unknown, b: unknown) => (idOf(a) ?? 0) - (idOf(b) ?? 0);

/** A gateway that never had a timer sends no `schedule`. */
export const sceneConfig: Shape<GatewaySceneConfig> = v.pipe(
  anyRecord,
  v.looseObject({ schedule: maybe(entries), advancedScene: maybe(entries) }),
  v.check(({ schedule, advancedScene }) => !schedule || !!advancedScene),
  v.transform(({ schedule, advancedScene = [], ...rest }) => ({
    schedule: [...(schedule ?? [])].sort(byId),
    advancedScene,
    ...(!schedule && { devices: [] }),
    ...rest,
  })),
);

// Reading

const schedules = goodOnes(
  v.object({
    id: number,
    onoff: orUsual(flag, false),
    dateType: orUsual(text, 'once'),
    date: orUsual(numbers, []),
    hour: number,
    minute: number,
    sceneID: v.fallback(maybe(number), undefined),
  }),
);

const scenes = goodOnes(v.object({ id: number, name: orUsual(text, ''), actions: orUsual(entries, []) }));

export function timersIn(config: GatewaySceneConfig): Timer[] {
  const sceneById = byKey(v.parse(scenes, config.advancedScene), ({ id }): number | undefined => id);
  return v.parse(schedules, config.schedule).map(({ id, onoff, dateType, date, hour, minute, sceneID }) => ({
    id,
    isOn: onoff,
    hour,
    minute,
    days: dateType === 'week' ? EVERY_DAY.filter(day => date.includes(day)) : [],
    actions: sceneById.get(sceneID)?.actions.map(readAction) ?? [],
  }));
}

/** The scenes that the gateway has for itself. */
export const gatewayScenesIn = (config: GatewaySceneConfig) =>
  v
    .parse(scenes, config.advancedScene)
    .filter(({ id }) => id >= FIRST_GATEWAY_SCENE)
    .map(({ id, name }) => ({ sceneId: id, name }));

// Changing: each gives another document, or nothing when its timer is gone

const without = (list: readonly unknown[], old: unknown) => list.filter(entry => old === undefined || entry !== old);

/** An entry in the place of the old one, whose other members it keeps; without an old one at the end. */
const put = (list: readonly unknown[], old: object | undefined, entry: object) =>
  old ? list.map(each => (each === old ? { ...old, ...entry } : each)) : [...list, entry];

/** The scene of a schedule, unless it is the gateway's own or another timer runs it too. */
function ownSceneOf(config: GatewaySceneConfig, schedule: unknown) {
  const id = sceneIdOf(schedule);
  if (id === undefined || id >= FIRST_GATEWAY_SCENE) return undefined;
  const isShared = config.schedule.some(other => other !== schedule && sceneIdOf(other) === id);
  return isShared ? undefined : withId(config.advancedScene, id);
}

const known = (ids: readonly (number | undefined)[]) => ids.filter(id => id !== undefined);

/** A timer's scene has the timer's id, where no other has taken that. */
export function withTimer(config: GatewaySceneConfig, draft: TimerDraft): GatewaySceneConfig | undefined {
  const oldSchedule = withId(config.schedule, draft.id);
  if (draft.id !== undefined && !oldSchedule) return undefined;
  const oldScene = ownSceneOf(config, oldSchedule);

  const others = without(config.schedule, oldSchedule);
  const sceneIds = known([...without(config.advancedScene, oldScene).map(idOf), ...others.map(sceneIdOf)]);
  const free = freeId([...sceneIds, ...known(others.map(idOf))], 0, FIRST_GATEWAY_SCENE - 1);
  const id = draft.id ?? free;
  const sceneID = id === undefined || sceneIds.includes(id) ? free : id;
  if (sceneID === undefined) return undefined;

  const { days, hour, minute } = draft;
  const dateType = days.length > 0 ? 'week' : 'once';
  const schedule = { onoff: true, id, name: 'schedule1', dateType, date: days, hour, minute, sceneID };
  const actions = draft.actions.map(writeAction);
  const scene = { id: sceneID, name: 'schedule 0', actionLoopCounter: 0, actionRoundEndTime: 5000, actions };
  return {
    ...config,
    schedule: put(config.schedule, oldSchedule, schedule),
    advancedScene: put(config.advancedScene, oldScene, scene),
  };
}

export function withoutTimer(config: GatewaySceneConfig, id: number): GatewaySceneConfig | undefined {
  const schedule = withId(config.schedule, id);
  if (!schedule) return undefined;
  return {
    ...config,
    schedule: without(config.schedule, schedule),
    advancedScene: without(config.advancedScene, ownSceneOf(config, schedule)),
  };
}

export function withSwitched(config: GatewaySceneConfig, id: number, onoff: boolean): GatewaySceneConfig | undefined {
  const schedule = withId(config.schedule, id);
  return schedule && { ...config, schedule: put(config.schedule, schedule, { onoff }) };
}
