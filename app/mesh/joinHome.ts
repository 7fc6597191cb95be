import { Platform } from 'react-native';
import { lookUpNetwork } from '../cloud/knownNetwork';
import { RemoteUtil } from '../cloud/RemoteUtil';
import { MqttUtil } from '../cloud/remote/MqttUtil';
import { remoteSearch } from '../cloud/remote/remoteSearch';
import { SceneSocket } from '../cloud/remote/SceneSocket';
import { ThemeUtil } from '../cloud/ThemeUtil';
import { HomeChange } from '../core/codes';
import { constant } from '../core/constant';
import { cloudFields, homeFields, themeFields } from '../core/constant/homeFields';
import { isDemo } from '../core/constant/modes';
import { appEvents } from '../core/events';
import { currentHome, editHomes, editNet, homeOf, isDemoHome } from '../core/home/homes';
import { themeOf } from '../core/home/homeTheme';
import type { HomeEntry } from '../core/home/homeTypes';
import { DEMO_HOME_UID } from '../core/home/ids';
import { isJoined } from '../core/home/reach';
import { SyncStorage } from '../core/SyncStorage';
import { LoadingKind } from '../core/screen/loadingKinds';
import { ZiRuzUdi } from '../platform/mesh';
import { listDemoUnits } from './demo/demo';
import { joinMesh } from './joining';

// Which home is the current one, and all that goes with it, is decided here and nowhere else: `joinHome` is the way
// into a home, and `leaveHome` the way out.

/** Ends what belongs to the home that the phone has been in. Others end their part with the app event `join_mesh`. */
function endHome(next?: HomeEntry) {
  remoteSearch.stop();
  SceneSocket.close();
  // A topic that is closed and opened again in one go can lose the first answer, or stay closed at the broker.
  if (next?.uuid !== constant.UUID) MqttUtil.closeRemoteTopic(constant.UUID);
  if (!RemoteUtil.SET_DATA_TRANSMIT_BY_BLE) RemoteUtil.setDataTransmitByBLE(true);
  if (constant.IS_SCAN_DEVICE) ZiRuzUdi.API_scan_nearby_dev(false, constant.SCAN_NEARBY_RSSI);
}

/** The phone forgets the room names of the network that it leaves, and reads them anew when it returns. */
function exitNetwork() {
  ZiRuzUdi.exitNet();
  ZiRuzUdi.clearMeshGroupNameInfo(SyncStorage.getText('using'));
}

/** Android may bind the mesh's service late. Who hears of that (`onServiceConnected`) then joins the current home. */
export const isMeshReady = () => Platform.OS === 'ios' || ZiRuzUdi.isStartService() === 1;

/**
 * Asks a network to let the phone in. One that isn't stored yet may refuse: until `settleIn` the home before stays the
 * one to return to.
 */
export function askToJoin(home: HomeEntry) {
  const { netId, password, name } = home.netData[0];
  endHome(home);
  // Behind the demo home the phone stays where it is.
  if (isJoined() && !isDemoHome(home)) exitNetwork();
  Object.assign(constant, homeFields(home));
  if (!isDemo() && isMeshReady()) joinMesh(netId, password, name);
  else appEvents.emit('join_mesh', netId);
}

/** Makes a home, whose network the phone is in or looks for, the current one. */
export function settleIn(home: HomeEntry) {
  SyncStorage.putValue('using', home.netData[0].netId);
  SyncStorage.putValue('homeUid', isDemoHome(home) ? DEMO_HOME_UID : home.uuid);
  ThemeUtil.show(constant.MESH_THEME_UID);
  SceneSocket.openIfShared();
}

/** Enters a stored home. */
export function joinHome(home: HomeEntry, change: HomeChange = HomeChange.ENTERED) {
  askToJoin(home);
  settleIn(home);
  askAgain(home);
  if (isDemo()) listDemoUnits();
  else remoteSearch.startSoon();
  appEvents.emit('create', change);
  // Who goes from one home to another waits for its devices.
  if (change === HomeChange.SWITCHED) appEvents.emit('loading', LoadingKind.JOIN);
}

/** The phone is in no network. The stored home stays the one to return to. */
export function leaveNetwork() {
  endHome();
  if (constant.USING_NET) exitNetwork();
  Object.assign(constant, homeFields());
  appEvents.emit('join_mesh', '');
}

/** The phone is in no home any more: nothing that it does may still reach the last one, here or in the cloud. */
export function leaveHome() {
  leaveNetwork();
  SyncStorage.putValue('using', '0');
  SyncStorage.putValue('homeUid', '0');
}

/** The devices of the current network have told its theme, which the phone can't know before. */
export function takeTheme(themeUid: string) {
  if (currentHome()?.themeUid !== themeUid)
    editNet((_, home) => {
      home.themeUid = themeUid;
    });
  Object.assign(constant, themeFields(themeUid));
  ThemeUtil.show(themeUid);
}

/** The entry of the current home has other ids in the cloud, or gives the phone another role. */
export function takeIds() {
  const home = currentHome();
  // While another network is asked to let the phone in, its ids are in force.
  if (!home || isDemo() || home.netData[0].netId !== constant.USING_NET) return;
  const { MESH_UID, NET_AUTHORITY } = constant;
  const fields = cloudFields(home);
  // The devices may have told that the network is shared.
  Object.assign(constant, fields, { NET_AUTHORITY: fields.NET_AUTHORITY || NET_AUTHORITY });
  SyncStorage.putValue('homeUid', home.uuid);
  if (constant.MESH_UID === MESH_UID) return;
  SceneSocket.close();
  SceneSocket.openIfShared();
  appEvents.emit('create', HomeChange.SCENES);
}

/**
 * A network that was joined while the cloud didn't answer may be a public one. A classroom never is, and every school
 * has one with its id.
 */
export async function askAgain({ accessMode, themeUid, netData: [{ netId, meshUid }] }: HomeEntry) {
  const isKnown = accessMode || meshUid || themeOf({ themeUid }) === constant.EDUCATE_THEME_UID;
  if (isKnown || isDemo() || !constant.PHONE_IMEI) return;
  const known = await lookUpNetwork(netId);
  if (!known?.uid) return;
  editHomes(() => {
    const home = homeOf(netId);
    if (!home) return;
    home.accessMode = known.accessMode ?? '';
    home.netData[0].meshUid = known.uid ?? '';
  });
  takeIds();
}
