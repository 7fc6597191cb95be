import { HttpUtils } from '../../cloud/HttpUtils';
import { constant } from '../../core/constant';
import { defaultScenes } from '../../core/home/newHome';
import { I18n } from '../../core/I18n';
import { toastShort } from '../../core/screen/ToastUtil';
import { currentPosition } from '../../platform/location';

type Network = { name: string; password: string; themeUid: string };

async function ask<Fields>(url: string, body: object) {
  const reply = await HttpUtils.newPostJson<Fields>(url, body);
  if (!reply || reply.error) toastShort(reply?.error || I18n.t('check_net'));
  return reply?.error ? undefined : reply;
}

/**
 * Has the cloud allot an id to a new network, by where the phone is, and enter it among the shared ones. Nothing comes
 * back when that failed; the user has then been told.
 */
export async function registerNetwork({ name, password, themeUid }: Network) {
  if (!(await HttpUtils.getNetInfo())) {
    toastShort(I18n.t('check_net'));
    return undefined;
  }
  const deviceUid = constant.PHONE_IMEI;
  const position = await currentPosition();
  const location = typeof position === 'string' ? '' : `${position.longitude} ${position.latitude}`;
  const place = await ask<{ meshId: string; uid: string }>(constant.HOME_MESH_LOCATION_URL, { deviceUid, location });
  if (!place?.meshId) return undefined;

  const mesh = await ask<{ uid: string }>(constant.HOME_MESH_URL, {
    deviceUid,
    name,
    pwd: password,
    homeLocationMeshUid: place.uid,
    meshId: place.meshId,
    themeUid,
    accessMode: constant.NET_AUTHORITH_SHARE,
  });
  return mesh && { netId: String(place.meshId), meshUid: mesh.uid ?? '' };
}

/** Gives the current home its first scenes in the cloud. Without an answer the others aren't tried either. */
export async function uploadDefaultScenes() {
  for (const scene of defaultScenes()) {
    const isMade = await HttpUtils.newPostJson(constant.HOME_SCENE_URL, { sceneId: scene.sceneId });
    const isSaved = isMade && (await HttpUtils.newPut(constant.HOME_SCENE_URL, scene));
    if (!isSaved) return;
  }
}
