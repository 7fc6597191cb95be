import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { makeSureForgotten, tellName } from '../../../devices/sync/networkNames';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';

/**
 * Names that the network keeps. The home takes its groups and scenes from there: one whose name is missing is gone at the
 * next reading. False when the devices don't take a change, which the user is told, or when a newer one has taken its
 * place.
 */

async function orTell(outcome: Promise<boolean | undefined>) {
  const isTaken = await outcome;
  if (isTaken === false) toastShort(I18n.t('scene_fail_toast'));
  return isTaken ?? false;
}

/** Names groups or rooms; `isRenamed` false only repeats the name that they have. */
export function nameGroups(groupIds: readonly number[], name: string, isRenamed = true) {
  const storedIds = [...new Set(groupIds.map(MeshUtil.storedNameId))];
  return orTell(
    tellName('allStoreGroupNames', storedIds, name, () => {
      for (const id of groupIds) MeshUtil.updateGroupName(id, name, isRenamed);
    }),
  );
}

export const nameScene = (sceneId: number, name: string) =>
  orTell(tellName('allStoreSceneNames', [sceneId], name, () => StorageUtil.updateSceneName(sceneId, name)));

/** Of a group or room that has been deleted: a name that stays would bring it back. */
export const forgetGroupName = (groupId: number, name: string) =>
  orTell(
    makeSureForgotten('allStoreGroupNames', MeshUtil.namedIds(groupId), id => StorageUtil.deleteGroupName(id, name)),
  );

export function forgetSceneName(sceneId: number, name: string) {
  const forget = () => StorageUtil.deleteSceneName(sceneId, name);
  forget();
  return orTell(makeSureForgotten('allStoreSceneNames', [sceneId], forget));
}
