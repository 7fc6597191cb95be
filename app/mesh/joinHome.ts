import { RemoteUtil } from '../cloud/RemoteUtil';
import { MqttUtil } from '../cloud/remote/MqttUtil';
import { SceneSocket } from '../cloud/remote/SceneSocket';
import { ThemeUtil } from '../cloud/ThemeUtil';
import { HomeChange } from '../core/codes';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import type { HomeEntry } from '../core/home/homeTypes';
import { numberRoomsFor } from '../core/home/rooms';
import { MeshStatus } from '../core/meshStatus';
import { SyncStorage } from '../core/SyncStorage';
import { LoadingKind } from '../core/screen/loadingKinds';
import { ZiRuzUdi } from '../platform/mesh';
import { joinMesh } from './joining';

/** The phone forgets the room names of the network that it leaves, and reads them anew when it returns. */
export function leaveNetwork() {
  if (constant.JOIN_MESH === MeshStatus.JOINED) {
    ZiRuzUdi.exitNet();
    ZiRuzUdi.clearMeshGroupNameInfo(SyncStorage.getText('using'));
  }
  constant.JOIN_MESH = MeshStatus.LEFT;
}

/** The phone is in no home any more: nothing that it does may still reach the last one, here or in the cloud. */
export function leaveHome() {
  MqttUtil.closeRemoteTopic(constant.UUID);
  SceneSocket.close();
  RemoteUtil.setDataTransmitByBLE(true);
  SyncStorage.putValue('using', '0');
  SyncStorage.putValue('homeUid', '0');
  constant.JOIN_MESH = MeshStatus.LEFT;
  constant.MESH_DEMO = 0;
  Object.assign(constant, { UUID: '', MESH_UID: '', NET_AUTHORITY: '', ALL_DEVICES: [], ALL_DEVICES_UNITS: [] });
  appEvents.emit('join_mesh', '');
}

/** Makes a home the current one, and leaves the mesh alone. */
export function makeCurrent({ authority, accessMode, uuid, themeUid, netData }: HomeEntry) {
  const { netId, password, name, meshUid } = netData[0];
  SyncStorage.putValue('using', netId);
  SyncStorage.putValue('homeUid', uuid);
  numberRoomsFor(themeUid);
  constant.MESH_DEMO = 0;
  constant.AUTHORITY = authority;
  constant.UUID = uuid;
  constant.MESH_UID = meshUid ?? '';
  // Only a home that has a copy in the cloud counts as having an access mode.
  constant.NET_AUTHORITY = accessMode === 'private' ? '' : (accessMode ?? '');
  constant.USING_NET = netId;
  constant.USING_NAME = name;
  constant.USING_PWD = password;
}

/** Makes a home the current one: the phone leaves the network that it is in and joins the home's own. */
export function joinHome(home: HomeEntry) {
  const { netId, password, name } = home.netData[0];
  leaveNetwork();
  // A topic that is closed and opened again in one go can lose the first answer, or stay closed at the broker.
  if (home.uuid !== constant.UUID) MqttUtil.closeRemoteTopic(constant.UUID);
  makeCurrent(home);
  joinMesh(netId, password, name);
}

/** Gives the app the look that belongs to a home. */
export function showThemeOf({ themeUid }: Pick<HomeEntry, 'themeUid'>) {
  if (String(themeUid) !== constant.THEME_UID) ThemeUtil.getThemeInfo(String(themeUid));
}

/** Goes over to another stored home, which the home page waits for. */
export function switchHome(home: HomeEntry) {
  joinHome(home);
  appEvents.emit('switch_net', 1);
  appEvents.emit('create', HomeChange.SWITCHED);
  appEvents.emit('loading', LoadingKind.JOIN);
  showThemeOf(home);
}
