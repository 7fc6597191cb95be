import { u16 } from '../bytes';
import { ACCEPTED, BRAND, type Handler, VALUE, type VendorKind } from './message';

const OPCODE = 0x800c;

const WIFI_MODULE = { appId: 61721, version: [2, 3] };

/** Host and port as texts, each behind its length. */
const noServer = [0, 0];

const RESTART = 1479;

const SHORTEST_WIFI_PASSWORD = 8;
const [REFUSED, WRONG_HOST, WRONG_PORT] = [1, 1, 2];

/** The two texts of a message. */
function textsOf(bytes: readonly number[]) {
  const textAt = (place: number) => String.fromCharCode(...bytes.slice(place + 1, place + 1 + bytes[place]));
  return [textAt(1), textAt(2 + bytes[1])];
}

/** The name and password of a network are of no use here, and aren't kept. */
const joinWifi: Handler = ({ bytes, reply }) => {
  const [name, password] = textsOf(bytes);
  reply([1, name && password.length >= SHORTEST_WIFI_PASSWORD ? ACCEPTED : REFUSED]);
};

/** Gateways: the Wi-Fi network and the server that they use. */
export const gateway: VendorKind = {
  [RESTART]: ({ node }) => {
    node.settings.restarts = [1 + (node.settings.restarts?.[0] ?? 0)];
  },
  [OPCODE]: {
    0: joinWifi,
    6: ({ node, bytes, reply }) => {
      const [host, port] = textsOf(bytes);
      if (!/^[\w.-]+$/.test(host)) return reply([7, WRONG_HOST]);
      if (!/^\d{1,5}$/.test(port)) return reply([7, WRONG_PORT]);
      node.settings.server = bytes.slice(1);
      reply([7, ACCEPTED]);
    },
    8: ({ node, reply }) => reply([9, ...(node.settings.server ?? noServer)]),
    14: ({ node, reply }) =>
      reply([15, ...u16(WIFI_MODULE.appId), ...(node.settings.wifiVersion ?? WIFI_MODULE.version)]),
    // The address of an image, which is taken to hold what its name says.
    16: ({ node, bytes }) => {
      const [, appId, ...version] = /(\d+)_(\d+)_(\d+)\.bin$/.exec(String.fromCharCode(...bytes))?.map(Number) ?? [];
      if (appId === WIFI_MODULE.appId) node.settings.wifiVersion = version;
    },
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
  [OPCODE]: { 0: joinWifi },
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
