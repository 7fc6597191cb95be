import type { Command } from '../light';
import { BRAND, type VendorKind } from './message';

const stop: Command = { status: 'onLevelStatus', change: position => position };

export const curtain: VendorKind = {
  36867: ({ command }) => command(0, stop),
};

/** Curtains that learn their stroke by themselves can forget it. */
export const selfLearning: VendorKind = {
  [BRAND]: { 43: ({ reply }) => reply([44]) },
};
