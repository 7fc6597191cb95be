import { fillRoom } from './addAll';
import { greetAddedDevices } from './addedDevices';
import { followAutomaticLight } from './automaticLight';
import { followChangedDevices } from './changedDevices';
import { takeDeviceReports } from './deviceReport';
import { tellFoundDevices } from './foundDevices';
import type { HomePage } from './HomePage';
import { followJoining } from './joining';
import { keepPinged } from './pinging';
import { keepPosition } from './position';
import { relayReports } from './relays';
import { reachCloud } from './remoteHome';
import { refreshStatus } from './statusRefresh';
import { syncStorage } from './storageSync';
import { showWaiting } from './waiting';

/**
 * The app hears the mesh through its home page. Each part deals with one concern; all hear the same events, in this
 * order: `JOIN_MESH` and the list of units are up to date before the others look at them.
 */
export function hearMesh(home: HomePage) {
  const parts = [
    followJoining,
    takeDeviceReports,
    showWaiting,
    keepPinged,
    syncStorage,
    refreshStatus,
    tellFoundDevices,
    greetAddedDevices,
    fillRoom,
    followChangedDevices,
    keepPosition,
    followAutomaticLight,
    reachCloud,
    relayReports,
  ];
  for (const part of parts) part(home);
}
