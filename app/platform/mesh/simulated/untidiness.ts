import type { AddressText, DeviceBean, MeshEvents } from '../contract';
import { faults, type Telling } from './faults';
import { phone } from './phone';
import { world } from './world';

const WITH_NAMES = new Set<keyof MeshEvents>([
  'allDevices',
  'onGroupStatus',
  'onDeviceNameChanged',
  'groupNameManagementGet',
  'allStoreGroupNames',
  'allStoreSceneNames',
  'allStoreDeviceNames',
]);
const LONGEST_NAME = 20;

/** A character that is cut through ends up as U+FFFD. */
const cut = (text: string) => new TextDecoder().decode(new TextEncoder().encode(text).slice(0, LONGEST_NAME));

const OF_16_BITS = new Set([
  ...['productId', 'companyId', 'pid', 'cid'],
  ...['level', 'restoreLevel', 'lightness', 'temperature', 'deltaUv', 'hue', 'saturation', 'min', 'max'],
  ...['sensitivity', 'step1Level', 'step1Para1', 'step1Para2', 'step2Level', 'finalLevel', 'luxLimit'],
]);

/** What is told with some values changed. */
const retold = (payload: unknown, change: (value: unknown, key: string) => unknown) => [
  typeof payload === 'object' ? JSON.parse(JSON.stringify(payload), (key, value) => change(value, key)) : payload,
];

/** How a phone may tell less tidily what it knows. Each begins anew when it is switched on. */
const tellings = {
  /** Of a long name only the first bytes are known. */
  cutsNames: (): Telling => (name, payload) =>
    WITH_NAMES.has(name) ? retold(payload, value => (typeof value === 'string' ? cut(value) : value)) : [payload],

  /** Ids and levels of 16 bits come with a sign. */
  signsNumbers: (): Telling => (_, payload) =>
    retold(payload, (value, key) => (OF_16_BITS.has(key) && typeof value === 'number' ? (value << 16) >> 16 : value)),

  /** Devices that have left stay in the list. */
  listsLeavers(): Telling {
    const told = new Map<AddressText, { device: DeviceBean; network: string | undefined }>();
    const leavers = () =>
      [...told].flatMap(([address, { device, network }]) =>
        network === phone.network?.id && world.nodes.get(address)?.network !== network
          ? [{ ...device, deleted: true }]
          : [],
      );
    return (name, payload) => {
      if (name === 'deviceNum') return [(payload as number) + leavers().length];
      if (name !== 'allDevices') return [payload];
      const devices = payload as DeviceBean[];
      for (const device of devices) told.set(device.btAddrStr, { device, network: phone.network?.id });
      return [[...devices, ...leavers()]];
    };
  },

  /** After a join the list grows until it is whole. */
  listsInPieces(): Telling {
    let isWhole = false;
    return (name, payload) => {
      if (name === 'onMeshStatus') isWhole = false;
      const devices = payload as DeviceBean[];
      if (name !== 'allDevices' || isWhole || devices.length === 0) return [payload];
      isWhole = true;
      return [1 / 3, 2 / 3, 1].map(share => devices.slice(0, Math.ceil(share * devices.length)));
    };
  },
};

/** Every message is refused once, and taken the next time. */
function refusingOnce() {
  const refused = new Set<string>();
  return (...message: readonly unknown[]) => {
    const text = JSON.stringify(message);
    const isRepeated = refused.delete(text);
    if (!isRepeated) refused.add(text);
    return !isRepeated;
  };
}

export type Habit = keyof typeof tellings | 'refusesOnce';
export const HABITS = [...Object.keys(tellings), 'refusesOnce'] as readonly Habit[];

/** The phone and all devices have these habits from now on, and no others. */
export function takeOn(habits = HABITS) {
  const unknown = habits.find(habit => !HABITS.includes(habit));
  if (unknown !== undefined) throw new Error(`${unknown} is none of the habits ${HABITS.join(', ')}`);
  const chosen = Object.entries(tellings).flatMap(([habit, begin]) => (habits.includes(habit as Habit) ? begin() : []));
  faults.telling = (name, payload) =>
    chosen.reduce((payloads, tell) => payloads.flatMap(each => tell(name, each)), [payload]);
  faults.isBusy = habits.includes('refusesOnce') ? refusingOnce() : () => false;
}
