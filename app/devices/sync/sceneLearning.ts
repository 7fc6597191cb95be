import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { editNet } from '../../core/home/homes';
import type { SceneItem } from '../../core/home/homeTypes';
import { getApperance } from '../../core/products/catalogue';
import { findUnit } from '../../mesh/units/lookups';
import { sourceAddress } from '../../mesh/vendor/source';
import type { AddressText, Source } from '../../platform/mesh/contract';
import { ask } from '../ask';
import { FreshUIUtil } from './FreshUIUtil';
import { StorageUtil } from './StorageUtil';
import { newScene, presentLight, sceneMember } from './sceneMember';

/** One run of the learning; joining a network, be it the same one, ends it. */
let run: symbol | undefined;
let isComplete = true;
appEvents.addListener('join_mesh', () => {
  if (!run) return;
  run = undefined;
  isComplete = false;
  appEvents.emit('sync_device_scene', -1);
});

/** While it is so, recalled scenes are looked at, and what the home knows of them isn't to be believed. */
export const isLearningScenes = () => run !== undefined;

/** Whether the last run came to its end, and every lamp answered. */
export const wasLearningComplete = () => isComplete;

type Unit = { btAddr: AddressText; unitIndex: number };

const unitsWithoutStorage = (): Unit[] =>
  constant.ALL_DEVICES.filter(
    ({ supportStorage, companyId, productId }) =>
      !supportStorage && getApperance(companyId, productId) === constant.APPEARANCE_GENERIC_LIGHT_SOURCE,
  ).flatMap(({ btAddrStr: btAddr, unitInfoList }) => unitInfoList.map((_, unitIndex) => ({ btAddr, unitIndex })));

const isFrom = ({ btAddr, unitIndex }: Unit, report: Source & { unitIndex: number }) =>
  report.unitIndex === unitIndex && sourceAddress(report) === btAddr;

/** The ids of the scenes that a unit holds; nothing when it is silent. */
async function scenesOf(unit: Unit) {
  let scenes: number[] | undefined;
  await ask(
    () => StorageUtil.getNotSupportStorageScene(unit.btAddr, unit.unitIndex),
    'onSceneRegStatus',
    report => {
      if (!isFrom(unit, report)) return false;
      scenes = report.sceneList;
      return true;
    },
  );
  return scenes;
}

/** Has a unit show a scene; true once its new light is known. */
const show = async (unit: Unit, sceneId: number) =>
  (await ask(
    () => StorageUtil.sceneNotSupportStorage(unit.btAddr, unit.unitIndex, sceneId),
    'onSceneRecallStatus',
    report => isFrom(unit, report),
  )) && ask(FreshUIUtil.getAllDevicesStatus, 'allDevicesStatus', () => true);

/** Stores what a unit shows as its part of a scene. */
function syncNotSupportStorageSceneDevice({ btAddr, unitIndex }: Unit, sceneId: number) {
  const unit = findUnit(btAddr, unitIndex);
  if (!unit) return;
  const added = editNet(net => {
    const isSame = (item: SceneItem) => item.controlId === btAddr && item.index === unitIndex;
    const scene = net.scene.find(entry => Number(entry.sceneId) === sceneId);
    const items = scene?.item ?? [];
    const { transitionTime = 0, delayTime = 0 } = items.find(isSame) ?? {};
    const name = net.devices.find(device => device.btAddr === btAddr && device.index === unitIndex)?.name ?? unit.name;
    const member = sceneMember(unit, name, { ...presentLight(unit), transitionTime, delayTime });
    const item = items.some(isSame) ? items.map(known => (isSame(known) ? member : known)) : [...items, member];
    if (scene) {
      scene.item = item;
      return;
    }
    net.scene.push(newScene(sceneId, item, net.scene.length));
    return net.scene.at(-1);
  });
  // Without a name in the devices it would be gone at the next reading of names.
  if (added) StorageUtil.updateSceneName(sceneId, added.name);
}

async function learnFrom(units: readonly Unit[]) {
  const own = Symbol();
  run = own;
  isComplete = true;
  appEvents.emit('sync_device_scene', units.length);
  for (const unit of units) {
    if (unit !== units[0]) appEvents.emit('sync_device_scene', 0);
    const scenes = await scenesOf(unit);
    for (const sceneId of scenes ?? []) {
      const isShown = await show(unit, sceneId);
      if (run !== own) return;
      if (isShown) syncNotSupportStorageSceneDevice(unit, sceneId);
      else isComplete = false;
    }
    if (run !== own) return;
    if (!scenes) isComplete = false;
  }
  run = undefined;
  appEvents.emit('create', HomeChange.SCENES);
  appEvents.emit('sync_device_scene', -1);
}

/**
 * Lamps without storage can't tell what they show in a scene: each is made to show it. `sync_device_scene` tells how far
 * that is. False, and nothing happens, when every lamp has storage.
 */
export function learnScenes(): boolean {
  const units = unitsWithoutStorage();
  if (units.length > 0) learnFrom(units);
  return units.length > 0;
}
