import type { HomeDocument, RoomEntry } from '../app/core/home/homeTypes';
import { storeRecords } from '../app/platform/mesh/simulated/records';
import { HOME, lampHome } from '../app/platform/mesh/simulated/startingWorld';

const ROOMS = ['Living room', 'Bedroom', 'Kitchen', 'Office'];

type Network = { id: string; password: string; name: string };

/** A room with its mirrors for curtains and sensors. */
const roomEntries = (id: number, name: string): RoomEntry[] =>
  [id, id + 32, id + 64].map(roomId => ({ roomId, name, groups: [], sort: id }));

function homeDocument({ id, password, name }: Network, roomNames: string[], themeUid: string): HomeDocument {
  const rooms = ['All devices', ...roomNames].flatMap((room, index) => roomEntries(index, room));
  const scene = [
    { sceneId: 256, name: 'All on', icon: 12, sort: 0 },
    { sceneId: 257, name: 'All off', icon: 13, sort: 0 },
  ];
  const net = { meshUid: '', netId: id, name, password, rooms, groups: [], scene, quick: [], devices: [] };
  return {
    data: [{ name, location: '', authority: 'manage', uuid: '', themeUid, accessMode: 'private', netData: [net] }],
  };
}

type Seed = {
  /** A home of so many lamps, spread over the rooms, in place of the furnished one. */
  lamps?: number;
  rooms?: string[];
  theme?: string;
};

/**
 * What a browser's store holds for somebody who has a home in the simulated world. Its devices report themselves when
 * the app joins it.
 */
export function seededStore({ lamps, rooms = ROOMS, theme = '2' }: Seed = {}): Record<string, string> {
  const network = lamps === undefined ? HOME : { id: '12131415', password: '1234', name: 'Lamp house' };
  return {
    firstUsing: '1',
    using: network.id,
    data: JSON.stringify(homeDocument(network, rooms, theme)),
    ...(lamps === undefined ? {} : storeRecords(lampHome({ ...network, rooms, lamps }))),
  };
}
