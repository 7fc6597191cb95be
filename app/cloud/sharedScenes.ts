import * as v from 'valibot';
import { isSharedHome } from '../core/cloudUse';
import { constant } from '../core/constant';
import { currentNet, editNet } from '../core/home/homes';
import type { SceneEntry, SceneItem } from '../core/home/homeTypes';
import { defaultScenes } from '../core/home/newHome';
import { addressText, flag, maybe, number, orElse, type Shape, text } from '../platform/shapes';
import { HttpUtils } from './HttpUtils';
import { address, type Reply } from './request';

/** What a member has in common with its item in the cloud. */
const look = {
  name: orElse(text, ''),
  appearanceType: maybe(text),
  isHsl: maybe(flag),
  isCtl: maybe(flag),
  isLevel: maybe(flag),
  onOff: maybe(flag),
  level: maybe(number),
  temperature: maybe(number),
  hue: maybe(number),
  transitionTime: maybe(number),
  delayTime: maybe(number),
};

const member: Shape<SceneItem> = v.union([
  v.pipe(
    v.object({ destType: v.literal('group'), groupId: number, ...look }),
    v.transform(({ destType, groupId, ...rest }) => ({ controlId: groupId, index: 0, isGroup: true, ...rest })),
  ),
  v.pipe(
    v.object({ bdAddr: addressText, unit: orElse(number, 0), ...look }),
    v.transform(({ bdAddr, unit, ...rest }) => ({ controlId: bdAddr, index: unit, isGroup: false, ...rest })),
  ),
]);

const members = orElse(v.array(member), []);

const scene: Shape<SceneEntry> = v.pipe(
  v.object({
    sceneId: number,
    name: orElse(text, ''),
    icon: orElse(number, 0),
    sort: orElse(number, 0),
    items: members,
  }),
  v.transform(({ items, ...rest }) => ({ ...rest, item: items })),
);

/** Whole or not at all: what it lacks is removed from the home. */
const sceneList = v.object({ homeSceneS: v.array(scene) });

function itemOf(given: SceneItem) {
  const { controlId, index, isGroup, name, isHsl, isCtl, isLevel, onOff, level, temperature, hue } = given;
  const { apperanceType, appearanceType = apperanceType, transitionTime, delayTime } = given;
  return {
    ...(isGroup ? { destType: 'group', groupId: controlId } : { destType: 'unit', bdAddr: controlId, unit: index }),
    ...{ name, appearanceType, isHsl, isCtl, isLevel, onOff, level, temperature, hue, transitionTime, delayTime },
  };
}

/** The current network, if its scenes are in the cloud. Work of several requests keeps what it began with. */
export const sharedMesh = () => (isSharedHome() ? constant.MESH_UID : undefined);

const sceneUrl = (mesh = '', sceneId?: number) =>
  constant.HOME_SCENE_URL +
  (sceneId === undefined ? '' : address`/sceneId/${sceneId}`) +
  address`?deviceUid=${constant.PHONE_IMEI}&homeMeshUid=${mesh}`;

/** Ends when all writes so far have their answers. Each write replaces it. */
let writing: Promise<unknown> = Promise.resolve();

/** A private home sends nothing, and nothing is refused there. */
async function write<Fields>(mesh: string | undefined, send: () => Promise<Reply<Fields> | undefined>) {
  if (mesh === undefined) return {} as Reply<Fields>;
  const reply = send();
  const before = writing;
  writing = reply.then(() => before);
  return reply;
}

/** The built-in scenes can't be deleted: where the cloud lacks one, or its name, that has never arrived there. */
const lackingIn = (scenes: readonly SceneEntry[]) =>
  defaultScenes().filter(({ sceneId }) => !scenes.some(scene => scene.sceneId === sceneId && scene.name));

/**
 * Makes the stored scenes those of the cloud; false when that failed. It waits for this phone's own writes, which an
 * older list would undo: so a screen may tell of its change (`create`) as soon as it has sent it.
 */
export async function loadSharedScenes(): Promise<boolean> {
  const mesh = constant.MESH_UID;
  const written = writing;
  await written;
  const reply = await HttpUtils.newGet(sceneUrl(mesh), sceneList);
  // The user may have gone to another home while the answer was on its way, or not have been let into this one.
  if (!reply?.homeSceneS || mesh !== constant.MESH_UID || mesh !== currentNet()?.meshUid) return false;
  if (written !== writing) return loadSharedScenes();
  const { homeSceneS } = reply;
  const lacking = lackingIn(homeSceneS);
  const known = homeSceneS.map(scene => lacking.find(({ sceneId }) => sceneId === scene.sceneId) ?? scene);
  editNet(net => {
    net.scene = [...new Set([...known, ...lacking])];
  });
  // A write has every other reading begin anew.
  if (lacking.length > 0) uploadScenes(lacking, mesh);
  return true;
}

/** The members of one scene as the cloud has them; nothing when it doesn't tell. */
export async function readSharedMembers(sceneId: number, mesh = sharedMesh()): Promise<SceneItem[] | undefined> {
  return (await HttpUtils.newGet(sceneUrl(mesh, sceneId), v.object({ items: members })))?.items;
}

/** Without an id the server chooses one. */
export const createSharedScene = (sceneId?: number, mesh = sharedMesh()) =>
  write(mesh, () =>
    HttpUtils.newPostJson(
      constant.HOME_SCENE_URL,
      { sceneId, homeMeshUid: mesh },
      v.object({ sceneId: maybe(number) }),
    ),
  );

/** Writes the fields that are given; the cloud keeps the others. */
export const saveSharedScene = (
  { sceneId, name, icon, sort, item }: Partial<SceneEntry> & { sceneId: number },
  mesh = sharedMesh(),
) =>
  write(mesh, () =>
    HttpUtils.newPut(constant.HOME_SCENE_URL, {
      ...{ sceneId, name, icon, sort, items: item?.map(itemOf) },
      homeMeshUid: mesh,
    }),
  );

export const deleteSharedScene = (sceneId: number, mesh = sharedMesh()) =>
  write(mesh, () => HttpUtils.newDelete(sceneUrl(mesh, sceneId)));

/** Brings scenes to the cloud; false when that failed. Without an answer the others aren't tried. */
async function uploadScenes(scenes: readonly SceneEntry[], mesh = sharedMesh()) {
  async function upload() {
    for (const scene of scenes) {
      // The cloud refuses to create what an attempt before has left there half made.
      if (!(await createSharedScene(scene.sceneId, mesh))) return undefined;
      const saved = await saveSharedScene(scene, mesh);
      if (!saved || saved.error) return saved;
    }
    return {};
  }
  const reply = await write(mesh, upload);
  return reply !== undefined && !reply.error;
}

/** Gives the current home its first scenes in the cloud; false when that failed. They go up again when it is entered. */
export const uploadDefaultScenes = () => uploadScenes(defaultScenes());
