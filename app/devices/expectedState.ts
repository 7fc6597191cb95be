import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import type { DeviceUnit } from '../core/home/deviceTypes';
import { unitKey } from '../core/home/unitKey';
import { ZiRuzUdi } from '../platform/mesh';

/** Long enough for the devices to answer. */
export const ANSWER_MS = 1000;

type Look = Partial<Pick<DeviceUnit, 'onOff' | 'level'>>;

const expected = new Map<string, Look>();
let question: ReturnType<typeof setTimeout> | undefined;

/** What the last commands should bring about, by the keys of the units, until the mesh is asked what became of them. */
export const expectedLooks = (): ReadonlyMap<string, Look> => new Map(expected);

/** Whether a report was on its way before the unit had its last command. */
export function isOutdated(unit: DeviceUnit, report: Look) {
  if (expected.size === 0) return false;
  const { onOff = report.onOff, level = report.level } = expected.get(unitKey(unit)) ?? {};
  return onOff !== report.onOff || level !== report.level;
}

/** Shows at once what a command should bring about; a little later the mesh is asked what became of it. */
export function expectState(isMeant: (unit: DeviceUnit) => boolean, look: Look) {
  const meant = new Set(constant.ALL_DEVICES_UNITS.filter(isMeant));
  if (meant.size === 0) return;
  for (const unit of meant) expected.set(unitKey(unit), look);
  constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.map(unit => (meant.has(unit) ? { ...unit, ...look } : unit));
  appEvents.emit('devices_change', 1);

  clearTimeout(question);
  question = setTimeout(() => {
    expected.clear();
    ZiRuzUdi.allDevicesStatus();
  }, ANSWER_MS);
}
