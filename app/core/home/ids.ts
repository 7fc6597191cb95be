import type { GoneIds, NetEntry } from './homeTypes';

export const DEMO_NET_ID = '1';
/** The current home's id while it is the demo home, whatever its entry says. */
export const DEMO_HOME_UID = '1111';

export const isDemoNet = ({ netId }: Pick<NetEntry, 'netId'>) => String(netId) === DEMO_NET_ID;

const idsIn = ({ rooms, groups, scene }: NetEntry): GoneIds => ({
  groups: [...rooms.map(({ roomId }) => Number(roomId)), ...groups.map(({ groupId }) => Number(groupId))],
  scenes: scene.map(({ sceneId }) => Number(sceneId)),
});

/** Runs an edit of a network, and notes the ids that it deletes. */
export function noteGoneIds<Result>(net: NetEntry, edit: () => Result): Result {
  const before = idsIn(net);
  const result = edit();
  const after = idsIn(net);
  for (const kind of ['groups', 'scenes'] as const) {
    const left = new Set(after[kind]);
    const gone = new Set(before[kind].filter(id => !left.has(id)));
    if (gone.size === 0) continue;
    const { groups, scenes } = net.gone ?? { groups: [], scenes: [] };
    net.gone = { groups, scenes };
    net.gone[kind] = [...net.gone[kind].filter(id => !gone.has(id)), ...gone];
  }
  return result;
}

/**
 * The lowest free id of a range; nothing when all are taken. One that was deleted comes last: keys, sensors, timers and
 * devices without power may still know it. Stored ids may be texts.
 */
export function freeId(
  taken: readonly (number | string)[],
  first: number,
  last: number,
  gone: readonly number[] = [],
): number | undefined {
  const ids = new Set(taken.map(Number));
  const used = new Set(gone);
  for (let id = first; id <= last; id += 1) {
    if (!ids.has(id) && !used.has(id)) return id;
  }
  return gone.find(id => id >= first && id <= last && !ids.has(id));
}

/** Id for a new scene; nothing when all are taken. The built-in scenes lie above the range. */
export const newSceneId = ({ scene, gone }: Pick<NetEntry, 'scene' | 'gone'>) =>
  freeId(
    scene.map(({ sceneId }) => sceneId),
    0,
    255,
    gone?.scenes,
  );
