import type { HomeDocument, RoomEntry } from '../app/core/homeTypes';
import { storeRecords } from '../app/platform/mesh/simulated/records';
import { HOME, lampHome } from '../app/platform/mesh/simulated/startingWorld';

const ROOMS = ['Living room', 'Bedroom', 'Kitchen', 'Office'];

/** A room with its mirrors for curtains and sensors. */
const roomEntries = (id: number, name: string): RoomEntry[] =>
  [id, id + 32, id + 64].map(roomId => ({ roomId, name, groups: [], sort: id }));

function homeDocument(network: { id: string; password: string; name: string }): HomeDocument {
  const { id: netId, password, name } = network;
  const scene = [
    { sceneId: 256, name: 'All on', icon: 12, sort: 0 },
    { sceneId: 257, name: 'All off', icon: 13, sort: 0 },
  ];
  const rooms = ['All', ...ROOMS].flatMap((room, id) => roomEntries(id, room));
  const net = { meshUid: '', netId, name, password, rooms, groups: [], scene, quick: [], devices: [] };
  return {
    data: [{ name, location: '', authority: 'manage', uuid: '', themeUid: '2', accessMode: 'private', netData: [net] }],
  };
}

/**
 * What a browser's store holds for somebody who has a home: the furnished one of the simulated world, or one of so many
 * lamps. Its devices report themselves when the app joins it.
 */
export function seededStore(lamps?: number): Record<string, string> {
  const network = lamps === undefined ? HOME : { id: '12131415', password: '1234', name: 'Lamp house' };
  return {
    firstUsing: '1',
    using: network.id,
    data: JSON.stringify(homeDocument(network)),
    ...(lamps === undefined ? {} : storeRecords(lampHome({ ...network, rooms: ROOMS, lamps }))),
  };
}
