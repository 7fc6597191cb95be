import { SceneSocket } from '../../../cloud/remote/SceneSocket';
import { isSharedHome } from '../../../core/cloudUse';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { isOrvine } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { LoadStatus } from '../../../core/meshStatus';
import { SyncStorage } from '../../../core/SyncStorage';
import { listenAll } from '../../../core/screen/listenAll';
import { MeshPrivateUtil } from '../../../devices/sync/MeshPrivateUtil';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { GroupUtil } from '../../../mesh/groupNames';
import { takeTheme } from '../../../mesh/joinHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { StorageConstant } from '../../../mesh/StorageConstant';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { type HomePage, isInNetwork } from '../HomePage';
import { endReading } from './waiting';

/** A burst of writes is read back once. */
const SETTLE_MS = 500;
const PING_MS = 1000;

const { StorageUpdateStatusFinish, StorageUpdateStatusFail, StorageUpdate, DEVICE_INFO_SID, SCENE_VERSION_VID } =
  StorageConstant;

const { PING_STARTED, PING_FINISHED } = LoadStatus;

/** The network that the phone is in, for a home that has yet to be made for it. */
const network = () => ({
  netId: constant.USING_NET,
  name: constant.USING_NAME,
  password: constant.USING_PWD,
  accessMode: constant.NET_AUTHORITY,
  themeUid: constant.MESH_THEME_UID,
  meshUid: constant.MESH_UID,
});

function readStoredNames() {
  ZiRuzUdi.allStoreGroupNames();
  // Those of a shared home come from the cloud.
  if (!isSharedHome()) ZiRuzUdi.allStoreSceneNames();
}

/** What the devices know of the network as a whole. */
function readNetworkKind() {
  const theme = ZiRuzUdi.getTheme();
  if (theme !== -1) takeTheme(String(theme || constant.DEFAULT_THEME_UID));

  const type = ZiRuzUdi.getMeshType();
  if (type === constant.MESH_TYPE_SHARE) constant.NET_AUTHORITY = constant.NET_AUTHORITH_SHARE;
  SceneSocket.openIfShared();
  if (type !== -1) constant.MESH_TYPE = type;
}

/**
 * Names of rooms, groups, scenes and devices are kept in the network, so that all its phones show the same. After each
 * ping they are read: from the storage of the devices or, where a device has none, from the network's own table.
 */
export function syncStorage(home: HomePage) {
  /** This page has read no names of the network yet. */
  let isNewNetwork = true;
  let cancelReading = () => {};
  let cancelReadingBack = () => {};

  function readNames() {
    constant.PING_STATUS = constant.PING_FINISH;
    if (!isOrvine() && !constant.IS_PING_TYPE_NORMAL) {
      StorageUtil.storagePingCheck();
    } else if (isNewNetwork || constant.IS_PING_TYPE_NORMAL || ZiRuzUdi.needGroupNameUpdate() === 1) {
      ZiRuzUdi.startGroupNameUpdate();
    } else {
      MeshUtil.getAllDevices();
      endReading();
    }
    isNewNetwork = false;
  }

  function takeNames(merge: () => void) {
    const isForList = constant.LOGIN_MESH === 1;
    constant.LOGIN_MESH = 0;
    // The user may have left or deleted the home in the meantime.
    if (isForList || constant.USING_NET !== SyncStorage.getText('using')) return;
    merge();
    appEvents.emit('create', HomeChange.ROOMS);
    appEvents.emit('group_names', 0);
    MeshUtil.getAllDevices();
    endReading();
  }

  home.listen(appEvents, 'join_mesh', () => {
    isNewNetwork = true;
  });

  listenAll(
    home,
    meshEvents,
    {
      load(status) {
        const isFinished = status === PING_FINISHED;
        if (!isFinished && status !== PING_STARTED) return;
        cancelReading();
        if (isFinished && !constant.IS_FINGER_MODE) readNames();
        else cancelReading = home.after(PING_MS, readNames);
      },

      onStorageStatus(status) {
        if (status === StorageUpdateStatusFail) endReading();
        if (status !== StorageUpdateStatusFinish) return;
        constant.IS_PING_CHECK = true;
        readStoredNames();
        readNetworkKind();
      },
      onMeshStorageSetResult() {
        if (isOrvine()) return;
        cancelReadingBack();
        cancelReadingBack = home.after(SETTLE_MS, readStoredNames);
      },
      onDeviceStorageSetResult(report) {
        if (isOrvine() || report.status !== StorageUpdate) return;
        if (report.sid === DEVICE_INFO_SID && report.vid === SCENE_VERSION_VID) {
          MeshPrivateUtil.queueSceneVersion(report);
        } else ZiRuzUdi.allStoreDeviceNames();
      },

      allStoreGroupNames(report) {
        if (isOrvine()) return;
        takeNames(() => {
          MeshPrivateUtil.syncAllGroupName(MeshPrivateUtil.syncGroupsName(report), network());
          if (constant.IS_SYNC_GROUP_NAME) MeshPrivateUtil.getGroupsName(report);
        });
      },
      allStoreSceneNames(report) {
        if (!isSharedHome()) MeshPrivateUtil.syncSceneName(report);
      },
      allStoreDeviceNames(report) {
        if (!isOrvine()) MeshPrivateUtil.syncDevicesName(report);
      },

      groupNameManagementGet: report =>
        takeNames(() => (constant.IS_THEME_COMMERCE ? GroupUtil : MeshUtil).groupNames(report, network())),
      onGroupManagementStatusChanged(status) {
        if (status === 1) ZiRuzUdi.groupNameManagementGet(SyncStorage.getText('using'));
      },
    },
    isInNetwork,
  );

  if (!isInNetwork()) return;
  // The start-up screen has joined, and nobody has heard what came of it.
  MeshUtil.getAllDevices();
  if (constant.JOIN_MESH_PING_FINISH === 1) readNames();
}
