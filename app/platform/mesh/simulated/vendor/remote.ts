import { startScene, TOGGLE } from '../acting/orders';
import { u32 } from '../bytes';
import { BRAND, type VendorKind } from './message';

/** Battery devices count how long they were awake and have worked, both in seconds, and the presses of each key. */
export const counters = (keyCount: number): VendorKind => ({
  keyCount,
  [BRAND]: {
    134: ({ node, reply }) => {
      const { presses = [] } = node.settings;
      const counts = Array.from({ length: keyCount }, (_, key) => presses[key] ?? 0);
      const awake = 60 * counts.reduce((sum, count) => sum + count, 0);
      reply([135, ...[awake, 86_400 + awake, ...counts].flatMap(u32)]);
    },
  },
  press: (node, key) => {
    const presses = [...(node.settings.presses ?? new Array(keyCount).fill(0))];
    presses[key]++;
    node.settings.presses = presses;
    return [];
  },
});

/** Remotes that drive the room that they were given as their control target. */
export const roomRemote: VendorKind = {
  press: ({ units: [{ settings }] }) => {
    const room = settings.target?.controlType;
    return room === undefined ? [] : [{ group: room, action: TOGGLE }];
  },
};

const SCENES = 0x8014;
const NO_SCENE = 255;

/** The scene behind each of ten keys. */
export const lightHeadRemote: VendorKind = {
  keyCount: 10,
  [SCENES]: {
    0: ({ node, reply }) => reply([2, ...(node.settings.scenes ?? new Array(10).fill(NO_SCENE))]),
    1: ({ node, bytes }) => {
      node.settings.scenes = bytes.slice(1);
    },
  },
  press: (node, key) => {
    const scene = node.settings.scenes?.[key] ?? NO_SCENE;
    return scene === NO_SCENE ? [] : [startScene(scene)];
  },
};
