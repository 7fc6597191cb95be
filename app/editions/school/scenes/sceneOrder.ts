import { currentNet } from '../../../core/home/homes';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { EducateUtil } from '../../../devices/EducateUtil';

/** The ids of the six scenes, in the order of their tiles. */
const TILES = [1, 3, 2, 0, 4, 5];

const named = (scene: SceneEntry) => ({ ...scene, name: EducateUtil.sceneName(scene) });

const rankOf = ({ sceneId, sort }: SceneEntry) => (TILES.includes(sceneId) ? TILES.indexOf(sceneId) : sort);

/** The scenes of the current classroom, as their panel shows them. */
export const sceneTiles = () => (currentNet()?.scene ?? []).map(named).sort((a, b) => rankOf(a) - rankOf(b));

/** Those on the wall switch, by button. */
export const sceneKeys = () =>
  (currentNet()?.scene ?? [])
    .flatMap(scene => {
      const button = EducateUtil.buttonOf(scene.sceneId);
      return button === undefined ? [] : [{ button, scene: named(scene) }];
    })
    .sort((a, b) => a.button - b.button);
