import { listedDevices, signalOf } from '../managing/devices';
import type { Node } from '../node';
import { phone } from '../phone';
import { productOf, products } from '../products';
import { answer } from '../radio';
import { scheduler } from '../scheduler';
import { energyReport } from '../vendor/energyStore';
import { runGatewayTimers } from './gatewayTimers';
import { runSchedules } from './schedules';
import { followRhythm } from './showing';

/** So many devices around are near enough to be heard without being asked. */
const HEARD = 8;

/** In dBm: of the device beside the phone, and of one that it has left behind. */
const [BESIDE, BEHIND] = [-35, -80];

const tellHeard = (node: Node, rssi: number) => scheduler.send('onHomeidDeviceFound', { btAddr: node.address, rssi });

function reportHeard() {
  for (const node of listedDevices().slice(0, HEARD)) {
    if (node !== phone.beside) tellHeard(node, signalOf(node));
  }
  if (phone.beside) tellHeard(phone.beside, BESIDE);
}

export function walkTo(node: Node) {
  if (phone.beside) tellHeard(phone.beside, BEHIND);
  phone.beside = node;
  reportHeard();
}

/** What devices do every minute by themselves. */
export function passMinute() {
  runSchedules();
  runGatewayTimers();
  for (const node of listedDevices()) {
    for (const [index, unit] of node.units.entries()) {
      if (unit.isFollowing) followRhythm({ node, unit, index });
    }
    if (productOf(node) === products.energyStore) {
      answer(node, 'onVendorDataReceived', { opcode: -32768, data: energyReport, status: 0 });
    }
  }
}

const minuteNow = () => Math.floor(Date.now() / 60_000);

function watchClock() {
  let minute = minuteNow();
  return scheduler.every(1000, () => {
    if (minute === minuteNow()) return;
    minute = minuteNow();
    passMinute();
  });
}

let stopWatching = () => {};

/** The phone hears what nobody has asked for; where no time passes, nothing happens by itself. */
export function watchSurroundings() {
  stopWatching();
  if (!scheduler.pace) return;
  const stops = [scheduler.every(3000, reportHeard), watchClock()];
  stopWatching = () => {
    for (const stop of stops) stop();
  };
}
