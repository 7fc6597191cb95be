/*
 * Plays a firmware update as a run of `onOtaStatus` events. `update` picks the listed devices
 * whose app id matches the file name, and `advance` then calls itself on the phone's timer, one
 * step at a time, until `finish` writes the new version into those devices and sends the list
 * again. `stopUpdate` is replaced with each step, so `otaStop` acts on the latest timer.
 */
import type { MeshModule } from '../../contract';
import { phone } from '../phone';
import { productOf } from '../products';
import { answer, devicesAt, isBattery } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { listedDevices, sendDeviceList } from './devices';
import { updates } from './updates';

const DONE = 0;
const FAILED = 1;
const RUNNING = 16;

/** In percent, and in ms. */
const STEP = 5;
const STEP_TIME = 250;

let stopUpdate = () => {};

/** Files are named after what they hold: app id, major and minor version, joined by "_". */
function update(file: string) {
  // "12_1_4.bin" gives 12, 1 and 4; what the extension turns into is dropped.
  const [appId, major, minor] = file.split(/[_.]/).map(Number);
  const devices = listedDevices().filter(node => productOf(node).appId === appId);
  const fail = (percent: number) => scheduler.send('onOtaStatus', { status: FAILED, percent });
  const advance = (percent: number) => {
    // With no matching device it fails at 0 percent. With `breaksAt` at 50, steps 0 to 45 are
    // reported as running and 50 as the failure.
    if (!devices.length || percent >= (updates.breaksAt ?? Number.POSITIVE_INFINITY)) return fail(percent);
    scheduler.send('onOtaStatus', { status: RUNNING, percent });
    stopUpdate = phone.later(STEP_TIME, () => (percent < 100 ? advance(percent + STEP) : finish()));
  };
  const finish = () => {
    if (updates.refusesImage) return fail(100);
    for (const node of devices) {
      node.version = [major, minor];
      world.save(node);
    }
    scheduler.send('onOtaStatus', { status: DONE, percent: 100 });
    sendDeviceList();
  };
  advance(0);
}

export const firmware = {
  otaUpdate: (_folder, file) => update(file),
  otaStop: () => stopUpdate(),
  exitDevice(address) {
    for (const node of devicesAt(address).filter(isBattery)) answer(node, 'onDeviceExited', {});
  },
} satisfies Partial<MeshModule>;
