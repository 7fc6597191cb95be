import type { AddressText } from '../contract';
import { happen } from './acting/actions';
import { announce } from './acting/battery';
import { reset } from './managing/adding';
import { joining } from './managing/joining';
import { nameGroup, storingNetwork } from './managing/storage';
import type { Node } from './node';
import { phone } from './phone';
import { type ProductName, productOf } from './products';
import { answer, faults, hears, isBattery, wake } from './radio';
import { scheduler } from './scheduler';
import { newNode } from './startingWorld';
import { world } from './world';

const MOTION = 1;
const CHANGED_BY_OTHERS = 2;
/** Numbers of the values that another phone can change in a device. */
const NAME = 0;
const SCENE_VERSION = 18;
/** Data channel on which a phone says that it updates firmware. */
const FIRMWARE_CHANNEL = 253;

const isNear = (node: Node) => node.network !== undefined && node.network === phone.connectedTo()?.id && hears(node);

function nodeAt(address: AddressText) {
  const node = world.nodes.get(address);
  if (!node) throw new Error(`There is no device ${address}`);
  return node;
}

/** Somebody touches the device or walks by it: a battery device wakes. */
function stir(node: Node) {
  if (!isBattery(node)) return;
  wake(node);
  if (isNear(node)) announce(node);
}

/** What people, other phones and the air do: for tests, and for a developer at the browser's console. */
export const simulation = {
  /** The record of a device, as it really is. */
  device: nodeAt,

  /** Puts another new device beside the phone. */
  place(product: ProductName): AddressText {
    let number = 501;
    while (world.nodes.has(newNode(number, product).address)) number++;
    const node = newNode(number, product);
    world.save(node);
    return node.address;
  },

  /** Presses a key of a panel or remote; keys count from 0. */
  press(address: AddressText, key = 0) {
    const node = nodeAt(address);
    stir(node);
    if (!isNear(node)) return;
    happen(productOf(node).vendor.flatMap(kind => kind.press?.(node, key) ?? []));
    world.save(node);
  },

  /** Somebody walks past a sensor. */
  trigger(address: AddressText) {
    const node = nodeAt(address);
    stir(node);
    if (!isNear(node)) return;
    answer(node, 'onSensorDataReceived', { sensorProperty: MOTION, data: [1] });
    happen(productOf(node).vendor.flatMap(kind => kind.trigger?.(node) ?? []));
    world.save(node);
  },

  /** The phone is carried out of its network's reach, or back: then it joins again by itself. */
  walkAway(isAway = true) {
    phone.isAway = isAway;
    if (isAway) joining.exitNet();
    else joining.joinNet();
  },

  /** The next messages get lost. */
  lose(messages = 1) {
    faults.lostMessages = messages;
  },

  /** From now on one in so many messages gets lost; 0 ends that. */
  loseEvery(messages: number) {
    faults.lossEvery = messages;
  },

  /** The device says no to every change of its scenes and groups. */
  refuse: (address: AddressText) => void faults.refusingDevices.add(address),

  /** The device signs its answers with its virtual address. */
  answerVirtually: (address: AddressText) => void faults.virtualSenders.add(address),

  /** The device neither hears nor answers, until it is given back its voice. */
  silence(address: AddressText, isSilent = true) {
    if (isSilent) faults.silentDevices.add(address);
    else faults.silentDevices.delete(address);
  },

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
      scheduler.send('onDeviceStorageSetResult', { status: CHANGED_BY_OTHERS, sid: 0, vid: NAME, mac: address });
    },
    /** Has a device keep its present light as a scene. */
    storeScene(address: AddressText, scene: number) {
      const node = nodeAt(address);
      const sceneVersion = (node.stored.sceneVersion ?? 0) + 1;
      node.stored.sceneVersion = sceneVersion;
      for (const unit of node.units) unit.scenes[scene] = { light: unit.light, transition: 0, delay: 0 };
      world.save(node);
      const changed = { status: CHANGED_BY_OTHERS, sid: 0, vid: SCENE_VERSION, mac: address, sceneVersion };
      scheduler.send('onDeviceStorageSetResult', changed);
    },
    deleteDevice: (address: AddressText) => reset([nodeAt(address)]),
    updateFirmware: () => scheduler.send('onChannelDataReceived', { channel: FIRMWARE_CHANNEL }),
  },
};
