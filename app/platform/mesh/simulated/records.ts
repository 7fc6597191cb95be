import type { Network } from './network';
import type { Node } from './node';

export type WorldRecord = Network | Node;
export type WorldRecords = { networks: Network[]; nodes: Node[] };

/** Key of the list of all other keys. */
export const INDEX_KEY = 'simulatedMesh';
export const isNode = (record: WorldRecord): record is Node => 'address' in record;
export const keyOf = (record: WorldRecord) => `${INDEX_KEY}/${isNode(record) ? record.address : record.id}`;

/** What a store holds after these networks and devices were saved: keys and texts, to fill a store from outside. */
export function storeRecords({ networks, nodes }: WorldRecords): Record<string, string> {
  const records = [...networks, ...nodes].map(record => [keyOf(record), JSON.stringify(record)]);
  return { ...Object.fromEntries(records), [INDEX_KEY]: JSON.stringify(records.map(([key]) => key)) };
}
