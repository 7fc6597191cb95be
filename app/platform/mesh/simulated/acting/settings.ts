import type { Bytes } from '../../contract';
import { byte } from '../bytes';
import type { UnitSettings } from '../node';
import type { Target } from '../radio';
import { world } from '../world';

/** `status` of an answer: a value was read, or a write was accepted. */
export const VALUE = 254;
export const DONE = 0;

export const toBytes = (values: Bytes) => values.map(byte);

/** Has the units keep settings; they are handed on to whoever reports it. */
export function keep(targets: readonly Target[], change: (settings: UnitSettings) => UnitSettings) {
  for (const { node, unit } of targets) {
    unit.settings = { ...unit.settings, ...change(unit.settings) };
    world.save(node);
  }
  return targets;
}
