import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Area } from './areas';

/** A device has heard the tag; the time is in ms. */
export type FoundTagRecord = Pick<ControlRow, 'controlId' | 'group'> & { time: number };

/** The tag may have been carried on since older reports. */
const FRESH_MS = 5000;

const roomOf = ({ group }: FoundTagRecord) => group.filter(id => id !== 0 && id < constant.GROUP_START_ID).at(-1);

/** Of equal ones the first. */
const most = <Item>(items: readonly Item[], countOf: (item: Item) => number) =>
  items.reduce<{ item?: Item; count: number }>(
    (best, item) => (countOf(item) > best.count ? { item, count: countOf(item) } : best),
    { count: 0 },
  );

/** The area that has heard the tag most often, unless a single device elsewhere has heard it more often. */
export function locate(areas: readonly Area[], records: readonly FoundTagRecord[], now: number): Area | undefined {
  const fresh = records.filter(({ time }) => now - time < FRESH_MS);
  const holds = ({ groups }: Area, record: FoundTagRecord) => groups.includes(roomOf(record) ?? -1);
  const device = most(fresh, ({ controlId }) => fresh.filter(record => record.controlId === controlId).length);
  const area = most(areas, area => fresh.filter(record => holds(area, record)).length);
  // A device in a listed area counts for that area too: one that outweighs them all stands in none.
  return area.count >= device.count ? area.item : undefined;
}
