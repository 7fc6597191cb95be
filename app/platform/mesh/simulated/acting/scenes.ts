/*
 * Stores scenes inside the units, recalls them and reports what they hold. Storing puts a unit's
 * resting light under the scene number, with transition, delay and perhaps a mode; a recall reads
 * that record back and shows its light. Scene numbers are cut to a byte for storing, deleting and
 * recalling, so 263 and 7 are the same scene. Units that refuse are skipped when storing or
 * deleting, yet stay in the list so the report can tell of them.
 */
import type { MeshModule } from '../../contract';
import { byte, hexText, u16, u32, whole } from '../bytes';
import { REFUSED, refuses } from '../faults';
import { COLOURED, type Command, DIMMED, type Light, SWITCHED, WHITE } from '../light';
import type { StoredScene } from '../node';
import { answer, type Target, unitsAt, unitsIn } from '../radio';
import { world } from '../world';
import { DONE, toBytes } from './settings';
import { plan, restingLight, show } from './showing';

const willing = (targets: readonly Target[]) => targets.filter(target => !refuses(target));

/**
 * Callers pass the unfiltered list, since the refusing units have to be reported too, with
 * REFUSED.
 */
function report(name: 'onSceneRegStoreStatus' | 'onSceneRegDeleteStatus', targets: readonly Target[]) {
  for (const { node, index } of targets)
    answer(node, name, { status: refuses({ node }) ? REFUSED : DONE, unitIndex: index });
}

/** Has every unit keep its present light under the scene. */
function store(targets: readonly Target[], scene: number, details: Omit<StoredScene, 'light'>) {
  for (const { node, unit } of willing(targets)) {
    // A new scenes object takes the place of the old one, and an earlier scene of the same number
    // is replaced whole.
    unit.scenes = { ...unit.scenes, [byte(scene)]: { ...details, light: restingLight(unit) } };
    world.save(node);
  }
  return targets;
}

const reportStored = (targets: readonly Target[]) => report('onSceneRegStoreStatus', targets);

function drop(targets: readonly Target[], scene: number) {
  for (const { node, unit } of willing(targets)) {
    delete unit.scenes[byte(scene)];
    world.save(node);
  }
  return targets;
}

const statusEvents: Record<number, Command['status']> = {
  [SWITCHED]: 'onOnoffStatus',
  [DIMMED]: 'onLevelStatus',
  [WHITE]: 'onCTLStatus',
  [COLOURED]: 'onHSLStatus',
};

/** In ms. 0 is the device's own delay, which these don't have, and 1 is none. */
const delayOf = ({ delay }: StoredScene) => (delay > 1 ? 100 * delay : 0);

/** The units that hold the scene say so at once, and take its light after their delay. `next` is told of each then. */
export function recall(targets: readonly Target[], scene: number, next?: (target: Target) => void) {
  const sceneId = byte(scene);
  for (const target of targets) {
    const stored = target.unit.scenes[sceneId];
    // A unit without the scene stays silent and keeps its light.
    if (!stored) continue;
    const { node, index } = target;
    // The record is held from the moment of the recall, so deleting the scene during the delay
    // doesn't change what is taken.
    const take = () => {
      if (stored.mode) node.settings.program = stored.mode.parameters.slice(0, 1);
      show(target, stored.light, statusEvents[stored.light.functionId]);
      next?.(target);
    };
    // Answered before the light changes: a delay of 5 gives this event at once and plans the light
    // for 500 ms later, while 0 or 1 takes the light within the same call.
    answer(node, 'onSceneRecallStatus', { sceneId, unitIndex: index });
    if (delayOf(stored) > 0) plan(target, delayOf(stored), take);
    else take();
  }
}

function lightBytes({ on, functionId, ...light }: Light) {
  // A light that is off is written with level 0, but its colour values stay.
  const level = on ? light.level : 0;
  if (functionId === SWITCHED) return [Number(on)];
  if (functionId === DIMMED) return u16(level);
  if (functionId === WHITE) return [level, light.temperature, light.deltaUv].flatMap(u16);
  return [level, light.hue, light.saturation].flatMap(u16);
}

/**
 * A mode takes the place of the light in both the function and the data. Without one, a dimmed
 * light at level 1 with transition 0 and delay 2 becomes 0100, 00000000 and 0200 in one string.
 */
const sceneRecord = ({ light, mode, transition, delay }: StoredScene) => ({
  funcId: mode ? mode.functionId : light.functionId,
  data: hexText([...(mode ? mode.parameters : lightBytes(light)), ...u32(transition), ...u16(delay)]),
});

export const scenes = {
  sceneAdd: (address, unit, scene, transition, delay) =>
    reportStored(store(unitsAt(address, unit), scene, { transition, delay })),
  sceneAddGroup: (group, scene, transition, delay) => void store(unitsIn(group), scene, { transition, delay }),
  sceneAddWithParameter(address, unit, scene, functionId, parameters, transition, delay) {
    const mode = { functionId, parameters: toBytes(parameters) };
    reportStored(store(unitsAt(address, unit), scene, { transition, delay, mode }));
  },
  sceneAddWithParameterGroup(group, scene, functionId, parameters, transition, delay) {
    const mode = { functionId, parameters: toBytes(parameters) };
    store(unitsIn(group), scene, { transition, delay, mode });
  },
  sceneRecall: (address, unit, scene) => recall(unitsAt(address, unit), scene),
  sceneDel(address, unit, scene, ack) {
    const targets = drop(unitsAt(address, unit), scene);
    // Without ack the scene is dropped just the same, only without an event.
    if (ack) report('onSceneRegDeleteStatus', targets);
  },
  sceneDelGroup: (group, scene) => void drop(unitsIn(group), scene),
  sceneRegGet(address, unit) {
    for (const { node, unit: lamp, index } of unitsAt(address, unit)) {
      // Object keys are strings, so whole makes numbers of them again.
      answer(node, 'onSceneRegStatus', { unitIndex: index, sceneList: Object.keys(lamp.scenes).map(whole) });
    }
  },
  sceneStatusGet(address, unit) {
    for (const { node, unit: lamp, index } of unitsAt(address, unit)) {
      const stored = Object.entries(lamp.scenes).map(([id, scene]) => [id, sceneRecord(scene)]);
      answer(node, 'onSceneGetAll', { unitIndex: index, scenes: Object.fromEntries(stored) });
    }
  },
} satisfies Partial<MeshModule>;
