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

/** Lists these units in the scenes of their group, with its light, and gives the scenes that have changed. */
function addHeirs(net: NetEntry, groupId: number, units: readonly ControlRow[], isDissolved: boolean) {
  return net.scene.filter(scene => {
    const group = scene.item?.find(({ controlId }) => Number(controlId) === groupId);
    if (!scene.item || !group) return false;
    const own = new Set(scene.item.map(targetKey));
    const heirs = units.filter(unit => !own.has(unitKey(unit))).map(unit => heirOf(group, unit));
    if (!isDissolved && heirs.length === 0) return false;
    scene.item = scene.item.flatMap(item => (item === group ? [...(isDissolved ? [] : [group]), ...heirs] : [item]));
    return true;
  });
}

function bequeath(groupId: number, units: readonly ControlRow[], isDissolved: boolean) {
  const changed = editNet(net => addHeirs(net, groupId, units, isDissolved)) ?? [];
  if (changed.length > 0) changeScenes(changed.map(({ sceneId, item }) => saveSharedScene({ sceneId, item })));
}

/** Units that have left a group are still in its scenes: they have stored its light. */
export const stayInScenes = (groupId: number, units: readonly ControlRow[]) =>
  bequeath(groupId, units.filter(canBeControlled), false);

/** In the scenes that it is in, the units of a group take its place. */
export function leaveScenes(groupId: number) {
  const net = currentNet();
  if (!net) return;
  const units = storedUnits(net).filter(unit => unit.group.includes(groupId) && canBeControlled(unit));
  bequeath(groupId, units, true);
  if (isSharedHome()) return;
  // Another phone may have the group in a scene: it reads these units again.
  const members = new Set(currentNet()?.scene.flatMap(({ item = [] }) => item.map(targetKey)));
  const inScenes = units.filter(unit => members.has(unitKey(unit)));
  StorageUtil.setSceneVersion(...new Set(inScenes.map(({ controlId }) => String(controlId))));
}
