import { zeros } from '../bytes';
import type { VendorKind, VendorMessage } from './message';

const READ = 0xffd0;
const WRITE = 0xffd1;
const ANSWER = 0xffd3;

/** Kind of recording, its interval, how triggers count, and the rated power of 16 units. */
const sendEnergySetting = ({ node, reply }: VendorMessage) => reply(node.settings.energy ?? zeros(36), ANSWER);

/** What every lamp knows: how it records its energy. */
export const lamp: VendorKind = {
  [READ]: sendEnergySetting,
  [WRITE]: message => {
    message.node.settings.energy = [...message.bytes];
    sendEnergySetting(message);
  },
};
