import { RemoteUtil } from '../../../cloud/RemoteUtil';
import { MqttUtil } from '../../../cloud/remote/MqttUtil';
import { remoteSearch } from '../../../cloud/remote/remoteSearch';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { isJoined } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import { MeshStatus } from '../../../core/meshStatus';
import { listenAll } from '../../../core/screen/listenAll';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toastAside } from '../../../core/screen/ToastUtil';
import { PingUtil } from '../../../devices/sync/PingUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { type HomePage, isReal } from '../HomePage';

const ANNOUNCE_MS = 110_000;

const { ADD, ADD_ALL, GIVE_ROOMS } = LoadingKind;

/** Follows how the phone stands to its network, over Bluetooth or, in some themes, through the cloud. */
export function followJoining(home: HomePage) {
  let endAnnouncing = () => {};

  function joined() {
    endAnnouncing();
    endAnnouncing = home.every(ANNOUNCE_MS, MeshUtil.phoneInMesh);
    home.setState({ isJoined: true });
  }

  /** Over Bluetooth, which needs no cloud. */
  function reached() {
    remoteSearch.stop();
    MqttUtil.closeRemoteTopic(constant.UUID);
    RemoteUtil.setDataTransmitByBLE(true);
    // Whoever adds devices has news of their own.
    if (![ADD, ADD_ALL, GIVE_ROOMS].includes(constant.LOADING_TYPE)) toastAside(I18n.t('toast2'));
    joined();
  }

  function left() {
    endAnnouncing();
    if (!isReal()) return;
    constant.ALL_DEVICES_NUM = 0;
    constant.ALL_DEVICES_UNITS = [];
    constant.PINGED_ROOMS = [];
    home.setState({ isJoined: false });
    remoteSearch.startSoon();
  }

  listenAll(home, meshEvents, {
    onMeshStatus(status) {
      // Bluetooth goes on looking for a home that the cloud has found: how that goes changes nothing until it is in.
      if (RemoteUtil.isRemote() && status !== MeshStatus.LEFT && status !== MeshStatus.JOINED) return;
      if (isReal()) constant.JOIN_MESH = status;
      if (status === MeshStatus.LEFT) left();
      else if (status === MeshStatus.JOINED) reached();
      else home.redraw();
    },

    // The native service was bound late, or anew.
    onServiceConnected() {
      const net = currentNet();
      if (!net || !isReal()) return;
      const isRemote = RemoteUtil.isRemote();
      MeshUtil.joinMesh(net.netId, net.password, net.name);
      if (!isRemote) return;
      RemoteUtil.setDataTransmitByBLE(false);
      PingUtil.pingData();
    },

    onBluetoothAdapterChanged(state) {
      const isLost = state === RemoteUtil.STATE_OFF && RemoteUtil.SET_DATA_TRANSMIT_BY_BLE;
      if (!isLost || !isReal()) return;
      left();
      appEvents.emit('mesh_status', MeshStatus.LEFT);
    },
  });

  // The cloud has found the network of the home (1), or Bluetooth has been switched off.
  home.listen(appEvents, 'mesh_status', status => {
    if (!isReal()) return;
    constant.JOIN_MESH = status;
    home.setState({ isJoined: status === MeshStatus.JOINED });
    if (status !== MeshStatus.JOINED) return;
    RemoteUtil.setDataTransmitByBLE(false);
    constant.IS_SCAN_DEVICE = false;
    joined();
    PingUtil.pingData();
  });

  home.untilEnd(remoteSearch.stop);
  if (isJoined()) joined();
}
