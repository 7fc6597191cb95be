/*
 * Keeps names, themes and other records, partly in the network and partly in single devices.
 * Writes to the network go through `storeInNetwork`, which needs a listed device with storage and
 * a phone that isn't cut off; writes to a device go through `storeInDevice`, which answers for
 * each node. The group name table is a path of its own that works without storage support. Reading
 * is announced by `readStorage`, and the `allStore...` calls then hand out the contents.
 */
import type { Address, MeshModule, StoredDevice } from '../../contract';
import { readI32, whole } from '../bytes';
import type { Network } from '../network';
import { phone } from '../phone';
import { devicesAt, isLost } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { listedDevices } from './devices';

const DELETE = -127;

/** The phone's network, if any device in it keeps names. */
export const storingNetwork = () => (listedDevices().some(node => node.supportStorage) ? phone.network : undefined);

/** The app takes what was read for all there is: where nobody keeps names, no reading ever ends. */
export function readStorage() {
  if (!storingNetwork()) return;
  scheduler.send('onStorageStatus', 0);
  // 0 opens the reading and 1 closes it; the contents themselves are fetched by separate calls.
  phone.later(100, () => scheduler.send('onStorageStatus', 1));
}

/** False when nobody has heard it. */
function storeInNetwork(change: (network: Network) => void) {
  const network = storingNetwork();
  if (!network || isLost()) return false;
  change(network);
  world.save(network);
  return true;
}

/** What the answer is about isn't said in it. */
function storeName(change: (network: Network) => void) {
  if (storeInNetwork(change)) scheduler.sendFromDevice('onMeshStorageSetResult', { status: 0 });
}

/** `sid` and `vid` are the numbers of the record and of the value in it. */
function storeInDevice(address: Address, sid: number, vid: number, change: (stored: StoredDevice) => StoredDevice) {
  for (const node of devicesAt(address)) {
    if (node.supportStorage) {
      node.stored = change(node.stored);
      world.save(node);
    }
    // A device without storage is left unchanged but still answers, with status 1.
    const status = node.supportStorage ? 0 : 1;
    scheduler.sendFromDevice('onDeviceStorageSetResult', { status, sid, vid, mac: node.address });
  }
}

/** Gives a room or group a name; without a version it is the next one. */
export function nameGroup(network: Network, group: number, name: string, version?: number) {
  // An unknown group starts at version 1, and one at version 3 goes to 4. A deleted group loses
  // its count and starts over.
  const known = network.groupNames[group]?.version ?? 0;
  network.groupNames[group] = { name, version: version ?? known + 1 };
}

const groupVersion = (group: number) => phone.network?.groupNames[whole(group)]?.version ?? 0;

/**
 * An undefined argument takes the default too, so an id without a network yields the table of the
 * phone's own.
 */
function sendGroupTable(network = phone.network) {
  const groupList = Object.entries(network?.groupNames ?? {}).map(([id, entry]) => ({ groupId: Number(id), ...entry }));
  // Sending the table settles the matter: `needGroupNameUpdate` gives 0 until the flag is set
  // again.
  phone.namesChanged = false;
  scheduler.send('groupNameManagementGet', { groupList });
}

const namesOf = (network: Network) =>
  Object.fromEntries(Object.entries(network.groupNames).map(([id, { name }]) => [id, name]));

