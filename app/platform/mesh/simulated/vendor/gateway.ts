import { u16 } from '../bytes';
import { ACCEPTED, BRAND, VALUE, type VendorKind } from './message';

const OPCODE = 0x800c;

const WIFI_MODULE = { appId: 61721, version: [2, 3] };

/** Host and port as texts, each behind its length. */
const noServer = [0, 0];

/** Gateways: the Wi-Fi network and the server that they use. */
export const gateway: VendorKind = {
  [OPCODE]: {
    // The name and password of a network are of no use here, and aren't kept
    0: ({ reply }) => reply([1, ACCEPTED]),
    6: ({ node, bytes, reply }) => {
      node.settings.server = bytes.slice(1);
      reply([7, ACCEPTED]);
    },
    8: ({ node, reply }) => reply([9, ...(node.settings.server ?? noServer)]),
    14: ({ reply }) => reply([15, ...u16(WIFI_MODULE.appId), ...WIFI_MODULE.version]),
  },
};

/** Gateways that can be wired (0) or use Wi-Fi (1). */
export const twoConnections: VendorKind = {
  [OPCODE]: {
    20: ({ node, reply }) => reply([21, ...(node.settings.connection ?? [0])]),
    24: ({ node, bytes, reply }) => {
      node.settings.connection = bytes.slice(1);
      reply([25]);
    },
  },
};

/** Gateways to another platform, which need a key from the cloud. It isn't kept; only that there is one. */
export const platformGateway: VendorKind = {
  [BRAND]: {
    20: ({ node, reply }) => reply([22, VALUE, node.settings.hasKey ? 0 : 1]),
    21: ({ node, reply }) => {
      node.settings.hasKey = [1];
      reply([22, ACCEPTED]);
    },
    26: ({ reply }) => reply([28, ACCEPTED]),
    38: ({ reply }) => reply([39]),
  },
};
