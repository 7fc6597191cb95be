import { HomeMeshApi } from '../../../cloud/HomeMeshApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet, editNet } from '../../../core/home/homes';
import { confirm, meshWrite, verdictOf } from '../../../devices/confirmed';
import { hasReportingDevices } from '../../../devices/sync/storageSupport';
import { isUsualName } from '../../../mesh/joining';
import { MeshUtil } from '../../../mesh/MeshUtil';

/** The current network has another name. New devices are given the one in `USING_NAME`. */
export function takeNetworkName(name: string) {
  editNet((net, home) => {
    net.name = name;
    home.name = name;
  });
  constant.USING_NAME = name;
  appEvents.emit('update_mesh_name', name);
}

function tellDevices(name: string) {
  const send = () => MeshUtil.updateMeshName(name);
  // Nobody could agree before the first lamp is there
  if (!hasReportingDevices()) return confirm({ send });
  return confirm(meshWrite(send, 'onMeshNameChanged', ({ status }) => verdictOf(status)));
}

/** Renames the current network in its devices, and once they have agreed on the phone and in the cloud. */
export async function renameNetwork(name: string): Promise<boolean> {
  if (!isUsualName(name) && !(await tellDevices(name))) return false;
  takeNetworkName(name);
  const uid = currentNet()?.meshUid;
  if (!uid) return true;
  HttpUtils.newPut(constant.HOME_MESH_URL, { name, uid });
  if (constant.THEME_UID === constant.SELF_THEME_UID) HomeMeshApi.updateMeshName(uid, name);
  return true;
}
