import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import type { NetEntry, SceneEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { switchRow } from '../../../devices/rowControl';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh } from '../guards';

/** From this id on the scenes are a gateway's own, which the mesh doesn't know. */
export const FIRST_GATEWAY_SCENE = 10_000;

type Named = Pick<SceneEntry, 'sceneId' | 'name'>;

const isAllOn = ({ sceneId }: Named) => Number(sceneId) === constant.SCENE_ALL_ON;

export const isBuiltIn = (scene: Named) => isAllOn(scene) || Number(scene.sceneId) === constant.SCENE_ALL_OFF;

/** The two built-in scenes are named in the user's language, whatever was stored. */
export const sceneName = (scene: Named) =>
  isBuiltIn(scene) ? I18n.t(isAllOn(scene) ? 'scene_on' : 'scene_off') : scene.name;

export const sceneIn = (net: NetEntry | undefined, sceneId: number) =>
  net?.scene.find(scene => Number(scene.sceneId) === Number(sceneId));

/** Those that devices hold: all but "all on" and "all off". */
export const ownScenes = () => currentNet()?.scene.filter(scene => !isBuiltIn(scene)) ?? [];

/** The scenes of the current home in the order of their tiles. */
export const sortedScenes = () => [...(currentNet()?.scene ?? [])].sort((a, b) => a.sort - b.sort);

export function recallScene(scene: Named) {
  if (!isInMesh()) return;
  if (isBuiltIn(scene)) switchRow({ controlId: 0, index: 0, isGroup: true }, isAllOn(scene));
  else if (Number(scene.sceneId) < FIRST_GATEWAY_SCENE) MeshUtil.scene(scene.sceneId);
}
