/*
 * Keeps the timed switching orders of the network that the phone has joined, and carries out those
 * that are due. Writes pass through one path that swaps a slot's entry for a new one and saves the
 * network, while the minute run reads the same slots and turns due entries into orders. Without a
 * network nothing happens, and messages count only if a device with a clock hears them.
 */
import type { Address, MeshModule, ScheduleEntry } from '../../contract';
import { whole, zeros } from '../bytes';
import { listedDevices } from '../managing/devices';
import type { Node } from '../node';
import { phone } from '../phone';
import { productOf } from '../products';
import { devicesAt } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { happen } from './actions';
import { type Order, SWITCH_OFF, SWITCH_ON, startScene } from './orders';
import { toBytes } from './settings';

/**
 * Entries in one answer: part 0 carries slots 0 to 9, part 1 slots 10 to 19.
 */
const PART_LENGTH = 10;

/** `scheduleType`, beside 3 for every week. */
const ONCE = 1;

const ON = 1;
const SCENE = 4;

const UNIT = 1;

/**
 * Several slots may hold this same object, so a change has to build a new entry instead of writing
 * into it.
 */
const emptySlot: ScheduleEntry = {
  scheduleType: 0,
  onoff: 0,
  hour: 0,
  minute: 0,
  dayOfWeek: 0,
  action: 0,
  actionPara: 0,
  controlTargetType: 0,
  controlTarget: zeros(7),
};

/** Devices with a clock keep the schedules of their network. */
const isClock = (node: Node) => productOf(node).clock;
const isHeard = (address: Address) => devicesAt(address).some(isClock);

type Change = (entry: ScheduleEntry) => ScheduleEntry;

function changeSlot(slot: number, change: Change) {
  const { network } = phone;
  if (!network) return;
  // A slot may come as text or with a fraction, so "3" and 3.2 both mean 3. A slot without an
  // entry starts from the empty one, which gives every change something to copy.
  network.schedules[whole(slot)] = change(network.schedules[whole(slot)] ?? emptySlot);
  world.save(network);
}

function orderOf({ action, actionPara, controlTargetType, controlTarget }: ScheduleEntry): Order {
  if (action === SCENE) return startScene(actionPara);
  const onOff = action === ON ? SWITCH_ON : SWITCH_OFF;
  // For a group the second byte is its id: [0, 5, 0, 0, 0, 0, 0] switches group 5.
  return controlTargetType === UNIT
    ? { units: controlTarget, action: onOff }
    : { group: controlTarget[1], action: onOff };
}

/** Runs what is due in this minute, by the clock that the app has set. */
export function runSchedules() {
  const { network } = phone;
  const clock = listedDevices().find(isClock);
  if (!network || !clock) return;
  const now = new Date(Date.now() + clock.clockOffset);
  for (const [slot, entry] of network.schedules.entries()) {
    // Slots never filled come out as undefined and are skipped. Hour and minute have to match
    // exactly, so an entry fires only if this runs within its minute.
    if (!entry?.onoff || entry.hour !== now.getHours() || entry.minute !== now.getMinutes()) continue;
    // A single run is switched off but stays in its slot, and its days are not looked at. For the
    // others bit 0 of dayOfWeek is Sunday, so 62 means Monday to Friday.
    if (entry.scheduleType === ONCE) changeSlot(slot, once => ({ ...once, onoff: 0 }));
    else if (!(entry.dayOfWeek & (1 << now.getDay()))) continue;
    happen([orderOf(entry)]);
  }
}

function order(address: Address, slot: number, change: Change) {
  if (isHeard(address)) changeSlot(slot, change);
}

export const schedules = {
  scheduleGet(address) {
    const { network } = phone;
    if (!network || !isHeard(address)) return;
    // Both parts are sent, even when there are no entries to put in them.
    for (const part of [0, 1]) {
      const slots = network.schedules.slice(part * PART_LENGTH, (part + 1) * PART_LENGTH);
      scheduler.sendFromDevice('onScheduleList', { part, scheduleList: slots.map(entry => entry ?? emptySlot) });
    }
  },
  scheduleSet: (address, _unit, slot, enable, kind, days, hour, minute, targetType, target, action, scene) =>
    order(address, slot, () => ({
      scheduleType: kind,
      onoff: enable,
      hour,
      minute,
      dayOfWeek: days,
      action,
      actionPara: scene,
      controlTargetType: targetType,
      controlTarget: toBytes(target),
    })),
  // The slot is emptied, not cut out, so the slots after it keep their numbers.
  scheduleDel: (address, _unit, slot) => order(address, slot, () => emptySlot),
  scheduleOnoff: (address, _unit, slot, on) => order(address, slot, entry => ({ ...entry, onoff: on })),
} satisfies Partial<MeshModule>;
