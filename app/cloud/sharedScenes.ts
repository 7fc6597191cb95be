import * as v from 'valibot';
import { isSharedHome } from '../core/cloudUse';
import { constant } from '../core/constant';
import { editNet } from '../core/home/homes';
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

const sceneUrl = (sceneId?: number) =>
  constant.HOME_SCENE_URL +
  (sceneId === undefined ? '' : address`/sceneId/${sceneId}`) +
  address`?deviceUid=${constant.PHONE_IMEI}&homeMeshUid=${constant.MESH_UID}`;

/** Ends when all writes so far have their answers. Each write replaces it. */
let writing: Promise<unknown> = Promise.resolve();

/** A private home sends nothing, and nothing is refused there. */
async function write<Fields>(send: () => Promise<Reply<Fields> | undefined>): Promise<Reply<Fields> | undefined> {
  if (!isSharedHome()) return {};
  const reply = send();
  const before = writing;
  writing = reply.then(() => before);
  return reply;
}

/**
 * Makes the stored scenes those of the cloud; false when that failed. It waits for this phone's own writes, which an
 * older list would undo: so a screen may tell of its change (`create`) as soon as it has sent it.
 */
export async function loadSharedScenes(): Promise<boolean> {
  const network = constant.MESH_UID;
  const url = sceneUrl();
  const written = writing;
  await written;
  const reply = await HttpUtils.newGet(url, sceneList);
  // The user may have gone to another home while the answer was on its way.
  if (!reply?.homeSceneS || network !== constant.MESH_UID) return false;
  if (written !== writing) return loadSharedScenes();
  const { homeSceneS } = reply;
  editNet(net => {
    net.scene = homeSceneS;
  });
  return true;
}

/** The members of one scene as the cloud has them; nothing when it doesn't tell. */
export async function readSharedMembers(sceneId: number): Promise<SceneItem[] | undefined> {
  return (await HttpUtils.newGet(sceneUrl(sceneId), v.object({ items: members })))?.items;
}

/** Without an id the server chooses one. */
export const createSharedScene = (sceneId?: number) =>
  write(() => HttpUtils.newPostJson(constant.HOME_SCENE_URL, { sceneId }, v.object({ sceneId: maybe(number) })));

/** Writes the fields that are given; the cloud keeps the others. */
export const saveSharedScene = ({ sceneId, name, icon, sort, item }: Partial<SceneEntry> & { sceneId: number }) =>
  write(() => HttpUtils.newPut(constant.HOME_SCENE_URL, { sceneId, name, icon, sort, items: item?.map(itemOf) }));

export const deleteSharedScene = (sceneId: number) => write(() => HttpUtils.newDelete(sceneUrl(sceneId)));

/** Gives the current home its first scenes in the cloud. Without an answer the others aren't tried either. */
export async function uploadDefaultScenes() {
  async function upload() {
    for (const first of defaultScenes()) {
      if (!(await createSharedScene(first.sceneId)) || !(await saveSharedScene(first))) return undefined;
    }
    return {};
  }
  await write(upload);
}
