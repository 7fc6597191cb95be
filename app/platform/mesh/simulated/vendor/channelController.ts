import { readU16 } from '../bytes';
import { dimTo, switchTo } from '../light';
import type { VendorKind } from './message';

/** Its units from 1 on are driven by messages of their own. */
export const channelController: VendorKind = {
  32794: {
    5: ({ bytes, command }) => command(bytes[1], dimTo(readU16(bytes, 2))),
    11: ({ bytes, command }) => command(bytes[1], switchTo(bytes[2])),
  },
};
