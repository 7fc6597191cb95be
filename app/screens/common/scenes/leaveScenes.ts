import { saveSharedScene } from '../../../cloud/sharedScenes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { editNet } from '../../../core/home/homes';
import type { NetEntry, SceneItem } from '../../../core/home/homeTypes';
import { unitKey } from '../../../core/home/unitKey';
import { canBeControlled, storedUnits, targetKey } from '../targets/targets';
import { changeScenes } from './sceneCloud';

function heirOf(member: SceneItem, unit: ControlRow): SceneItem {
  const { controlId, index, name, apperanceType, pid, cid, isHsl, isCtl, isLevel } = unit;
  const identity = { controlId, index, isGroup: false, name, apperanceType, appearanceType: apperanceType };
  return { ...member, ...identity, pid, cid, isHsl, isCtl, isLevel };
}

/** Gives the scenes that have changed. */
function replaceGroup(net: NetEntry, groupId: number) {
  const units = storedUnits(net).filter(unit => unit.group.includes(groupId) && canBeControlled(unit));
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
  const changed = editNet(net => replaceGroup(net, groupId)) ?? [];
  if (changed.length > 0) changeScenes(changed.map(({ sceneId, item }) => saveSharedScene({ sceneId, item })));
}