export const storage = {
  storageEnable(netId, on) {
    // Counts only for the network chosen by `switchNet`. Before the phone is in, the wish waits
    // for `enterNetwork`.
    if (!on || netId !== phone.network?.id) return;
    if (phone.joined) readStorage();
    else phone.storageWanted = true;
  },
  storagePingCheck: readStorage,
  storageExist(netId) {
    const network = storingNetwork();
    // Devices with storage aren't enough: a network without a single group name gives "0" as well.
    return network?.id === netId && Object.keys(network.groupNames).length ? '1' : '0';
  },

  // The network's theme and names
  getTheme: () => storingNetwork()?.theme ?? -1,
  // -1 stands for both no storing network and no value set.
  getMeshType: () => storingNetwork()?.meshType ?? -1,
  setTheme: (_type, theme, meshType) => void storeInNetwork(network => Object.assign(network, { theme, meshType })),
  allStoreGroupNames() {
    const network = storingNetwork();
    if (network) scheduler.send('allStoreGroupNames', { groupNames: namesOf(network) });
  },
  allStoreSceneNames() {
    const network = storingNetwork();
    if (network) scheduler.send('allStoreSceneNames', { sceneNames: network.sceneNames });
  },
  setGroupName: (type, group, name) =>
    storeName(network => {
      if (type === DELETE) delete network.groupNames[whole(group)];
      else nameGroup(network, whole(group), name);
    }),
  setSceneName: (type, scene, name) =>
    storeName(network => {
      if (type === DELETE) delete network.sceneNames[whole(scene)];
      else network.sceneNames[whole(scene)] = name;
    }),

  // The table of group names, which old devices keep too
  groupNameSetAll(group, version, name) {
    const network = phone.connectedTo();
    // Unlike `storeInNetwork`, this asks for members of the network and not for storage support.
    if (!network || !world.membersOf(network).length || isLost()) return;
    nameGroup(network, whole(group), name, version);
    world.save(network);
  },
  getCurrentGroupNameVersion: groupVersion,
  getNextGroupNameVersion: group => groupVersion(group) + 1,
  groupNameManagementGet: netId => sendGroupTable(world.networks.get(netId)),
  startGroupNameUpdate: () => sendGroupTable(),
  needGroupNameUpdate: () => Number(phone.namesChanged),

  // What belongs to one device
  allStoreDeviceNames() {
    // Devices without storage are left out, rather than listed with an empty record.
    const storing = listedDevices().filter(node => node.supportStorage);
    scheduler.send('allStoreDeviceNames', {
      lowPowerDevices: storingNetwork()?.batteryDevices,
      deviceStorages: Object.fromEntries(storing.map(({ address, stored }) => [address, stored])),
    });
  },
  storeDeviceName: (address, _text, name) => storeInDevice(address, 0, 0, stored => ({ ...stored, name })),
  // Value 0 is the device's own name, so units are shifted by one: unit 2 is answered as `vid` 3.
  storeUnitName: (address, _text, unit, name) =>
    storeInDevice(address, 0, 1 + unit, stored => ({ ...stored, unitNames: { ...stored.unitNames, [unit]: name } })),
  storeSwitchGroup: (address, _text, groups) =>
    storeInDevice(address, 0, 17, stored => ({ ...stored, swGroups: [...groups] })),
  // Buttons have record 1 to themselves, so their numbers need no shift.
  storeSwitchBtnName: (address, _text, button, name) =>
    storeInDevice(address, 1, button, stored => ({ ...stored, swBtnName: { ...stored.swBtnName, [button]: name } })),
  // These entries are kept in the network's record, keyed by address, and are written without any
  // answer.
  setLowpowerDevice: (type, address, _appId, _major, _minor, companyId, productId, group, name) =>
    void storeInNetwork(network => {
      if (type === DELETE) delete network.batteryDevices[address];
      else network.batteryDevices[address] = { name, group, pid: productId, cid: companyId };
    }),
  clearStoreDevice(address) {
    const node = world.nodes.get(address);
    // Only a device of the network that the phone is connected to can be cleared.
    if (!node || node.network !== phone.connectedTo()?.id) return;
    // The scene version goes as well, so `getSceneVersion` gives 0 afterwards.
    node.stored = {};
    world.save(node);
  },
  getSceneVersion: address => world.nodes.get(address)?.stored.sceneVersion ?? 0,
  storeSceneVersion(address, _text, version) {
    for (const node of devicesAt(address)) {
      // Written straight into the record, without the storage check and the answer of
      // `storeInDevice`.
      node.stored.sceneVersion = readI32(version, 0);
      world.save(node);
    }
  },
} satisfies Partial<MeshModule>;
