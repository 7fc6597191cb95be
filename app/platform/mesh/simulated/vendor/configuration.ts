import { ordersOf } from '../acting/orders';
import type { Node } from '../node';
import type { VendorKind } from './message';

const READ = 0xfff9;
const WRITE = 0xfffa;
const ANSWER = 0xfffb;
const UNSET = 255;

/** What was written for a key; a sensor has one place, and a sensor lamp six. */
const configurationAt = (node: Node, place: number): readonly number[] =>
  node.settings[`place${place}`] ?? [place, UNSET, 0];

export const isConfigured = (node: Node, place: number) => configurationAt(node, place)[1] !== UNSET;

/** Panels and sensors keep what they have others do. */
export const configurable: VendorKind = {
  // Every write needs its answer: it releases the next one
  [WRITE]: ({ node, bytes, reply }) => {
    node.settings[`place${bytes[0]}`] = [...bytes];
    reply([0], ANSWER);
  },
  [READ]: ({ node, bytes: [place], reply }) => reply(configurationAt(node, place), ANSWER),
  press: (node, key) => ordersOf(configurationAt(node, key)),
  trigger: node => [0, 1, 2, 3, 4, 5].flatMap(place => ordersOf(configurationAt(node, place))),
};
