import * as v from 'valibot';
import { accepted } from '../../cloud/accepted';
import { HttpUtils } from '../../cloud/HttpUtils';
import { filledText } from '../../cloud/request';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { toastShort } from '../../core/screen/ToastUtil';
import { currentPosition } from '../../platform/location';
import type { Shape } from '../../platform/shapes';

type Network = { name: string; password: string; themeUid: string };

const entered = v.object({ uid: filledText });
const allotted = v.object({ uid: filledText, meshId: filledText });

const ask = <Fields>(url: string, body: object, shape: Shape<Fields>) =>
  accepted(() => HttpUtils.newPostJson(url, body, shape));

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
  const place = await ask(constant.HOME_MESH_LOCATION_URL, { deviceUid, location }, allotted);
  if (!place) return undefined;

  const record = {
    deviceUid,
    name,
    pwd: password,
    homeLocationMeshUid: place.uid,
    meshId: place.meshId,
    themeUid,
    accessMode: constant.NET_AUTHORITH_SHARE,
  };
  const mesh = await ask(constant.HOME_MESH_URL, record, entered);
  return mesh && { netId: place.meshId, meshUid: mesh.uid };
}
