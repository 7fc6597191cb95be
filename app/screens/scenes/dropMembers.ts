import { readSharedMembers, saveSharedScene, sharedMesh } from '../../cloud/sharedScenes';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import type { NetEntry, SceneItem } from '../../core/home/homeTypes';
import { unitKey } from '../../core/home/unitKey';
import { confirmAll, deviceWrite, type Write } from '../../devices/confirmed';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { DONE } from '../../mesh/vendor/replyStatus';
import { changeScenes } from '../common/scenes/sceneCloud';
import { sceneIn } from '../common/scenes/scenes';
import { isUnitRef, targetKey, unitsOf } from '../common/targets/targets';
import type { Watched } from '../common/writes/waitFor';
import { membersOf, sceneUnits, withBlades } from './sceneItems';

/** What has to leave a scene. */
export type Leavers = { groups: readonly ControlRow[]; units: readonly ControlRow[] };

/** Of the unticked rows, the units that hold the scene and that no ticked row stands for, and their groups. */
export function leaversOf(
  net: NetEntry,
  sceneId: number,
  removed: readonly ControlRow[],
  chosen: readonly ControlRow[],
) {
  const all = sceneUnits(net);
  const items = sceneIn(net, sceneId)?.item ?? [];
  const holding = new Set(
    items.flatMap(item => (isUnitRef(item) ? targetKey(item) : membersOf(all, item.controlId).map(unitKey))),
  );
  const staying = new Set(unitsOf(chosen, all).map(unitKey));
  const isLeaving = (unit: ControlRow) => holding.has(unitKey(unit)) && !staying.has(unitKey(unit));
  return {
    groups: removed.filter(row => row.isGroup && membersOf(all, row.controlId).every(isLeaving)),
    units: unitsOf(removed, all).filter(isLeaving),
  };
}

/** A unit that refuses may only be busy, and is asked again. */
function deleteWrite({ controlId, index }: ControlRow, sceneId: number): Write {
  const btAddr = String(controlId);
  const send = () => MeshUtil.deleteDeviceScene(btAddr, sceneId, index);
  return deviceWrite(
    btAddr,
    send,
    'onSceneRegDeleteStatus',
    report => report.unitIndex === index && report.status === DONE,
  );
}

/** The items without the units that have left. Of a group that one has left, the others stay as single units. */
function without(items: readonly SceneItem[], gone: ReadonlySet<string>, units: readonly ControlRow[]) {
  const isGone = (unit: ControlRow) => gone.has(unitKey(unit));
  return items.flatMap(item => {
    if (isUnitRef(item)) return gone.has(targetKey(item)) ? [] : item;
    const members = membersOf(units, item.controlId);
    if (!members.some(isGone)) return item;
    return members
      .filter(unit => !isGone(unit))
      .map(({ controlId, index, name }) => ({ ...item, controlId, index, name, isGroup: false }));
  });
}

/** Changes the cloud's own list, which another phone may have added to; never one that couldn't be read. */
async function dropInCloud(sceneId: number, change: (items: readonly SceneItem[]) => SceneItem[]) {
  const mesh = sharedMesh();
  if (mesh === undefined) return {};
  const items = await readSharedMembers(sceneId, mesh);
  return items && saveSharedScene({ sceneId, item: change(items) }, mesh);
}

/**
 * Has units forget a scene, and takes those that have out of it. `failed` are the others, which stay its members;
 * `isKnown` is false, and the user is told why, when the cloud hasn't taken the change: then all stay.
 */
export async function dropMembers(sceneId: number, { groups, units }: Leavers, watched: Watched) {
  const netId = currentNet()?.netId;
  const parts = units.flatMap(withBlades);
  const silent = await confirmAll(parts, unit => deleteWrite(unit, sceneId), { ...watched, together: true });
  const net = currentNet();
  if (!net || net.netId !== netId) return { failed: units, isKnown: true };
  // Only now: a unit can't confirm that it has dropped what it no longer has.
  for (const { controlId } of groups) MeshUtil.deleteSceneGroup(controlId, sceneId);

  const missed = new Set(silent.map(unitKey));
  const hasFailed = (unit: ControlRow) => withBlades(unit).some(part => missed.has(unitKey(part)));
  const left = units.filter(unit => !hasFailed(unit));
  const gone = new Set(left.flatMap(withBlades).map(unitKey));
  const all = sceneUnits(net);
  const drop = (items: readonly SceneItem[]) => without(items, gone, all);
  StorageUtil.setSceneVersion(...new Set(left.map(({ controlId }) => String(controlId))));
  const isKnown = await changeScenes(dropInCloud(sceneId, drop), net => {
    const scene = sceneIn(net, sceneId);
    if (scene?.item) scene.item = drop(scene.item);
  });
  return { failed: units.filter(hasFailed), isKnown };
}
