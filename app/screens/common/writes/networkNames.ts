import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { forgetScene, makeSureForgotten, tellName } from '../../../devices/sync/networkNames';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';

/**
 * Names that the network keeps. The home takes its groups and scenes from there: one whose name is missing is gone at the
 * next reading. False, and the user is told, when the devices don't take a change.
 */

async function orTell(isTaken: Promise<boolean>) {
  if (await isTaken) return true;
  toastShort(I18n.t('scene_fail_toast'));
  return false;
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
  orTell(makeSureForgotten(MeshUtil.namedIds(groupId), id => StorageUtil.deleteGroupName(id, name)));

export const forgetSceneName = (sceneId: number, name: string) =>
  orTell(forgetScene(sceneId, () => StorageUtil.deleteSceneName(sceneId, name)));
