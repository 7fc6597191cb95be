/*
 * Lets the app find devices that belong to no network, by two independent scans: one for devices
 * nearby, with signal and kind, and one for discoverable devices. Both repeat on the scheduler
 * until their stop function is called, and both ask `newDevices` afresh in each round. A touch
 * changes a close device so that later rounds report it as another kind.
 */
import type { MeshModule } from '../../contract';
import { readU16 } from '../bytes';
import { dimTo } from '../light';
import type { Node } from '../node';
import { phone } from '../phone';
import { productOf } from '../products';
import { hears } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { signalOf } from './devices';

/** Kinds of a device found nearby. */
const CLOSE = 0;
const READY = 1;
const REMOVED = 3;

/** Time from the touch to its report, in ms. */
const TOUCH_TIME = 1500;

/**
 * Each scan keeps the function that ends it. They begin as empty functions, so stopping before any
 * start does no harm.
 */
let stopNearbyScan = () => {};
let stopScan = () => {};

/** Devices in no network, as the scans hear them. */
export const newDevices = () =>
  [...world.nodes.values()].filter(node => !node.network && !phone.isOutOfRange && hears(node));

/** A touched device is reported in turn as taken out of a network and as ready. */
function kindOf({ found }: Node, round: number) {
  if (found === 'close') return CLOSE;
  return found === 'touched' && round % 2 ? REMOVED : READY;
}

function reportNearby(floor: number, round: number) {
  for (const node of newDevices()) {
    // `signalOf` gives -30 for a found device and -41 to -58 for others, so a floor of -60 lets
    // them all pass and one of -40 just the found ones.
    if (signalOf(node) < floor) continue;
    const { companyId, appearance } = productOf(node);
    scheduler.send('onNearByDeviceFound', {
      type: kindOf(node, round),
      btAddr: node.address,
      rssi: signalOf(node),
      level: 1,
      productId: node.productId,
      companyId,
      apperance: appearance,
    });
  }
}

function reportDiscoverable() {
  for (const node of newDevices()) {
    // A close device stays out of this scan until it has been touched.
    if (node.found === 'close') continue;
    const { companyId } = productOf(node);
    scheduler.send('onDiscoverableDeviceFound', {
      productId: node.productId,
      companyId,
      btAddr: node.address,
      level: 1,
    });
  }
}

export const finding = {
  API_scan_nearby_dev(on, floor) {
    // Ends the former scan even when switching on, or two would report side by side.
    stopNearbyScan();
    if (!on) return;
    let round = 0;
    // The count is raised before its use, so the first round is 1 and a touched device is first
    // told as removed.
    stopNearbyScan = scheduler.every(400, () => reportNearby(floor, ++round));
  },
  scanDevice() {
    stopScan();
    stopScan = scheduler.every(1000, reportDiscoverable);
  },
  scanStopDevice: () => stopScan(),
  // Can end the scan but doesn't start one; that is left to `scanDevice`.
  API_scan_discoverable_dev(on) {
    if (!on) stopScan();
  },
  exitDeviceTouch(address) {
    const node = world.nodeAt(address);
    // Checked when the call comes, not again when the touch is reported.
    if (!node || node.network || !hears(node)) return;
    scheduler.after(TOUCH_TIME, () => {
      node.found = 'touched';
      world.save(node);
      scheduler.send('onTouchStatus', { status: 1, btAddr: node.address });
    });
  },
  discoverableControl(address, _opcode, level) {
    const node = world.nodeAt(address);
    if (!node || node.network) return;
    // `change` returns a new light, so it has to be stored back. Level 0 switches the unit off and
    // keeps its former level.
    node.units[0].light = dimTo(readU16(level, 0)).change(node.units[0].light);
    world.save(node);
  },
} satisfies Partial<MeshModule>;
