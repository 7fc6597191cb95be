import { zeros } from '../bytes';
import type { VendorKind } from './message';

const READ = 0xffd0;
const WRITE = 0xffd1;
const ANSWER = 0xffd3;

/** The kind of recording that forgets what was recorded. */
export const CLEARED = 3;

/**
 * What every lamp knows: how it records its energy. That is the kind of recording, its interval, how triggers count, and
 * the rated power of 16 units.
 */
export const lamp: VendorKind = {
  [READ]: ({ node, reply }) => reply(node.settings.energy ?? zeros(36), ANSWER),
  [WRITE]: ({ node, bytes }) => {
    node.settings.energy = [...bytes];
    if (bytes[0] === CLEARED) node.settings.clearedAt = [Date.now()];
  },
};
