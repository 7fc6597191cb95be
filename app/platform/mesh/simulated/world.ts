import { store } from '../../store';
import type { AddressText } from '../contract';
import { addressText } from './bytes';
import type { Network } from './network';
import { type Node, virtualKey } from './node';
import { INDEX_KEY, isNode, keyOf, type WorldRecord } from './records';
import { startingWorld } from './startingWorld';
import { readKeys, readRecords } from './storedWorld';

const networks = new Map<string, Network>();
const nodes = new Map<AddressText, Node>();
const nodesByVirtualAddress = new Map<string, Node>();

const storedKeys = new Set<string>();
const changed = new Set<WorldRecord>();
let writing: ReturnType<typeof setTimeout> | undefined;

function put(record: WorldRecord) {
  if (isNode(record)) {
    nodes.set(record.address, record);
    nodesByVirtualAddress.set(virtualKey(record.vAddr), record);
  } else {
    networks.set(record.id, record);
  }
}

/**
 * All networks and devices around the phone. It begins as the starting world; what has changed since then is kept in
 * the store, one record for each network and device.
 */
export const world = {
  networks: networks as ReadonlyMap<string, Network>,
  nodes: nodes as ReadonlyMap<AddressText, Node>,

  nodeAt: (address: readonly number[]) =>
    address.length === 4 ? nodesByVirtualAddress.get(virtualKey(address)) : nodes.get(addressText(address)),

  membersOf: (network: Network) => [...nodes.values()].filter(node => node.network === network.id),

  /** Takes a new record in, or notes that one has changed. The store is written once a tick. */
  save(record: WorldRecord) {
    put(record);
    changed.add(record);
    writing ??= setTimeout(world.write);
  },

  write() {
    clearTimeout(writing);
    writing = undefined;
    const known = storedKeys.size;
    for (const record of changed) {
      store.setItem(keyOf(record), JSON.stringify(record));
      storedKeys.add(keyOf(record));
    }
    changed.clear();
    if (storedKeys.size > known) {
      // Another tab of the browser may have added its own
      store.setItem(INDEX_KEY, JSON.stringify([...new Set([...(readKeys() ?? []), ...storedKeys])]));
    }
  },

  /** Forgets what is in memory and reads it again. */
  read() {
    for (const collection of [networks, nodes, nodesByVirtualAddress, storedKeys, changed]) collection.clear();
    const start = startingWorld();
    for (const record of [...start.networks, ...start.nodes]) put(record);
    const records = readRecords();
    // Its devices and networks belong together: with one of them damaged, all begin anew
    if (!records) store.removeItem(INDEX_KEY);
    for (const record of records ?? []) {
      put(record);
      storedKeys.add(keyOf(record));
    }
  },
};
