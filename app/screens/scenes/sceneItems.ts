import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { NetEntry, SceneItem } from '../../core/home/homeTypes';
import { isOffline } from '../../core/home/reach';
import { isWholeHome } from '../../core/home/rooms';
import { unitKey } from '../../core/home/unitKey';
import { byKey } from '../../core/indexed';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { wholeHome } from '../../mesh/units/units';
import { captured, type GivenTarget, type LiveRow, lightOf } from '../common/live/liveRows';
import {
  absentUnits,
  canBeControlled,
  controlUnits,
  foldGroups,
  isUnitRef,
  roomKindOf,
  targetKey,
} from '../common/targets/targets';

/** The blades of a curtain are a second unit, and a member of their own. */
const BLADES = 1;

export const hasBlades = ({ isGroup, apperanceType, pid, cid }: ControlRow) =>
  !isGroup && apperanceType === constant.CURTAIN_TYPE && DeviceFunctionByPidCidUtil.isSulmaCurtain(pid, cid);

const bladesOf = (row: LiveRow): LiveRow => ({
  ...row,
  index: BLADES,
  level: row.angle ?? 0,
  transitionTime: 0,
  delayTime: 0,
});

/** The units that a single row stands for in a scene. */
export const withBlades = (row: LiveRow) => (hasBlades(row) ? [row, bladesOf(row)] : [row]);

/** A value that a member lacks is the device's own. */
export const timesOf = ({ transitionTime = 0, delayTime = 0, fyrdalSceneMode = 0 }: GivenTarget) => ({
  transitionTime,
  delayTime,
  fyrdalSceneMode,
});

/** A row as the scene keeps it. */
export function itemOf(row: LiveRow): SceneItem {
  const { controlId, index, isGroup, name, apperanceType, group, pid, cid, isHsl, isCtl, isLevel } = row;
  const target = { controlId, index, isGroup, name, apperanceType, group, pid, cid, isHsl, isCtl, isLevel };
  return { ...target, ...lightOf(captured(row)), ...timesOf(row) };
}

/** The lamps and curtains of the home, also those that are offline. */
export const sceneUnits = (net: NetEntry) => [...controlUnits(net), ...absentUnits(net).filter(canBeControlled)];

export const membersOf = (units: readonly ControlRow[], groupId: string | number) =>
  units.filter(({ group }) => group.includes(Number(groupId)));

/** "All devices" stands for every group and every other unit of its kind. */
function spread(net: NetEntry, member: GivenTarget): GivenTarget[] {
  const id = Number(member.controlId);
  if (isUnitRef(member) || !isWholeHome(id)) return [member];
  return foldGroups(net, controlUnits(net))
    .filter(row => wholeHome(roomKindOf(row)) === id)
    .map(({ controlId, index }) => ({ ...member, controlId, index }));
}

/** The rows for the members of a scene: a group stands in for its units where all that can be reached are members. */
export function rowsFor(net: NetEntry, members: readonly GivenTarget[]): GivenTarget[] {
  const rows = byKey(
    members.flatMap(member => spread(net, member)),
    targetKey,
  );
  const units = sceneUnits(net);
  for (const { groupId } of net.groups) {
    const group = { controlId: Number(groupId), index: 0 };
    const own = membersOf(units, groupId);
    const held = own.flatMap(unit => rows.get(unitKey(unit)) ?? []);
    const isWhole = held.length > 0 && own.every(unit => rows.has(unitKey(unit)) || isOffline(unit));
    if (!isWhole) continue;
    for (const member of held) rows.delete(targetKey(member));
    if (!rows.has(unitKey(group))) rows.set(unitKey(group), { ...held.at(-1), ...group });
  }
  return [...rows.values()];
}
