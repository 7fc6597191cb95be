import type { AddressText } from '../contract';
import { happen } from './acting/actions';
import { heeds } from './acting/motion';
import { sensesMotion } from './acting/sensors';
import { walkTo } from './acting/surroundings';
import { faults, type Loss } from './faults';
import { reset } from './managing/adding';
import { sendNewDeviceList } from './managing/devices';
import { walkAway } from './managing/joining';
import { nameGroup, storingNetwork } from './managing/storage';
import { updates } from './managing/updates';
import type { Node } from './node';
import { phone } from './phone';
import { type ProductName, productOf } from './products';
import { answer, isAwake, isNear, stir } from './radio';
import { scheduler } from './scheduler';
import { newNode } from './startingWorld';
import type { Habit } from './untidiness';
import { world } from './world';

const MOTION = 1;
const CHANGED_BY_OTHERS = 2;
/** Numbers of the values that another phone can change in a device. */
const NAME = 0;
const SCENE_VERSION = 18;
/** Data channel on which a phone says that it updates firmware. */
const FIRMWARE_CHANNEL = 253;

/** A device's address, or its name; that is looked for first in the network that the phone is in. */
type Device = AddressText;

function nodeNamed(name: string) {
  const nodes = [...world.nodes.values()].filter(({ stored }) => stored.name === name);
  return nodes.find(({ network }) => network === phone.network?.id) ?? nodes[0];
}

function nodeAt(device: Device) {
  const node = world.nodes.get(device) ?? nodeNamed(device);
  if (!node) throw new Error(`There is no device ${device}`);
  return node;
}

/** The keys that a person can press, by number. */
export const keysOf = (node: Node) => [
  ...Array(Math.max(0, ...productOf(node).vendor.map(({ keyCount = 0 }) => keyCount))).keys(),
];

function mark(devices: Set<AddressText>, device: Device, isMarked: boolean) {
  const { address } = nodeAt(device);
  if (isMarked) devices.add(address);
  else devices.delete(address);
}

/** What people, other phones and the air do: for tests, and for a developer at the browser's console. */
export const simulation = {
  /** The record of a device, as it really is. */
  device: nodeAt,

  isAwake: (device: Device) => isAwake(nodeAt(device)),

  /** Puts another new device beside the phone. */
  place(product: ProductName, more?: Partial<Node>): AddressText {
    let number = 501;
    while (world.nodes.has(newNode(number, product).address)) number++;
    const node = newNode(number, product, more);
    world.save(node);
    return node.address;
  },

  /** Presses a key of a panel or remote; keys count from 0. */
  press(device: Device, key = 0) {
    const node = nodeAt(device);
    if (!(key in keysOf(node))) throw new Error(`${device} has no key ${key}`);
    stir(node);
    if (!isNear(node)) return;
    happen(productOf(node).vendor.flatMap(kind => kind.press?.(node, key) ?? []));
    world.save(node);
  },

  /** Somebody walks past a sensor. */
  trigger(device: Device) {
    const node = nodeAt(device);
    stir(node);
    if (!isNear(node) || !sensesMotion(node)) return;
    answer(node, 'onSensorDataReceived', { sensorProperty: MOTION, data: [1] });
    const orders = productOf(node).vendor.flatMap(kind => kind.trigger?.(node) ?? []);
    if (heeds({ node, unit: node.units[0] }, node)) happen(orders, node);
    world.save(node);
  },

  /** The next messages get lost. */
  lose(messages = 1) {
    faults.lostMessages = messages;
  },

  /** From now on one in so many messages gets lost; 0 ends that. */
  loseEvery(messages: number) {
    faults.lossEvery = messages;
  },

  /** The device signs its answers with its virtual address. */
  answerVirtually: (device: Device) => mark(faults.virtualSenders, device, true),

  /** From now on a share of the commands and of the answers gets lost; `{}` ends it. */
  loseShares: (loss: Loss) => faults.loseShares(loss),

  /** The device neither hears nor answers, until it is given back its voice. */
  silence: (device: Device, isSilent = true) => mark(faults.silentDevices, device, isSilent),

  /** The device has no power, and drops out of the phone's list. */
  unplug(device: Device, isUnplugged = true) {
    world.save(Object.assign(nodeAt(device), { isUnplugged }));
    if (phone.connectedTo()) sendNewDeviceList();
  },

  /** The device keeps what it has, and answers writes with an error. */
  refuse: (device: Device, isRefusing = true) => mark(faults.refusingDevices, device, isRefusing),

  /** The phone and the devices do all that they may, or only some of it; `[]` ends it. */
  beUntidy: async (habits?: readonly Habit[]) => (await import('./untidiness')).takeOn(habits),

  /** Nobody wakes this battery device when the app asks for it; `press` and `trigger` still do. */
  keepAsleep: (device: Device, isKept = true) => mark(faults.sleepers, device, isKept),

  /** The gateway is in no local network, and tells 0.0.0.0 as its address. */
  cutOff: (device: Device, isCutOff = true) => mark(faults.unaddressed, device, isCutOff),

  /** Carries the phone to a device, which it then hears better than all others. */
  walkTo: (device: Device) => walkTo(nodeAt(device)),

  /** Takes the phone away from all devices, or brings it back. */
  walkAway,

  /** How the next updates of firmware go, such as `{ refusesImage: true }`. */
  spoilUpdates: (how: Partial<typeof updates>) => void Object.assign(updates, how),

  /** Somebody else changes the phone's network. */
  otherPhone: {
    nameGroup(group: number, name: string) {
      const network = phone.connectedTo();
      if (!network) return;
      nameGroup(network, group, name);
      world.save(network);
      phone.namesChanged = true;
      if (storingNetwork()) scheduler.send('onMeshStorageSetResult', { status: 0 });
      else scheduler.send('onGroupManagementStatusChanged', 1);
    },
    nameDevice(address: AddressText, name: string) {
      const node = nodeAt(address);
      node.stored.name = name;
      world.save(node);
      scheduler.send('onDeviceStorageSetResult', { status: CHANGED_BY_OTHERS, sid: 0, vid: NAME, mac: node.address });
    },
    /** Has a device keep its present light as a scene. */
    storeScene(address: AddressText, scene: number) {
      const node = nodeAt(address);
      const sceneVersion = (node.stored.sceneVersion ?? 0) + 1;
      node.stored.sceneVersion = sceneVersion;
      for (const unit of node.units) unit.scenes[scene] = { light: unit.light, transition: 0, delay: 0 };
      world.save(node);
      const changed = { status: CHANGED_BY_OTHERS, sid: 0, vid: SCENE_VERSION, mac: node.address, sceneVersion };
      scheduler.send('onDeviceStorageSetResult', changed);
    },
    deleteDevice: (address: AddressText) => reset([nodeAt(address)]),
    updateFirmware: () => scheduler.send('onChannelDataReceived', { channel: FIRMWARE_CHANNEL }),
  },
};
