import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { currentNet, editNet } from '../../core/home/homes';
import { unitKey } from '../../core/home/unitKey';
import { byKey } from '../../core/indexed';
import type { Life } from '../../core/Life';
import type { SceneHead } from '../../core/screen/routeTypes';
import { confirmAll, deviceWrite } from '../../devices/confirmed';
import { answerMs, forgetCommands, isMet, type Look } from '../../devices/expectedState';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { sourceAddress } from '../../mesh/vendor/source';
import { meshEvents } from '../../platform/mesh';
import { type LiveRow, lightOf } from '../common/live/liveRows';
import { recallScene, sceneIn } from '../common/scenes/scenes';
import { targetKey } from '../common/targets/targets';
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

/** Whether a lamp shows another light: of what it can't do its reports say now this, now that. */
function hasChanged(before: LiveRow, now: LiveRow) {
  const { isHsl, isCtl, isLevel, apperanceType } = now;
  // A curtain may still be moving for an older command.
  if (apperanceType === constant.CURTAIN_TYPE) return false;
  const fields: (keyof LiveRow)[] = ['onOff'];
  if (isHsl || isCtl || isLevel) fields.push('level');
  if (isCtl) fields.push('temperature', 'deltaUv');
  if (isHsl) fields.push('hue', 'saturation');
  return fields.some(field => before[field] !== now[field]);
}

type Showing = {
  before: LiveRow;
  /** Its delay and fade, in ms. */
  time: number;
  /** By then it will have taken the scene. */
  end: number;
  /** It said that it takes the scene, or was told something else since. */
  hasHeard: boolean;
  /** What this phone has told it since. While it does something else, it may still take the scene. */
  told?: Look;
};

/**
 * Has these members show a scene while it is edited. Before they store what they do, the result has to be called: one
 * that missed the scene is told singly, unless it has been given another light since. `silent` are those that don't
 * answer to that either: they may no longer hold the scene. In `left` ms the last of them will have taken it.
 */
export function showScene(life: Life, scene: SceneHead, members: readonly LiveRow[]) {
  const { sceneId } = scene;
  const items = byKey(sceneIn(currentNet(), sceneId)?.item ?? [], targetKey);
  // Each lamp counts from when it hears of the scene.
  const endFromNow = (time: number) => Date.now() + (time && time + answerMs());
  const showing = new Map(
    members.map((before): [string, Showing] => {
      // Where a group is an item, its lamps have its times.
      const { delayTime, transitionTime } = timesOf(items.get(unitKey(before)) ?? before);
      const time = delayTime + transitionTime;
      return [unitKey(before), { before, time, end: endFromNow(time), hasHeard: false }];
    }),
  );
  life.listen(appEvents, 'unit_commanded', ({ key, look }) => {
    Object.assign(showing.get(key) ?? {}, { hasHeard: true, told: look });
  });
  life.listen(meshEvents, 'onSceneRecallStatus', report => {
    if ((report.sceneId & 0xff) !== sceneId) return;
    const sender = () => showing.get(unitKey({ controlId: sourceAddress(report), index: report.unitIndex }));
    // Without an address it speaks for all of them.
    for (const member of report.addr.length === 0 ? showing.values() : [sender()]) {
      if (member) Object.assign(member, { hasHeard: true, end: endFromNow(member.time) });
    }
  });
  forgetCommands(members);
  if (isDemo()) showInDemo(sceneId);
  else recallScene(scene);

  return async (units: readonly LiveRow[]) => {
    if (isDemo()) return { silent: [], left: 0 };
    const missed = units.filter(unit => {
      const member = showing.get(unitKey(unit));
      return member && !member.hasHeard && !hasChanged(member.before, unit);
    });
    const options = { together: true, patience: answerMs(), life };
    const silent = await confirmAll(missed, unit => recallWrite(unit, sceneId), options);
    const ends = units.map(unit => {
      const { told, end = 0 } = showing.get(unitKey(unit)) ?? {};
      return told && isMet(told, unit) ? 0 : end;
    });
    return { silent, left: Math.max(0, ...ends) - Date.now() };
  };
}
