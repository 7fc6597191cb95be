import { TOGGLE, unitOf } from '../acting/orders';
import { u16, zeros } from '../bytes';
import { isConfigured } from './configuration';
import { BRAND, type Handler, setting, type VendorKind } from './message';

/** Panels and remotes tell which of their keys have been configured: 0, or else 255. */
export const keys = (count: number): VendorKind => ({
  keyCount: count,
  [BRAND]: {
    1: ({ node, reply }) =>
      reply(
        Array.from({ length: count }, (_, key) => (isConfigured(node, key) ? 0 : 255)),
        0xfffc,
      ),
  },
});

/** Until it is configured, a key switches the load behind it. */
export const ownLoads: VendorKind = {
  press: (node, key) =>
    node.units[key] && !isConfigured(node, key) ? [{ units: unitOf(node, key), action: TOGGLE }] : [],
};

/** Mains panels: the hours in which the keys are locked, and whether they are. */
export const childLock: VendorKind = {
  [BRAND]: {
    ...setting({ read: 68, write: 69, answer: 70, initial: zeros(4) }),
    ...setting({ read: 71, write: 72, answer: 73, initial: [0] }),
  },
};

const keep =
  (name: string): Handler =>
  ({ node, bytes }) => {
    node.settings[name] = bytes.slice(1);
  };

/** Levels of the back-light at rest and on motion, vibration of the keys, and how long motion counts. */
export const panelSettings: VendorKind = {
  [BRAND]: {
    7: keep('backlight'),
    8: keep('vibration'),
    9: keep('motionTime'),
    10: ({ node: { settings }, reply }) => {
      const { backlight = [32750, 65535].flatMap(u16), vibration = u16(1), motionTime = u16(10) } = settings;
      reply([11, ...backlight, ...vibration, ...motionTime]);
    },
  },
};

/** Start and end of the time in which the back-light is on; zeros mean all day. */
export const backlightHours: VendorKind = {
  [BRAND]: setting({ read: 12, write: 13, answer: 14, initial: zeros(4), isSilent: true }),
};

/** Orange [0, 1] or white [1, 0]; the answers have no status. */
export const keyColour: VendorKind = {
  [BRAND]: {
    32: ({ node, reply }) => reply([34, ...(node.settings.keyColour ?? [1, 0])]),
    33: ({ node, bytes, reply }) => {
      node.settings.keyColour = bytes.slice(1);
      reply([34, ...bytes.slice(1)]);
    },
  },
};

/** A leading number, then red, green and blue of eight keys. */
export const keyColours: VendorKind = {
  [BRAND]: setting({ read: 89, write: 90, answer: 91, initial: [0, ...new Array(24).fill(255)] }),
};

/** Red, green and blue of both colours. */
export const twoColours: VendorKind = {
  [BRAND]: setting({ read: 125, write: 126, answer: 127, initial: [255, 255, 255, 255, 128, 0] }),
};
