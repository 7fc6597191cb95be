import type { Command } from '../light';
import { BRAND, type VendorKind } from './message';

const STOP = 0x9003;
const stay: Command = { status: 'onLevelStatus', change: position => position };

export const curtain: VendorKind = {
  [STOP]: ({ command }) => command(0, stay),
};

/** Curtains that learn their stroke by themselves can forget it. */
export const selfLearning: VendorKind = {
  [BRAND]: { 43: ({ reply }) => reply([44]) },
};
