import { HomeMeshApi } from '../../../cloud/HomeMeshApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { MqttUtil } from '../../../cloud/remote/MqttUtil';
import { SceneSocket } from '../../../cloud/remote/SceneSocket';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { editHomes } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { MeshStatus } from '../../../core/meshStatus';
import { SyncStorage } from '../../../core/SyncStorage';
import { toastShort } from '../../../core/screen/ToastUtil';
import { ZiRuzUdi } from '../../../platform/mesh';

/** The phone is in no home any more: nothing that it does may still reach this one. */
function leaveHome() {
  ZiRuzUdi.exitNet();
  MqttUtil.closeRemoteTopic(constant.UUID);
  SceneSocket.close();
  SyncStorage.putValue('using', '0');
  SyncStorage.putValue('homeUid', '0');
  constant.JOIN_MESH = MeshStatus.LEFT;
  constant.MESH_DEMO = 0;
  Object.assign(constant, { UUID: '', MESH_UID: '', NET_AUTHORITY: '', ALL_DEVICES: [], ALL_DEVICES_UNITS: [] });
  appEvents.emit('join_mesh', '');
}

/** Takes a network off the phone. Its devices stay as they are. */
export function forgetNetwork(netId: string) {
  editHomes(homes => {
    const place = homes.findIndex(({ netData }) => String(netData[0].netId) === netId);
    if (place >= 0) homes.splice(place, 1);
  });
  if (netId === SyncStorage.getText('using')) leaveHome();
  ZiRuzUdi.clearStoreAll();
  ZiRuzUdi.clearMeshGroupNameInfo(netId);
  ZiRuzUdi.clearFingerPrint(netId);
  ZiRuzUdi.scanNet();
  appEvents.emit('create', HomeChange.REMOVED);
}

/** Takes a network out of the account, and with the last network of a home the home. A failure is told to the user. */
export async function deleteFromAccount(netId: string, homeUid: string) {
  if (!constant.HOME_LIST.some(({ uuid }) => uuid === homeUid)) return;
  const list = await HomeMeshApi.getHomeMeshList(homeUid);
  let reply: { error?: string } | undefined = list;
  if (list && !list.error) {
    const hasOthers = list.meshs?.some(({ meshId }) => String(meshId) !== netId);
    reply = await (hasOthers ? HomeMeshApi.deleteMesh(homeUid, netId) : HomeMeshApi.deleteHome(homeUid));
  }
  if (!reply || reply.error) toastShort(reply?.error || I18n.t('check_net'));
  else await HttpUtils.getHomeList();
}
