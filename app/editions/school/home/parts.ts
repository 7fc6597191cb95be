import { LogMqttClient } from '../../../cloud/remote/LogUtil';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { LoadStatus, MeshStatus } from '../../../core/meshStatus';
import { listenAll } from '../../../core/screen/listenAll';
import { ScanUtil } from '../../../devices/ScanUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { greetAddedDevices } from '../../../screens/hearing/devices/addedDevices';
import { followChangedDevices } from '../../../screens/hearing/devices/changedDevices';
import { takeDeviceReports } from '../../../screens/hearing/devices/deviceReport';
import { tellFoundDevices } from '../../../screens/hearing/devices/foundDevices';
import { refreshStatus } from '../../../screens/hearing/devices/statusRefresh';
import { type HomePage, type HomePart, isInNetwork } from '../../../screens/hearing/HomePage';
import { announceAtOnce } from '../../../screens/hearing/network/announceAtOnce';
import { followJoining } from '../../../screens/hearing/network/joining';
import { keepPinged } from '../../../screens/hearing/network/pinging';
import { relayReports } from '../../../screens/hearing/network/relays';
import { endReading, showWaiting } from '../../../screens/hearing/network/waiting';

const PING_MS = 1000;

const { PING_STARTED, PING_FINISHED } = LoadStatus;

/**
 * After a ping only the devices are read. Their storage names no scene of a classroom, so that following it, as other
 * homes do, would delete all six.
 */
function readDevices(home: HomePage) {
  let cancelReading = () => {};

  function read() {
    MeshUtil.getAllDevices();
    endReading();
    appEvents.emit('group_names', 1);
  }

  listenAll(
    home,
    meshEvents,
    {
      load(status) {
        if (status !== PING_STARTED && status !== PING_FINISHED) return;
        cancelReading();
        if (status === PING_FINISHED && !constant.IS_FINGER_MODE) read();
        else cancelReading = home.after(PING_MS, read);
      },
    },
    isInNetwork,
  );

  // The page before has joined. Its ping is hereby dealt with: the home tab, if the user goes there, would read the
  // classroom's theme from the devices and lead straight back.
  constant.JOIN_MESH_PING_FINISH = 0;
  if (isInNetwork()) MeshUtil.getAllDevices();
}

/** Every search of this edition takes the phone out of its network. */
function returnAfterFailedAdd(home: HomePage) {
  home.listen(meshEvents, 'onDeviceAddStatus', ({ status }) => {
    if (status !== 0 && constant.JOIN_MESH === MeshStatus.LEFT) ScanUtil.scanStopDevice();
  });
}

const closeLog = (home: HomePage) => void home.untilEnd(() => LogMqttClient.mqttClose());

/** A classroom has no rooms, no place on the earth and no copy in the cloud. */
export const classroomParts: readonly HomePart[] = [
  followJoining,
  announceAtOnce,
  takeDeviceReports,
  showWaiting,
  keepPinged,
  readDevices,
  refreshStatus,
  tellFoundDevices,
  greetAddedDevices,
  returnAfterFailedAdd,
  followChangedDevices,
  closeLog,
  relayReports,
];
