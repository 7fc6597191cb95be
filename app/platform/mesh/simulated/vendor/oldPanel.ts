/*
 * Keeps one record for each key of a panel and turns it into orders when the key is pressed. A
 * write stores the record and answers with those of all keys, just as a read does. On a press,
 * ordersOf takes the record apart and actionOf finds the action for its function code.
 */
import { type Order, SWITCH_OFF, SWITCH_ON, startScene, TOGGLE } from '../acting/orders';
import { readU16, u16, zeros } from '../bytes';
import type { Node } from '../node';
import { BRAND, type VendorKind, type VendorMessage } from './message';

const KEYS = 4;
/** Function, acknowledgement, kind of address, 7 address bytes, scene u16, level i32; zeros while unset. */
const RECORD = 16;

const recordOf = (node: Node, key: number): readonly number[] => node.settings[`key${key}`] ?? zeros(RECORD);

const sendRecords = ({ node, reply }: VendorMessage) =>
  reply([2, 0, ...Array.from({ length: KEYS }, (_, key) => recordOf(node, key)).flat()]);

const SCENE = 20;

/** By function code, with the record's last four bytes; lamps and curtains have codes of their own. */
function actionOf(code: number, value: readonly number[]): number[] | undefined {
  const withValue = (opcode: number) => [...u16(opcode), ...value];
  const actions: [codes: number[], action: number[]][] = [
    [[7, 14, 21], SWITCH_ON],
    [[8, 15], SWITCH_OFF],
    [[9, 10, 16, 22], TOGGLE],
    [[5, 18], withValue(873)],
    [[11], withValue(876)],
    [[12], u16(36867)],
    [[13], withValue(936)],
    [[24], withValue(1000)],
    [[34], u16(1274)],
  ];
  return actions.find(([codes]) => codes.includes(code))?.[1];
}

/**
 * An unset record has code 0, which matches no action, so its key does nothing.
 */
function ordersOf(record: readonly number[]): Order[] {
  const [code, , isGroups, ...address] = record;
  const action = actionOf(code, record.slice(12));
  // This comes before the check for an action, because actionOf doesn't know the scene code and
  // the key would do nothing.
  if (code === SCENE) return [startScene(readU16(record, 10))];
  if (!action) return [];
  if (!isGroups) return [{ units: address.slice(0, 7), action }];
  const [count, ...groups] = address;
  // The first address byte is the count: 2, 5, 9, 0 gives one order for group 5 and one for group
  // 9.
  return groups.slice(0, count).map(group => ({ group, action }));
}

/** Panels of the first generation. */
export const oldPanel: VendorKind = {
  keyCount: KEYS,
  [BRAND]: {
    0: message => {
      // The first byte only selected this handler. The key follows, counted from 0, and the rest
      // is its record.
      const [, key, ...record] = message.bytes;
      message.node.settings[`key${key}`] = record;
      sendRecords(message);
    },
    1: sendRecords,
  },
  press: (node, key) => ordersOf(recordOf(node, key)),
};
