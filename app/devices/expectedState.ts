import { constant } from '../core/constant';
import type { DeviceUnit } from '../core/deviceTypes';
import { appEvents } from '../core/events';
import { unitKey } from '../core/unitKey';
import { ZiRuzUdi } from '../platform/mesh';

/** Long enough for the devices to answer. */
const ANSWER_MS = 1000;

const awaited = new Set<string>();
let question: ReturnType<typeof setTimeout> | undefined;

/** A command to the unit has just gone out: a report that was on its way before knows nothing of it. */
export const isAwaited = (unit: DeviceUnit) => awaited.has(unitKey(unit));

/** Shows at once what a command should bring about; a little later the mesh is asked what became of it. */
export function expectState(isMeant: (unit: DeviceUnit) => boolean, state: Partial<DeviceUnit>) {
  const meant = new Set(constant.ALL_DEVICES_UNITS.filter(isMeant));
  if (meant.size === 0) return;
  for (const unit of meant) awaited.add(unitKey(unit));
  constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.map(unit => (meant.has(unit) ? { ...unit, ...state } : unit));
  appEvents.emit('devices_change', 1);

  clearTimeout(question);
  question = setTimeout(() => {
    awaited.clear();
    ZiRuzUdi.allDevicesStatus();
  }, ANSWER_MS);
}
