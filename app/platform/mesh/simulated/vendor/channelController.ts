import { readU16 } from '../bytes';
import { dimTo, switchTo } from '../light';
import type { VendorKind } from './message';

const CHANNEL = 0x801a;

/** Its units from 1 on are driven by messages of their own. */
export const channelController: VendorKind = {
  [CHANNEL]: {
    5: ({ bytes, command }) => command(bytes[1], dimTo(readU16(bytes, 2))),
    11: ({ bytes, command }) => command(bytes[1], switchTo(bytes[2])),
  },
};
