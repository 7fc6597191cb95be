import { isSharedHome } from '../../../core/cloudUse';
import { isDemo } from '../../../core/constant/modes';
import type { ServerCopy } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { isOffline } from '../../../core/home/reach';
import { isRoom, isWholeHome } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { confirmAll, deviceWrite, type Verdict, type Write, type WriteOptions } from '../../../devices/confirmed';
import { copyToServer, holdCopies } from '../../../mesh/copyToServer';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isLost } from '../../../mesh/units/lookups';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import { DONE } from '../../../mesh/vendor/replyStatus';
import { stayInScenes } from '../../common/scenes/leaveScenes';
import { isUserGroup, storedUnits } from '../targets/targets';
import { panelGroupsWrite } from './names';
import { editEntry, entryIn, isRegistered, registration, type UnitId } from './storedUnit';

/** A unit joins a group or room, leaves one, or gets these in place of all that it has. */
export type Membership = { add: number } | { remove: number } | { set: readonly number[] };

function changed(groups: readonly number[], change: Membership): number[] {
  if ('add' in change) return [...new Set([...groups, change.add])];
  return 'remove' in change ? groups.filter(id => id !== change.remove) : [...new Set(change.set)];
}

function isDone(groups: readonly number[], change: Membership) {
  const wanted = changed(groups, change);
  // Whether a device keeps the whole home in its list of its own accord is its business.
  const isWanted = (id: number) => wanted.includes(id) || ('set' in change && isRoom(id) && isWholeHome(id));
  return wanted.every(id => groups.includes(id)) && groups.every(isWanted);
}

/**
 * For a unit that keeps its groups itself. Only its own list in its own device's report confirms it. One that refuses may
 * only be busy, and is asked again.
 */
export function groupsWrite(btAddr: string, index: number, change: Membership): Write {
  const send = () => {
    if ('add' in change) MeshUtil.addDeviceGroup(change.add, btAddr, index);
    else if ('remove' in change) MeshUtil.deleteDeviceGroup(change.remove, btAddr, index);
    else MeshUtil.addDeviceGroups(btAddr, index, change.set);
  };
  const write = deviceWrite(btAddr, send, 'onGroupStatus', ({ status, deviceBean }) => {
    const groups = deviceBean.unitInfoList[index]?.groupList.map(id => id & 0xff);
    return status === DONE && groups !== undefined && isDone(groups, change);
  });
  return thenCopy(write);
}

/** Changes the groups of any unit, wherever they are kept: in the unit, in the devices' storage, or in the demo home. */
export function membershipWrite(unit: UnitId, change: Membership): Write {
  const entry = entryIn(currentNet(), unit);
  const group = changed(entry?.group ?? [], change);
  // For units of which no report will tell the home.
  const store = () => editEntry(unit, { group });
  if (isDemo()) return { send: store };
  if (entry && isRegistered(entry)) return thenDo(registration({ ...entry, group }), store);
  if (entry && hasStoredGroups(entry)) {
    return thenDo(thenCopy(panelGroupsWrite(entry.btAddr, entry.index, group)), store);
  }
  return groupsWrite(String(unit.controlId), Number(unit.index), change);
}

/** What follows once a write has been taken. */
function thenDo({ send, listen }: Write, next: () => void): Write {
  if (listen) {
    const heard = (hear: (verdict: Verdict) => void) => (verdict: Verdict) => {
      if (verdict === true) next();
      hear(verdict);
    };
    return { send, listen: hear => listen(heard(hear)) };
  }
  return {
    send() {
      send();
      next();
    },
  };
}

/** The customer's own server learns only what the device has taken, and that once, however many tries it needed. */
function thenCopy({ send, listen }: Write): Write {
  let copies: ServerCopy[] = [];
  const sendAlone = () => {
    copies = holdCopies(send);
  };
  return thenDo({ send: sendAlone, listen }, () => copies.forEach(copyToServer));
}

/** It would have to hear of its groups itself, and the network has lost it. */
function isOutOfReach(unit: UnitId & { isLine?: number }) {
  // The row may be older than the last report
  if (isDemo() || !isOffline(unit) || !isLost(unit)) return false;
  const entry = entryIn(currentNet(), unit);
  return !(entry && (isRegistered(entry) || hasStoredGroups(entry)));
}

/** Those of these rows that a change has taken out of a group are still in its scenes. */
function keepInScenes(rows: readonly ControlRow[], changes: ReadonlyMap<string, Membership>) {
  const leavers = new Map<number, ControlRow[]>();
  for (const row of rows) {
    const change = changes.get(unitKey(row));
    if (!change) continue;
    const staying = changed(row.group, change);
    const left = row.group.filter(id => isUserGroup(id) && !staying.includes(id));
    for (const id of left) leavers.set(id, [...(leavers.get(id) ?? []), row]);
  }
  for (const [id, leaving] of leavers) stayInScenes(id, leaving);
}

/**
 * Changes the groups of these units one by one, has the lists read again, and hands back the units that failed. Those
 * that are out of reach hold up nobody.
 */
export async function changeMemberships<Unit extends UnitId>(
  units: readonly Unit[],
  changeOf: (unit: Unit) => Membership,
  options?: WriteOptions<Unit>,
): Promise<Unit[]> {
  const lost = new Set(units.filter(isOutOfReach));
  const reached = units.filter(unit => !lost.has(unit));
  // Only in a shared home scenes hold groups.
  const net = isSharedHome() ? currentNet() : undefined;
  const before = net ? storedUnits(net) : [];
  const failed = await confirmAll(reached, unit => membershipWrite(unit, changeOf(unit)), options);
  if (net && currentNet()?.netId === net.netId) {
    const taken = reached.filter(unit => !failed.includes(unit));
    keepInScenes(before, new Map(taken.map(unit => [unitKey(unit), changeOf(unit)])));
  }
  if (units.length > 0) MeshUtil.getAllDevices();
  return [...lost, ...failed];
}
