import type { AddressText, MeshModule } from '../../contract';
import { type Node, newUnits } from '../node';
import { phone } from '../phone';
import { productOf } from '../products';
import { answer, devicesAt, hears, isBattery, isBroadcast, wake } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { mainsDevices, sendNewDeviceList } from './devices';
import { newDevices } from './finding';
import { enterNetwork } from './joining';

/** How long it takes to bring a device into a network, in ms. */
const ADD_TIME = 1000;

/** Brings a device into the phone's network, if both can. */
function admit(node: Node | undefined) {
  const { network } = phone;
  if (!node || !network || !phone.hasPassword() || !hears(node)) return false;
  if (node.network) return node.network === network.id;
  if (node.found === 'close') return false;
  node.network = network.id;
  node.found = undefined;
  if (isBattery(node)) wake(node);
  world.save(node);
  return true;
}

function finishAdd(address: AddressText) {
  const node = world.nodes.get(address);
  const added = admit(node);
  scheduler.send('onDeviceAddStatus', { status: added ? 0 : 1, addr: address });
  // A battery device is in no list, and after one the app returns into the network by itself
  if (added && node && isBattery(node)) return;
  if (phone.joined) {
    if (added) sendNewDeviceList();
  } else if (phone.hasPassword()) {
    enterNetwork();
  }
}

function addFirst() {
  scheduler.after(ADD_TIME, () => {
    finishAdd(phone.adding[0]);
    phone.adding.shift();
    if (phone.adding.length) addFirst();
  });
}

export function add(address: AddressText) {
  if (phone.adding.includes(address)) return;
  phone.adding.push(address);
  if (phone.adding.length === 1) addFirst();
}

/** Battery devices are left out: nobody would place them in a room afterwards. */
function addAll() {
  for (const node of newDevices()) {
    if (!node.found && !isBattery(node)) add(node.address);
  }
}

let forgetList = () => {};

/** Makes devices new again, as they left the factory; only their firmware stays. */
export function reset(nodes: readonly Node[]) {
  const networks = new Set(nodes.map(node => world.networks.get(node.network ?? '')));
  for (const node of nodes) {
    node.network = undefined;
    node.found = undefined;
    node.stored = {};
    node.settings = {};
    node.units = newUnits(productOf(node));
    world.save(node);
  }
  // What a network keeps goes with its last device
  for (const network of networks) {
    if (!network || mainsDevices(network).length) continue;
    world.save(Object.assign(network, { groupNames: {}, sceneNames: {}, batteryDevices: {} }));
  }
  const here = phone.connectedTo();
  if (!here || !networks.has(here)) return;
  // When many leave one after another, one list tells it all
  forgetList();
  forgetList = phone.later(300, sendNewDeviceList);
}

export const adding = {
  addSingleDevice: add,
  addSingleDeviceLevel: add,
  addAllDevice: addAll,
  startRemoteBeacon: addAll,
  addAllDeviceStop: () => void phone.adding.splice(1),
  /** What a device needs to know to join: the network's id. */
  genMeshSetData: () => JSON.stringify({ data: [...(phone.network?.id ?? '')].map(Number) }),

  deleteDevice(address) {
    const leaving = devicesAt(address);
    if (!isBroadcast(address)) {
      for (const node of leaving) answer(node, 'onDeviceDeleted', { status: 0 });
    }
    reset(leaving);
  },
  resetDevice(address) {
    const node = world.nodeAt(address);
    if (node && hears(node)) reset([node]);
  },
  stopAdvertise() {},
} satisfies Partial<MeshModule>;
