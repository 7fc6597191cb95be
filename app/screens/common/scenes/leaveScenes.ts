import { saveSharedScene } from '../../../cloud/sharedScenes';
import { isSharedHome } from '../../../core/cloudUse';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, editNet } from '../../../core/home/homes';
import type { NetEntry, SceneItem } from '../../../core/home/homeTypes';
import { unitKey } from '../../../core/home/unitKey';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { canBeControlled, storedUnits, targetKey } from '../targets/targets';
import { changeScenes } from './sceneCloud';

function heirOf(member: SceneItem, unit: ControlRow): SceneItem {
  const { controlId, index, name, apperanceType, pid, cid, isHsl, isCtl, isLevel } = unit;
  const identity = { controlId, index, isGroup: false, name, apperanceType, appearanceType: apperanceType };
  return { ...member, ...identity, pid, cid, isHsl, isCtl, isLevel };
}

/** Gives the scenes that have changed. */
function replaceGroup(net: NetEntry, groupId: number, units: readonly ControlRow[]) {
  return net.scene.filter(scene => {
    const group = scene.item?.find(({ controlId }) => Number(controlId) === groupId);
    if (!scene.item || !group) return false;
    const own = new Set(scene.item.map(targetKey));
    const heirs = units.filter(unit => !own.has(unitKey(unit))).map(unit => heirOf(group, unit));
    scene.item = scene.item.flatMap(item => (item === group ? heirs : [item]));
    return true;
  });
}

/** In the scenes that it is in, the units of a group take its place: they have stored its light. */
export function leaveScenes(groupId: number) {
  const net = currentNet();
  if (!net) return;
  const units = storedUnits(net).filter(unit => unit.group.includes(groupId) && canBeControlled(unit));
  const changed = editNet(net => replaceGroup(net, groupId, units)) ?? [];
  if (changed.length > 0) changeScenes(changed.map(({ sceneId, item }) => saveSharedScene({ sceneId, item })));
  if (isSharedHome()) return;
  // Another phone may have the group in a scene: it reads these units again.
  const members = new Set(currentNet()?.scene.flatMap(({ item = [] }) => item.map(targetKey)));
  const inScenes = units.filter(unit => members.has(unitKey(unit)));
  StorageUtil.setSceneVersion(...new Set(inScenes.map(({ controlId }) => String(controlId))));
}
