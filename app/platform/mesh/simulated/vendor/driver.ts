/*
 * Lets LED drivers have their wiring, frequency or current read and written. Values are kept in
 * the node's settings, and the initial ones are told until something is written.
 */
import { u16, u32 } from '../bytes';
import { ACCEPTED, BRAND, setting, VALUE, type VendorKind } from './message';

/** LED drivers: the output of each colour channel. */
const wired = (defaultWiring: readonly number[]): VendorKind => ({
  [BRAND]: {
    // The default wiring comes before the current one: unwritten, [1, 2] gives 67, 254, 1, 2, 1,
    // 2.
    65: ({ node, reply }) => reply([67, VALUE, ...defaultWiring, ...(node.settings.wiring ?? defaultWiring)]),
    66: ({ node, bytes, reply }) => {
      node.settings.wiring = bytes.slice(1);
      reply([67, ACCEPTED]);
    },
  },
});

export const driver = wired([1, 2]);
export const fiveOutputs = wired([1, 2, 3, 4, 5]);

/** In Hz. */
export const adjustableFrequency: VendorKind = {
  [BRAND]: setting({ read: 81, write: 82, answer: 83, initial: u32(4000) }),
};

/** In mA. */
export const adjustableCurrent: VendorKind = {
  [BRAND]: setting({ read: 35, write: 36, answer: 37, initial: u16(300) }),
};
