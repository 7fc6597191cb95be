import type { SceneEntry } from './homeTypes';

/** The lowest id of a range that is still free; nothing when all are taken. Stored ids may be texts. */
export function freeId(taken: readonly (number | string)[], first: number, last: number): number | undefined {
  const ids = new Set(taken.map(Number));
  for (let id = first; id <= last; id += 1) {
    if (!ids.has(id)) return id;
  }
  return undefined;
}

/** Id for a new scene; nothing when all are taken. The built-in scenes lie above the range. */
export const newSceneId = (scenes: readonly SceneEntry[]) =>
  freeId(
    scenes.map(scene => scene.sceneId),
    0,
    255,
  );
