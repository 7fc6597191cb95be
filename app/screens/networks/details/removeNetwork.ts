import { accepted } from '../../../cloud/accepted';
import { currentServer } from '../../../cloud/cloudHome';
import { HomeMeshApi } from '../../../cloud/HomeMeshApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { editHomes } from '../../../core/home/homes';
import { SyncStorage } from '../../../core/SyncStorage';
import { leaveHome } from '../../../mesh/joinHome';
import { ZiRuzUdi } from '../../../platform/mesh';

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
  const server = currentServer();
  const list = await accepted(() => HomeMeshApi.getHomeMeshList(homeUid, server));
  if (!list) return;
  const isLast = list.count === 1 && list.meshs[0]?.meshId === netId;
  const remove = () =>
    isLast ? HomeMeshApi.deleteHome(homeUid, server) : HomeMeshApi.deleteMesh(homeUid, netId, server);
  if (await accepted(remove)) await HttpUtils.getHomeList();
}
