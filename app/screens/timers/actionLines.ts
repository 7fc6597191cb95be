/*
 * Turns the actions of timers into what a list shows: a name, a state in words and a disc.
 * `actionDescriber` looks up the home once and returns a function that branches on the kind of
 * action. A target is drawn from its row in the home, or from a row built out of the target
 * itself.
 */
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import type { TimerAction, TimerTarget } from '../../core/home/timerTypes';
import { I18n } from '../../core/I18n';
import { percentText } from '../../core/numberTexts';
import type { TimerPlace } from '../../core/screen/routeTypes';
import { groupRow } from '../../mesh/units/rows';
import { type DiscProps, discOf } from '../common/cards/LampDisc';
import { lightOf, rowFinder, withValues } from '../common/live/liveRows';
import { sceneIn, sceneName } from '../common/scenes/scenes';
import { valuesOf } from './actions';

/** One action as the user reads it. */
export type ActionLine = { name: string; state?: string; disc: DiscProps };

export function sceneNameOf(sceneId: number, { gateway }: TimerPlace) {
  // The home's own scenes come first, then those of the gateway. An id found in neither is shown
  // as a number after a general word.
  const scene = sceneIn(currentNet(), sceneId) ?? gateway?.scenes.find(own => own.sceneId === sceneId);
  return scene ? sceneName(scene) : `${I18n.t('button_setting4')}${sceneId}`;
}

function stateText({ onOff, level, hue, temperature }: TimerTarget, isCurtain: boolean) {
  // Without a level there is only on or off to tell. Hue is checked before temperature, so a
  // coloured light reads as its level and `RGB`.
  if (level === undefined) return I18n.t(onOff ? 'on' : 'off');
  const levelText = `${I18n.t(isCurtain ? 'curtain_level' : 'level')} ${percentText(level)}`;
  if (hue !== undefined) return `${levelText}, RGB`;
  if (temperature === undefined) return levelText;
  return `${levelText}, ${I18n.t('temperature')} ${percentText(BleUtil.zqLevel2Percent(temperature))}`;
}

/** Stands for a target that the home doesn't know. */
function strangerRow({ controlId }: TimerTarget): ControlRow {
  // A number is the id of a group, a string the address of a device. The latter borrows the fields
  // of a group row and is then marked as no group.
  if (typeof controlId === 'number') return groupRow(controlId, `${I18n.t('group')}${controlId}`, false);
  return { ...groupRow(0, controlId, false), isGroup: false, controlId };
}

/** A target is drawn in the light that the timer gives it, whatever it shows now. */
function targetLine(target: TimerTarget, row = strangerRow(target)): ActionLine {
  // Without a level, on is drawn as 100 and off as 0. A given level decides alone: at 0 the disc
  // is off even if `onOff` is true.
  const level = target.level ?? (target.onOff ? 100 : 0);
  const isHsl = row.isHsl || target.hue !== undefined;
  const light = { hue: -1, ...lightOf(valuesOf(target)), level, onOff: level > 0 };
  const state = stateText(target, row.apperanceType === constant.CURTAIN_TYPE);
  return { name: row.name, state, disc: discOf(withValues({ ...row, isHsl, isLine: 1 }, light)) };
}

/** Names actions by the home as it is now. One describer serves a whole list. */
export function actionDescriber() {
  const net = currentNet();
  const rowOf = net && rowFinder(net);
  return (action: TimerAction, place: TimerPlace): ActionLine => {
    // With no home or no matching row `undefined` is passed, which makes the default parameter of
    // `targetLine` build a row.
    if (action.kind === 'target') return targetLine(action, rowOf?.(action));
    if (action.kind === 'unknown') return { name: I18n.t('unknown_action'), disc: { picture: 'CG_TJDZ_ICON' } };
    return { name: I18n.t('link_scene'), state: sceneNameOf(action.sceneId, place), disc: { picture: 'SCENE_ICON' } };
  };
}
