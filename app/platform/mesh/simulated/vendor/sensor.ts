import { type Order, SEE_MOTION, startScene } from '../acting/orders';
import { u16 } from '../bytes';
import type { Node } from '../node';
import { BRAND, setting, type VendorKind } from './message';

/** Kind of a control target. */
const GROUPS = 2;
/** Whom the sensor was told to wake: units, or so many groups. */
function targetsOf({ units: [{ settings }] }: Node): Order[] {
  const { controlType, controlTarget = [] } = settings.target ?? {};
  if (!controlTarget.some(Boolean)) return [];
  if (controlType !== GROUPS) return [{ units: controlTarget, action: SEE_MOTION }];
  const [count, ...groups] = controlTarget;
  return groups.slice(0, count).map(group => ({ group, action: SEE_MOTION }));
}

function sceneOf({ settings }: Node): Order[] {
  const [mode, scene] = settings.linkedScene ?? [0];
  return mode ? [startScene(scene)] : [];
}

/** All sensors: the groups that their targets are in, which drive nothing, and the scene that they start. */
export const sensor: VendorKind = {
  [BRAND]: {
    16: ({ node, bytes }) => {
      node.settings.groups = bytes.slice(1);
    },
    24: ({ node, bytes }) => {
      node.settings.linkedScene = bytes.slice(1);
    },
  },
  trigger: node => [...targetsOf(node), ...sceneOf(node)],
  senses: true,
};

/**
 * Sensitivity, detection range, shielding distance, filter time, departure delay, admission sensitivity and entry
 * distance.
 */
export const radarSensor: VendorKind = {
  [BRAND]: setting({
    read: 111,
    write: 112,
    answer: 113,
    initial: [5, ...[600, 30, 10, 30].flatMap(u16), 5, ...u16(100)],
  }),
};

export const indicator: VendorKind = {
  [BRAND]: setting({ read: 40, write: 41, answer: 42, initial: [1] }),
};

/** Detection range in percent, delay, presence, motion, high sensitivity. */
export const presenceSensor: VendorKind = {
  [BRAND]: setting({ read: 114, write: 115, answer: 116, initial: [80, ...u16(30), 1, 1, 1] }),
};
