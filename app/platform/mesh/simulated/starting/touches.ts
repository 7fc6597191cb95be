import { everybody, unitOf } from '../acting/orders';
import { u16, zeros } from '../bytes';
import { COLOURED, type Light, WHITE } from '../light';
import type { Node, UnitSettings } from '../node';
import type { Neighbour, Touch } from './furnish';

export const percent = (value: number) => (value === 100 ? 65535 : 655 * value);

// Lights. The level is in percent, the hue in degrees; the temperature is raw, because every lamp has its own scale.

export const off: Partial<Light> = { on: false };
export const level = (value: number): Partial<Light> => ({ on: true, level: percent(value) });
export const white = (value: number, temperature: number) => ({ ...level(value), functionId: WHITE, temperature });
export const colour = (value: number, hue: number) => ({
  ...level(value),
  functionId: COLOURED,
  hue: Math.round((65535 * hue) / 360),
});

export const showing =
  (light: Partial<Light>): Touch =>
  ({ units: [unit] }) =>
    Object.assign(unit.light, light);

export const inScene =
  (scene: number, light: Partial<Light>): Touch =>
  ({ units: [unit], stored }) => {
    unit.scenes[scene] = { light: { ...unit.light, ...light }, transition: 0, delay: 0 };
    stored.sceneVersion = (stored.sceneVersion ?? 0) + 1;
  };

export const inGroup =
  (group: number): Touch =>
  ({ units: [unit] }) =>
    unit.groups.push(group);

/** In place of the groups that its room would give it. */
export const onlyIn =
  (...groups: number[]): Touch =>
  ({ units: [unit] }) => {
    unit.groups = [...groups];
  };

export const keeping =
  (settings: UnitSettings): Touch =>
  ({ units: [unit] }) =>
    Object.assign(unit.settings, settings);

export const being =
  (more: Partial<Node>): Touch =>
  node =>
    Object.assign(node, more);

export const unitsCalled =
  (...names: string[]): Touch =>
  ({ stored }) => {
    stored.unitNames = Object.fromEntries(names.entries());
  };

/** A battery device that is in the network, but of which the others have no record. */
export const unlisted: Touch = (node, _, network) => delete network.batteryDevices[node.address];

// Keys and sensors. Their receiver is a device by its name, or a room or group by its id.

type Receiver = string | number;

const SYNCED = 128;
const ONE_ACTION = SYNCED + 3;
const MANY_ACTIONS = SYNCED + 4;

const record = (type: number, value: readonly number[]) => [1 + value.length, type, ...value];

function bindKey(node: Node, key: number, name: string, action: readonly number[], receivers: readonly number[]) {
  const onRelease = [action.length, ...action, ...zeros(14 - action.length)];
  node.settings[`place${key}`] = [key, ONE_ACTION, ...zeros(33), ...onRelease, receivers.length, ...receivers];
  node.stored.swBtnName = { ...node.stored.swBtnName, [key]: name };
}

/** A key of a newer panel; keys count from 0. */
export const keyFor =
  (key: number, name: string, action: readonly number[], receiver: Receiver): Touch =>
  (node, neighbour) => {
    const receivers = typeof receiver === 'number' ? record(3, [receiver]) : record(2, unitOf(neighbour(receiver), 0));
    bindKey(node, key, name, action, receivers);
  };

export const keyForScene =
  (key: number, name: string, scene: number): Touch =>
  node =>
    bindKey(node, key, name, [...u16(784), scene], record(2, everybody));

/** A key of an older panel that toggles a device. */
export const oldKeyFor =
  (key: number, device: string): Touch =>
  (node, neighbour) => {
    node.settings[`key${key}`] = [9, 1, 0, ...unitOf(neighbour(device), 0).slice(0, 7), ...zeros(6)];
  };

export const oldKeyForScene =
  (key: number, scene: number): Touch =>
  node => {
    node.settings[`key${key}`] = [20, 0, 1, 255, ...zeros(6), ...u16(scene), ...zeros(4)];
  };

/** Half the light for ten seconds, before it goes out. */
const DIMMING = [10, 32750].flatMap(u16);

const orderFor = (receiver: Receiver, neighbour: Neighbour, action: readonly number[]) =>
  typeof receiver === 'number'
    ? record(5, [receiver, ...action])
    : record(4, [...unitOf(neighbour(receiver), 0), ...action]);

const link =
  (order: (neighbour: Neighbour) => number[]): Touch =>
  (node, neighbour) => {
    node.settings.place0 = [0, MANY_ACTIONS, ...order(neighbour)];
  };

/** A sensor that gives warm white light for so many seconds. */
export const lighting = (receiver: Receiver, value: number, seconds: number) =>
  link(neighbour => orderFor(receiver, neighbour, [...[1134, percent(value), 0, 0, seconds].flatMap(u16), ...DIMMING]));

/** A sensor that only switches off, so many seconds after the last motion. */
export const darkening = (receiver: Receiver, seconds: number) =>
  link(neighbour => orderFor(receiver, neighbour, [1137, seconds].flatMap(u16)));

export const startingScene = (scene: number, seconds: number) =>
  link(() => record(4, [...everybody, ...u16(1136), scene, ...u16(seconds), ...DIMMING]));

/** A sensor that leaves it to its lamp what to do. */
export const waking =
  (lamp: string): Touch =>
  ({ units: [unit] }, neighbour) => {
    unit.settings.target = { controlType: 1, controlTarget: unitOf(neighbour(lamp), 0).slice(0, 7) };
  };
