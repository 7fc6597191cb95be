import type { Bytes } from '../../contract';
import { addressBytes, byte, u16 } from '../bytes';
import type { Node } from '../node';

/**
 * What somebody has others do: a panel, a sensor, a timer, or the app itself. An action is an opcode and its
 * parameters. Units are named by the address of their device and a mask of their indexes; 255s name everybody.
 */
export type Order = { action: Bytes } & ({ group: number } | { units: Bytes });

export const everybody = new Array<number>(8).fill(255);
export const unitOf = (node: Node, index: number) => [...addressBytes(node.address), ...u16(1 << index)];

export const SWITCH_ON = [...u16(841), 1];
export const SWITCH_OFF = [...u16(841), 0];
export const TOGGLE = u16(844);
/** Each lamp does what it was told to do when a sensor sees motion. */
export const SEE_MOTION = u16(1116);
export const startScene = (scene: number): Order => ({ units: everybody, action: [...u16(780), scene] });

/** Records that begin with their length and their type. */
function records(bytes: Bytes) {
  const found: { type: number; value: Bytes }[] = [];
  for (let at = 0; at < bytes.length; at += 1 + byte(bytes[at])) {
    found.push({ type: byte(bytes[at + 1]), value: bytes.slice(at + 2, at + 1 + byte(bytes[at])) });
  }
  return found;
}

/** Records that say for each receiver what it has to do. */
export const ordersIn = (bytes: Bytes) =>
  records(bytes).flatMap(({ type, value }): Order[] => {
    if (type === 4) return [{ units: value.slice(0, 8), action: value.slice(8) }];
    if (type === 5) return [{ group: value[0], action: value.slice(1) }];
    return [];
  });

/** Lists of receivers that all have to do the same. */
const ordersFor = (receivers: Bytes, action: Bytes) =>
  records(receivers).flatMap(({ type, value }): Order[] => {
    if (type === 3) return value.map(group => ({ group, action }));
    if (type !== 2) return [];
    const count = Math.floor(value.length / 8);
    return Array.from({ length: count }, (_, place) => ({ units: value.slice(8 * place, 8 * place + 8), action }));
  });

const ROOM = 1;
const ONE_ACTION = 3;
const MANY_ACTIONS = 4;

/** What was written for a key or a sensor: its place, a kind, and what the kind asks for. */
export function ordersOf(configuration: Bytes): Order[] {
  // The highest bit only asks for a common start
  const kind = byte(configuration[1]) & 127;
  if (kind === ROOM) return [{ group: configuration[4], action: configuration.slice(12, 17) }];
  if (kind === MANY_ACTIONS) return ordersIn(configuration.slice(2));
  if (kind !== ONE_ACTION) return [];
  return ordersFor(configuration.slice(51), configuration.slice(36, 36 + byte(configuration[35])));
}
