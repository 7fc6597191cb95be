import { appEvents } from '../../core/events';
import { devicesByAddress } from '../../core/home/homes';
import type { NetEntry, SceneItem } from '../../core/home/homeTypes';
import { unitKey } from '../../core/home/unitKey';
import { findUnit } from '../../mesh/units/lookups';
import { isAngleCurtain } from '../../mesh/units/unitRecords';
import type { AddressText, MeshEvents } from '../../platform/mesh/contract';
import { newScene, sceneMember } from './sceneMember';
import { readStoredScene } from './storedScene';

type Scenes = MeshEvents['onSceneGetAll']['scenes'];

/** What each unit of a device keeps, and the version of it. Unless it is whole, some unit was silent. */
export type DeviceScenes = { version: number; units: ReadonlyMap<number, Scenes>; isWhole: boolean };

/** The blades of a curtain are a member of their own, though the list has one record for the whole curtain. */
function unitInScenes(btAddr: AddressText, index: number) {
  const first = findUnit(btAddr, 0);
  return first && isAngleCurtain(first.pid, first.cid) ? { ...first, index } : findUnit(btAddr, index);
}

function membersByScene(net: NetEntry, devices: ReadonlyMap<AddressText, DeviceScenes>) {
  const members = new Map<number, SceneItem[]>();
  const entries = devicesByAddress(net);
  for (const [btAddr, { units }] of devices) {
    for (const [index, scenes] of units) {
      const unit = unitInScenes(btAddr, index);
      if (!unit) continue;
      const name = entries.get(btAddr)?.find(entry => entry.index === index)?.name ?? unit.name;
      for (const [id, record] of Object.entries(scenes)) {
        const member = sceneMember(unit, name, readStoredScene(record));
        const scene = members.get(Number(id));
        if (scene) scene.push(member);
        else members.set(Number(id), [member]);
      }
    }
  }
  return members;
}

/**
 * Scenes that devices hold before their names have arrived from the phone that saves them. Those that
 * are still without a name when the network is joined again have been deleted.
 */
export const unnamedScenes = new Set<number>();
appEvents.addListener('join_mesh', () => unnamedScenes.clear());

/**
 * Brings the scenes of a home in line with what devices keep: their units belong to the scenes that they hold, and to
 * no others.
 */
export function mergeScenes(net: NetEntry, devices: ReadonlyMap<AddressText, DeviceScenes>) {
  const members = membersByScene(net, devices);
  const isRead = ({ controlId, index }: SceneItem) => devices.get(String(controlId))?.units.has(index);

  for (const scene of net.scene) {
    const sceneId = Number(scene.sceneId);
    const held = new Map(members.get(sceneId)?.map(member => [unitKey(member), member]));
    members.delete(sceneId);
    const kept = scene.item?.flatMap(item => {
      if (!isRead(item)) return item;
      const member = held.get(unitKey(item));
      held.delete(unitKey(item));
      return member ?? [];
    });
    if (kept || held.size > 0) scene.item = [...(kept ?? []), ...held.values()];
  }
  for (const [sceneId, item] of members) {
    unnamedScenes.add(sceneId);
    net.scene.push(newScene(sceneId, item, net.scene.length));
  }
  for (const device of net.devices) {
    const read = devices.get(device.btAddr);
    // With its old version, a silent unit has its device read again.
    if (read && (read.isWhole || read.units.has(device.index))) device.sceneVersion = read.version;
  }
}
