/*
 * Moves the phone into and out of networks. `switchNet` chooses the network and `join` announces
 * the attempt, then decides 300 ms later between nobody around, entering and a wrong password.
 * `enterNetwork` sends the device list and, if wanted, reads the storage. The state lives in
 * `phone`: `joined` says whether it is in, while `isJoinWanted` outlasts a loss of range.
 */
import type { MeshModule } from '../../contract';
import { REFUSED, refuses } from '../faults';
import { newNetwork } from '../network';
import { phone } from '../phone';
import { isLost } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { listedDevices, mainsDevices, sendNewDeviceList } from './devices';
import { readStorage } from './storage';

const OUT = 0;
const JOINED = 1;
const NOBODY_AROUND = 2;
const JOINING = 3;
const WRONG_PASSWORD = 9;

let stopNetworkScan = () => {};

/** Classrooms have their year and class for an id, and report it as a number. */
const reportedId = (id: string) => (Number(id) > 100 && Number(id) < 2000 ? Number(id) : id);

function networksInReach() {
  if (phone.isOutOfRange) return [];
  return [...world.networks.values()].flatMap(network => {
    // A network without mains devices isn't found by a scan.
    const [first] = mainsDevices(network);
    return first ? [{ homeid: reportedId(network.id), name: network.name, centralAddr: first.address }] : [];
  });
}

/** Nobody guards a network without devices: it takes any password, and is made when there is none yet. */
function networkFor(id: string, password: string, name: string) {
  const network = world.networks.get(id) ?? newNetwork(id, password, name);
  // Where there are mains devices the stored password stays, and `join` finds out whether the
  // given one fits.
  if (!mainsDevices(network).length) {
    network.password = password;
    world.save(network);
  }
  return network;
}

function join() {
  if (!phone.network) return;
  // Until the phone is in again, `storageEnable` only notes its wish instead of reading at once.
  phone.joined = false;
  phone.isJoinWanted = true;
  phone.stay++;
  scheduler.send('onMeshStatus', JOINING);
  phone.later(300, () => {
    if (phone.isOutOfRange) scheduler.send('onMeshStatus', NOBODY_AROUND);
    else if (phone.hasPassword()) enterNetwork();
    else scheduler.send('onMeshStatus', WRONG_PASSWORD);
  });
}

/** The phone is in, and tells what it finds there. */
export function enterNetwork() {
  phone.joined = true;
  phone.isJoinWanted = true;
  phone.listCleared = false;
  scheduler.send('onMeshStatus', JOINED);
  scheduler.send('load', 0);
  phone.later(200, () => {
    sendNewDeviceList();
    // An empty network has nothing to load, so loading ends here.
    if (!listedDevices().length) {
      scheduler.send('load', 1);
      scheduler.send('onGroupManagementStatusChanged', 1);
    }
    // Read after the list has been sent, and once only, since the wish is cleared next.
    if (phone.storageWanted) readStorage();
    phone.storageWanted = false;
  });
}

function leave() {
  // Has to be asked before `joined` is cleared, or leaving would never be reported.
  if (phone.joined) scheduler.send('onMeshStatus', OUT);
  phone.joined = false;
  phone.stay++;
}

/** Back in range, the phone returns into its network by itself. */
export function walkAway(isOut = true) {
  if (isOut === phone.isOutOfRange) return;
  phone.isOutOfRange = isOut;
  // `leave` doesn't touch `isJoinWanted`, so the way back leads to `join`. After `exitNet` the
  // flag is false and the phone stays out.
  if (isOut) leave();
  else if (phone.isJoinWanted) join();
}

export const joining = {
  switchNet(id, password, name) {
    if (!id) return;
    stopNetworkScan();
    phone.network = networkFor(id, password, name);
    phone.password = password;
    // A wish made for the previous network must not carry over, so `storageEnable` has to come
    // after this call.
    phone.storageWanted = false;
    join();
  },
  joinNet: join,
  exitNet() {
    phone.isJoinWanted = false;
    leave();
  },
  phoneInMesh() {},

  scanNet() {
    // Ends an earlier scan first, so that two don't report side by side.
    stopNetworkScan();
    stopNetworkScan = scheduler.every(2000, () => scheduler.send('onHomeidFound', networksInReach()));
  },
  stopScanNet: () => stopNetworkScan(),
  scanShareHomeIdResult() {
    scheduler.after(1500, () => {
      const shared = [...world.networks.values()].find(network => network !== phone.network);
      if (shared) scheduler.send('onHomeidShareRecv', { homeid: shared.id, password: shared.password });
    });
  },

  meshNameSetAll(name) {
    const network = phone.connectedTo();
    if (!network || isLost()) return;
    const devices = mainsDevices(network);
    // One refusing device is enough to keep the old name, which is then sent back with `REFUSED`.
    const isRefused = devices.some(node => refuses({ node }));
    if (!isRefused) world.save(Object.assign(network, { name }));
    // Without mains devices the name is saved, but nobody is there to report it.
    if (devices.length === 0) return;
    // Devices report it behind two characters of their own
    scheduler.sendFromDevice('onMeshNameChanged', { status: isRefused ? REFUSED : 0, name: `  ${network.name}` });
  },
  clearMeshGroupNameInfo() {},
  clearFingerPrint() {},
  clearStoreAll() {},
} satisfies Partial<MeshModule>;
