import type { Address, MeshEvents, Source } from '../contract';
import { addressBytes, byte, whole } from './bytes';
import { faults } from './faults';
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
/** How long somebody takes to walk over to a battery device that the app asks for, in ms. */
const WALKING_TIME = 4000;

export type Target = { node: Node; unit: Unit; index: number };

/** Until when each battery device is awake, and those to which somebody is on the way. */
const awake = new WeakMap<Node, number>();
const calledFor = new WeakSet<Node>();

export const isBattery = (node: Node) => productOf(node).battery === true;

export const wake = (node: Node) => void awake.set(node, Date.now() + AWAKE_TIME);
export const putToSleep = (node: Node) => void awake.delete(node);
export const isAwake = (node: Node) => !isBattery(node) || !node.network || (awake.get(node) ?? 0) >= Date.now();

/** A battery device says that it listens now. */
export function announce(node: Node) {
  const { appId, companyId } = productOf(node);
  const [verMajor, verMinor] = node.version;
  scheduler.sendFromDevice('onLowPowerDeviceFound', {
    btAddr: node.address,
    productId: node.productId,
    companyId,
    appid: appId,
    verMajor,
    verMinor,
    profileVer: node.profileVersion,
  });
}

export const isNear = (node: Node) =>
  node.network !== undefined && node.network === phone.connectedTo()?.id && hears(node);

/** Somebody touches the device or walks by it: a battery device wakes. */
export function stir(node: Node) {
  if (!isBattery(node)) return;
  wake(node);
  if (isNear(node)) announce(node);
}

/** Where time passes, somebody wakes a battery device that the app asks for. */
export function callFor(node: Node) {
  if (!scheduler.pace || isAwake(node) || calledFor.has(node)) return;
  calledFor.add(node);
  scheduler.after(WALKING_TIME, () => {
    calledFor.delete(node);
    if (!isAwake(node) && !faults.sleepers.has(node.address)) stir(node);
  });
}

/** Whether a message gets through to this device. It keeps a battery device awake; a new one always is. */
export function hears(node: Node) {
  if (node.isUnplugged || faults.silentDevices.has(node.address)) return false;
  if (!isAwake(node)) return false;
  if (isBattery(node) && node.network) wake(node);
  return true;
}

/** To be asked once for each message of the phone. */
export function isLost() {
  if (faults.isMessageLost()) return true;
  if (faults.lostMessages === 0) return faults.lossEvery > 0 && ++faults.sentMessages % faults.lossEvery === 0;
  faults.lostMessages--;
  return true;
}

/** Those of the devices that a message from the phone reaches. */
function reached(nodes: readonly Node[]) {
  const network = phone.connectedTo();
  if (!network || isLost()) return [];
  return nodes.filter(node => node.network === network.id && !faults.isCommandLost() && hears(node));
}

export const isBroadcast = (address: Address) => address.length === 4 && address.every(value => byte(value) === 255);

const unitsOf = (node: Node): Target[] => node.units.map((unit, index) => ({ node, unit, index }));

/** The devices that a message to this address reaches: one, none, or all of the network. */
export function devicesAt(address: Address, { callsFor = true } = {}) {
  if (isBroadcast(address)) return reached([...world.nodes.values()]);
  const node = world.nodeAt(address);
  if (node && callsFor && node.network === phone.connectedTo()?.id) callFor(node);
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
