import { fillRoom } from './devices/addAll';
import { greetAddedDevices } from './devices/addedDevices';
import { followAutomaticLight } from './devices/automaticLight';
import { followChangedDevices } from './devices/changedDevices';
import { takeDeviceReports } from './devices/deviceReport';
import { tellFoundDevices } from './devices/foundDevices';
import { refreshStatus } from './devices/statusRefresh';
import type { HomePage, HomePart } from './HomePage';
import { followJoining } from './network/joining';
import { keepPinged } from './network/pinging';
import { keepPosition } from './network/position';
import { relayReports } from './network/relays';
import { reachCloud } from './network/remoteHome';
import { syncStorage } from './network/storageSync';
import { showWaiting } from './network/waiting';

/**
 * The app hears the mesh through its home page. Each part deals with one concern; all hear the same events, in this
 * order: `JOIN_MESH` and the list of units are up to date before the others look at them.
 */
export const allParts: readonly HomePart[] = [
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

export function hearMesh(home: HomePage, parts = allParts) {
  for (const part of parts) part(home);
}
