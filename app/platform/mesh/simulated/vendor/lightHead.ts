import { readU16, u16 } from '../bytes';
import type { Node } from '../node';
import { BRAND, type VendorKind } from './message';

const MOVE = 0xfff4;
const POSITIONS = 0xfff5;

const MORE_FOLLOW = 3;

/** Where zoom, rotation and swing begin: the head hangs straight, in the middle of its swing. */
const START = [0, 0, 30];

const positions = ({ settings }: Node) => START.map((start, motor) => settings[`motor${motor}`] ?? u16(start));

/** One record a motor; pings number the motors from 1, and answers from 0. */
const motorRecords = (node: Node, firstMotor: number) =>
  positions(node).flatMap((position, place, { length }) => [
    place + 1 < length ? MORE_FOLLOW : 0,
    firstMotor + place,
    ...position,
  ]);

/** Lamps on a head with three motors. */
export const lightHead: VendorKind = {
  [BRAND]: {
    49: ({ node, bytes: [, , motor] }) => {
      delete node.settings[`motor${motor}`];
    },
  },
  [MOVE]: ({ node, bytes, reply }) => {
    node.settings[`motor${bytes[1]}`] = u16(readU16(bytes, 2));
    reply(motorRecords(node, 0), POSITIONS);
  },
  pingRecord: node => motorRecords(node, 1),
};
