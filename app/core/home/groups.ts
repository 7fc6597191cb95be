import { constant } from '../constant';
import type { GroupEntry, NetEntry, RhythmPoint } from './homeTypes';
import { freeId } from './ids';

/**
 * A day's rhythm until the user sets their own: sunrise, noon, sunset, falling asleep, night light and its end. All but
 * bedtime follow the sun.
 */
export const defaultRhythm = (): RhythmPoint[] => [
  { key: 0, level: 50, temp: 0, time: '', flag: true },
  { key: 1, level: 100, temp: 100, time: '', flag: false },
  { key: 2, level: 50, temp: 0, time: '', flag: false },
  { key: 3, level: 30, temp: 0, time: '22:00', flag: false },
  { key: 4, level: 5, temp: 0, time: '', flag: false },
  { key: 5, level: 5, temp: 0, time: '', flag: false },
];

/** Adds a user group; nothing when all ids are taken. One that a unit still holds would make that unit a member. */
export function addGroup(net: NetEntry, name: string, heldIds: readonly number[] = []): GroupEntry | undefined {
  const taken = [...net.groups.map(({ groupId }) => groupId), ...net.devices.flatMap(({ group }) => group), ...heldIds];
  const groupId = freeId(taken, constant.GROUP_START_ID, 255, net.gone?.groups);
  if (groupId === undefined) return undefined;
  const group = { groupId, name, sort: net.groups.length, rhythmData: defaultRhythm(), isRhythmOpen: false };
  net.groups = [...net.groups, group].sort((a, b) => a.groupId - b.groupId);
  return group;
}
