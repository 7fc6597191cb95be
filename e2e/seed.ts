import type { DeviceEntry, HomeDocument, RoomEntry } from '../app/core/home/homeTypes';
import type { Node } from '../app/platform/mesh/simulated/node';
import { productOf } from '../app/platform/mesh/simulated/products';
import { storeRecords } from '../app/platform/mesh/simulated/records';
import { furnish, type Plan } from '../app/platform/mesh/simulated/starting/furnish';
import { lampHome, NETWORKS } from '../app/platform/mesh/simulated/startingWorld';

const DEFAULT_THEME = '2';

/** A room with its mirrors for curtains and sensors. */
const roomEntries = (id: number, name: string): RoomEntry[] =>
  [id, id + 32, id + 64].map(roomId => ({ roomId, name, groups: [], sort: id }));

/** What the home remembers of a lamp from the days when it had power. */
function lampEntry(node: Node, sort: number): DeviceEntry {
  const { appId, companyId } = productOf(node);
  return {
    btAddr: node.address,
    name: node.stored.name ?? node.address,
    index: 0,
    group: node.units[0].groups,
    appId,
    apperanceType: 'light',
    buttonNames: [],
    buttonSettings: [],
    unitCount: 1,
    controlIds: [],
    sort,
    isLoad: false,
    pid: node.productId,
    cid: companyId,
  };
}

function homeDocument(plan: Plan, themeUid: string): HomeDocument {
  const { id, password, name, rooms: roomNames = [] } = plan;
  const rooms = ['All devices', ...roomNames].flatMap((room, index) => roomEntries(index, room));
  const scene = [
    { sceneId: 256, name: 'All on', icon: 12, sort: 0 },
    { sceneId: 257, name: 'All off', icon: 13, sort: 0 },
  ];
  const devices = furnish(plan).nodes.flatMap((node, place) => (node.isUnplugged ? [lampEntry(node, place)] : []));
  const net = { meshUid: '', netId: id, name, password, rooms, groups: [], scene, quick: [], devices };
  return {
    data: [{ name, location: '', authority: 'manage', uuid: '', themeUid, accessMode: 'private', netData: [net] }],
  };
}

export type Seed = {
  /** Which of the simulated networks is the home. */
  network?: keyof typeof NETWORKS;
  /** A home of so many lamps, spread over the rooms, in place of a furnished one. */
  lamps?: number;
  rooms?: readonly string[];
  /** Its uid; otherwise the one that the network stores. What isn't built in comes from the development cloud. */
  theme?: string;
  /** Where the phone was last, in degrees. */
  position?: { longitude: number; latitude: number };
};

/**
 * What a browser's store holds for somebody who has a home in the simulated world. Its devices report themselves when
 * the app joins it.
 */
export function seededStore({ network = 'home', lamps, rooms, theme, position }: Seed = {}): Record<string, string> {
  const furnished: Plan = NETWORKS[network];
  const lampHouse = { id: '12131415', password: '1234', name: 'Lamp house', rooms: rooms ?? furnished.rooms ?? [] };
  const plan = lamps === undefined ? furnished : { ...furnished, ...lampHouse, residents: [] };
  return {
    firstUsing: '1',
    using: plan.id,
    data: JSON.stringify(homeDocument(plan, theme ?? String(plan.theme ?? DEFAULT_THEME))),
    ...(position && { longitude: String(position.longitude), latitude: String(position.latitude) }),
    ...(lamps === undefined ? {} : storeRecords(lampHome({ ...lampHouse, lamps }))),
  };
}
