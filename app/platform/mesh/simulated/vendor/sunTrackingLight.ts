import { f32, readU16, u16 } from '../bytes';
import type { Node } from '../node';
import { ACCEPTED, type Handler, setting, VALUE, type VendorKind } from './message';

const OPCODE = 0x8021;

/** Answers that bring the angle of a motor. */
const HORIZONTAL = 22;
const PITCH = 25;

const accept =
  (answer: number): Handler =>
  ({ reply }) =>
    reply([answer, ACCEPTED]);

const dateOf = (date: Date) => [...u16(date.getFullYear()), date.getMonth() + 1, date.getDate()];

/** Hour, horizontal angle and pitch. */
const sunPath = [
  [6, 0, 5],
  [12, 150, 65],
  [18, 300, 5],
];

const angle = (node: Node, setting: number) => f32(readU16(node.settings[setting] ?? [], 0));

/** Lights that follow the sun with two motors. Speeds are places in a list, from 1; angles are in degrees. */
export const sunTrackingLight: VendorKind = {
  [OPCODE]: {
    // Where it stands on earth
    1: accept(2),
    // The day in quick motion
    ...setting({ read: 3, write: 4, answer: 5, initial: [0, ...u16(5)] }),
    6({ node, reply }) {
      const now = new Date(Date.now() + node.clockOffset);
      const time = [now.getHours(), now.getMinutes(), now.getSeconds()];
      reply([7, VALUE, 0, ...dateOf(now), ...time, ...angle(node, HORIZONTAL), ...angle(node, PITCH)]);
    },
    8({ node, reply }) {
      const plan = sunPath.flatMap(([hour, horizontal, pitch]) => [hour, 0, ...f32(horizontal), ...f32(pitch)]);
      reply([9, VALUE, ...u16(1), ...dateOf(new Date(Date.now() + node.clockOffset)), ...plan]);
    },
    12: accept(13),
    // By hand
    ...setting({ read: 15, write: 14, answer: 16, initial: [0], isSilent: true }),
    ...setting({ read: 21, write: 20, answer: HORIZONTAL, initial: u16(0), isSilent: true }),
    ...setting({ read: 24, write: 23, answer: PITCH, initial: u16(0), isSilent: true }),
    ...setting({ read: 28, write: 27, answer: 29, initial: u16(1), isSilent: true }),
  },
};
