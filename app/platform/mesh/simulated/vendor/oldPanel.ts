import { type Order, SWITCH_OFF, SWITCH_ON, startScene, TOGGLE } from '../acting/orders';
import { readU16, zeros } from '../bytes';
import type { Node } from '../node';
import { BRAND, type VendorKind, type VendorMessage } from './message';

const KEYS = 4;
/** Function, acknowledgement, kind of address, 7 address bytes, scene u16, level i32; zeros while unset. */
const RECORD = 16;

const recordOf = (node: Node, key: number): readonly number[] => node.settings[`key${key}`] ?? zeros(RECORD);

const sendRecords = ({ node, reply }: VendorMessage) =>
  reply([2, 0, ...Array.from({ length: KEYS }, (_, key) => recordOf(node, key)).flat()]);

/** By function code; lamps and curtains have codes of their own. */
const actions: Record<number, number[]> = {
  7: SWITCH_ON,
  8: SWITCH_OFF,
  9: TOGGLE,
  14: SWITCH_ON,
  15: SWITCH_OFF,
  16: TOGGLE,
};
const SCENE = 20;

function ordersOf(record: readonly number[]): Order[] {
  const [code, , isGroups, ...address] = record;
  const action = actions[code];
  if (code === SCENE) return [startScene(readU16(record, 10))];
  if (!action) return [];
  if (!isGroups) return [{ units: address.slice(0, 7), action }];
  const [count, ...groups] = address;
  return groups.slice(0, count).map(group => ({ group, action }));
}

/** Panels of the first generation. */
export const oldPanel: VendorKind = {
  [BRAND]: {
    0: message => {
      const [, key, ...record] = message.bytes;
      message.node.settings[`key${key}`] = record;
      sendRecords(message);
    },
    1: sendRecords,
  },
  press: (node, key) => ordersOf(recordOf(node, key)),
};
