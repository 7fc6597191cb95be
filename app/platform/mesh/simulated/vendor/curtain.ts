import { type Command, dimTo, stay } from '../light';
import { BRAND, type VendorKind } from './message';

const STOP = 0x9003;
const REVERSE = 0x9004;

export const curtain: VendorKind = {
  [STOP]: ({ command }) => command(0, stay),
  [REVERSE]: ({ node: { settings } }) => {
    settings.reversed = [settings.reversed?.[0] ? 0 : 1];
  },
};

/** Curtains that learn their stroke by themselves can forget it. */
export const selfLearning: VendorKind = {
  [BRAND]: { 43: ({ reply }) => reply([44]) },
};

const runs: Record<number, Command | undefined> = { 1: dimTo(65535), 2: dimTo(0), 3: stay };
const FORGET_LIMITS = 7;
const KEEP_LIMIT = 9;

/** Roller curtains are run to each end and told to keep the place: 1 the upper limit, 2 the lower. */
export const taughtLimits: VendorKind = {
  [BRAND]: {
    85: ({ node: { settings }, bytes: [, , order, limit], command }) => {
      const run = runs[order];
      if (run) command(0, run);
      if (order === FORGET_LIMITS) settings.limits = [];
      if (order === KEEP_LIMIT) settings.limits = [...new Set([...(settings.limits ?? []), limit])];
    },
  },
};
