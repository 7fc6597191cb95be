import { isDemo } from '../../../core/constant/modes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { toastLong } from '../../../core/screen/ToastUtil';
import { confirmAll, type Write } from '../../../devices/confirmed';
import { isInMesh } from '../guards';
import { waitFor } from './waitFor';

/** What one device has to take, one after the other. Without a name nobody needs to know when it doesn't. */
export type DeviceWrites = { name?: string; writes: readonly Write[] };

/** Units of one device take turns: some answers don't say which unit they are about. */
export function writesByDevice<Unit extends Pick<ControlRow, 'controlId' | 'name'>>(
  units: readonly Unit[],
  writesOf: (unit: Unit) => readonly Write[],
): DeviceWrites[] {
  const devices = new Map<ControlRow['controlId'], { name: string; writes: Write[] }>();
  for (const unit of units) {
    const device = devices.get(unit.controlId) ?? { name: unit.name, writes: [] };
    device.writes.push(...writesOf(unit));
    devices.set(unit.controlId, device);
  }
  return [...devices.values()];
}

/** So many lamps of a group are asked at a time: each may be asked several things, and a room may hold dozens. */
export const LAMPS_AT_ONCE = 5;

/** Tells the user who didn't answer, if anybody. */
export function tellSilent(names: readonly string[]) {
  if (names.length > 0) toastLong(`${[...new Set(names)].join(', ')}: ${I18n.t('toast21')}`);
}

/**
 * Has units take writes, all devices at once, while the user waits. False, and they are named, when some didn't. Those that
 * are known to be out of reach are named too, but hold up nothing as long as there are others.
 */
export async function writeToUnits<Unit extends Pick<ControlRow, 'controlId' | 'name' | 'isLine'>>(
  screen: Life,
  units: readonly Unit[],
  writesOf: (unit: Unit) => readonly Write[],
) {
  if (!isInMesh()) return false;
  const lost = isDemo() ? [] : units.filter(isOffline);
  const devices = writesByDevice(
    units.filter(unit => !lost.includes(unit)),
    writesOf,
  );
  const silent = await waitFor(
    screen,
    watched => confirmAll(devices, ({ writes }) => writes, { ...watched, together: true }),
    { count: devices.length },
  );
  tellSilent([...lost, ...silent].flatMap(({ name }) => name ?? []));
  return silent.length === 0 && (lost.length === 0 || devices.length > 0);
}
