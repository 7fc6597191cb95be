import { u16 } from '../bytes';
import { BRAND, VALUE, type VendorKind } from './message';

/** What the lamp measures on the desk, in lux. */
const PRESENT_LIGHT = 420;

/** Desk lamps with a light sensor: the light that is enough without them. */
export const sensorDeskLamp: VendorKind = {
  [BRAND]: {
    93: ({ node, reply }) => reply([95, VALUE, 0, 0, ...(node.settings.enoughLight ?? u16(300))]),
    94: ({ node }) => {
      node.settings.enoughLight = u16(PRESENT_LIGHT);
    },
  },
};

/** Desk lamps that play programs: they keep the one that they were told, or that a scene started. */
export const programDeskLamp: VendorKind = {
  [BRAND]: {
    92: ({ node, bytes }) => {
      node.settings.program = bytes.slice(1, 2);
    },
  },
};
