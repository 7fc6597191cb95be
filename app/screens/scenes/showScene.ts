import { isDemo } from '../../core/constant/modes';
import { currentNet, editNet } from '../../core/home/homes';
import { unitKey } from '../../core/home/unitKey';
import { byKey } from '../../core/indexed';
import { isSameRecord } from '../../core/keepSame';
import type { Life } from '../../core/Life';
import type { SceneHead } from '../../core/screen/routeTypes';
import { confirmAll, deviceWrite } from '../../devices/confirmed';
import { answerMs } from '../../devices/expectedState';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { sourceAddress } from '../../mesh/vendor/source';
import { meshEvents } from '../../platform/mesh';
import { type LiveRow, lightOf } from '../common/live/liveRows';
import { recallScene, sceneIn } from '../common/scenes/scenes';
import { entryIn } from '../common/writes/storedUnit';
import { timesOf } from './sceneItems';

function recallWrite({ controlId, index }: LiveRow, sceneId: number) {
  const btAddr = String(controlId);
  const send = () => StorageUtil.sceneNotSupportStorage(btAddr, index, sceneId);
  return deviceWrite(btAddr, send, 'onSceneRecallStatus', ({ unitIndex }) => unitIndex === index);
}

/** The units of the demo home keep no scenes. */
function showInDemo(sceneId: number) {
  editNet(net => {
    for (const item of sceneIn(net, sceneId)?.item ?? []) Object.assign(entryIn(net, item) ?? {}, lightOf(item));
  });
  MeshUtil.getAllDevices();
}

/**
 * Has these members show a scene while it is edited. Before they store what they do, the result has to be called: one
 * that missed the scene is told singly, unless it has been given another light since. `silent` are those that don't
 * answer to that either: they may no longer hold the scene. In `left` ms the last of them will have taken it.
 */
export function showScene(life: Life, scene: SceneHead, members: readonly LiveRow[]) {
  const { sceneId } = scene;
  /** As they were before, those that neither said that they take the scene nor have changed since. */
  const unmoved = byKey(members, unitKey);
  life.listen(meshEvents, 'onSceneRecallStatus', report => {
    if ((report.sceneId & 0xff) !== sceneId) return;
    // Without an address it speaks for all of them.
    if (report.addr.length === 0) unmoved.clear();
    else unmoved.delete(unitKey({ controlId: sourceAddress(report), index: report.unitIndex }));
  });

  const times = sceneIn(currentNet(), sceneId)?.item?.map(timesOf) ?? [];
  const longest = Math.max(0, ...times.map(({ delayTime, transitionTime }) => delayTime + transitionTime));
  // Each lamp counts from when it hears of the scene.
  const endFromNow = () => Date.now() + (longest && longest + answerMs());
  let end = endFromNow();
  if (isDemo()) showInDemo(sceneId);
  else recallScene(scene);

  return async (units: readonly LiveRow[]) => {
    if (isDemo()) return { silent: [], left: 0 };
    for (const unit of units) {
      const before = unmoved.get(unitKey(unit));
      if (before && !isSameRecord(lightOf(before), lightOf(unit))) unmoved.delete(unitKey(unit));
    }
    const missed = units.filter(unit => unmoved.has(unitKey(unit)));
    const options = { together: true, patience: answerMs(), life };
    const silent = await confirmAll(missed, unit => recallWrite(unit, sceneId), options);
    if (silent.length < missed.length) end = endFromNow();
    return { silent, left: end - Date.now() };
  };
}
