import type { Address, AddressText, MeshEvents, Source } from '../contract';
import { addressBytes, byte, whole } from './bytes';
import type { Node, Unit } from './node';
import { phone } from './phone';
import { productOf } from './products';
import { scheduler } from './scheduler';
import { world } from './world';

/** The unit argument that means all units of a device, and the address of all devices. */
export const EVERY_UNIT = 0x8000ffff | 0;
export const EVERYBODY = [255, 255, 255, 255];
/** How long a battery device listens after it was woken or spoken to, in ms. */
const AWAKE_TIME = 60_000;

export type Target = { node: Node; unit: Unit; index: number };

/** What can go wrong on the air. */
export const faults = {
  /** So many of the next messages are lost. */
  lostMessages: 0,
  /** One in so many messages is lost; 0: none. */
  lossEvery: 0,
  silentDevices: new Set<AddressText>(),
  /** These have no room left for scenes and groups, and change none. */
  refusingDevices: new Set<AddressText>(),
  /** These sign their answers with their virtual address. */
  virtualSenders: new Set<AddressText>(),
};

export function mendFaults() {
  Object.assign(faults, { lostMessages: 0, lossEvery: 0 });
  for (const devices of [faults.silentDevices, faults.refusingDevices, faults.virtualSenders]) devices.clear();
  sentMessages = 0;
}

let sentMessages = 0;

export const REFUSED = 1;
export const refuses = ({ node }: Pick<Target, 'node'>) => faults.refusingDevices.has(node.address);

/** Until when each battery device is awake. */
const awake = new Map<AddressText, number>();

export const isBattery = (node: Node) => productOf(node).battery === true;

export const wake = (node: Node) => void awake.set(node.address, Date.now() + AWAKE_TIME);
export const putToSleep = (node: Node) => void awake.delete(node.address);

/** Whether a message gets through to this device. It keeps a battery device awake; a new one always is. */
export function hears(node: Node) {
  if (node.isUnplugged || faults.silentDevices.has(node.address)) return false;
  if (!isBattery(node) || !node.network) return true;
  if ((awake.get(node.address) ?? 0) < Date.now()) return false;
  wake(node);
  return true;
}

/** To be asked once for each message of the phone. */
export function isLost() {
  if (faults.lostMessages === 0) return faults.lossEvery > 0 && ++sentMessages % faults.lossEvery === 0;
  faults.lostMessages--;
  return true;
}

/** Those of the devices that a message from the phone reaches. */
function reached(nodes: readonly Node[]) {
  const network = phone.connectedTo();
  if (!network || isLost()) return [];
  return nodes.filter(node => node.network === network.id && hears(node));
}

export const isBroadcast = (address: Address) => address.length === 4 && address.every(value => byte(value) === 255);

const unitsOf = (node: Node): Target[] => node.units.map((unit, index) => ({ node, unit, index }));

/** The devices that a message to this address reaches: one, none, or all of the network. */
export function devicesAt(address: Address) {
  if (isBroadcast(address)) return reached([...world.nodes.values()]);
  const node = world.nodeAt(address);
  return node ? reached([node]) : [];
}

export function unitsAt(address: Address, unit: number) {
  const units = devicesAt(address).flatMap(unitsOf);
  const wanted = whole(unit) | 0;
  return wanted === EVERY_UNIT ? units : units.filter(({ index }) => index === wanted);
}

export const unitsIn = (group: number) =>
  reached([...world.nodes.values()])
    .flatMap(unitsOf)
    .filter(({ unit }) => unit.groups.includes(byte(group)));

/** The events that name the device which sent them. */
type Answers = { [Name in keyof MeshEvents as MeshEvents[Name] extends Source ? Name : never]: MeshEvents[Name] };

export const sourceOf = (node: Node): Source =>
  faults.virtualSenders.has(node.address)
    ? { srcType: 1, addr: [...node.vAddr] }
    : { srcType: 2, addr: addressBytes(node.address) };

export function answer<Name extends keyof Answers>(node: Node, name: Name, payload: Omit<Answers[Name], keyof Source>) {
  scheduler.sendFromDevice(name, { ...payload, ...sourceOf(node) } as MeshEvents[Name]);
}
