import { constant } from '../../../core/constant';
import type { ButtonSetting, ButtonTarget } from '../../../core/home/deviceTypes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { isRoom } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { LightModeUtil } from '../../../mesh/LightModeUtil';
import { ProfileVerUtil } from '../../../mesh/ProfileVerUtil';
import { isCustom, keyFunction, NO_FUNCTION, ofOlderCode, type TargetKind } from './keyFunctions';

const { LIGHT_TYPE, CURTAIN_TYPE, BTN_FUNC_ON, BTN_FUNC_ONOFF_TOGGLE, BTN_FUNC_SCENE } = constant;

/** What one key does, as its screen shows it. */
export type Binding = {
  func: number;
  targets: readonly ButtonTarget[];
  percent: number;
  /** A place among `LOOPS`, or `NO_LOOP` behind them. */
  loop: number;
  sceneId?: number;
  /** The scene leaves the sensors in charge of its lamps. */
  isAuto: boolean;
};

export const LOOPS = ['CCT', 'RGB', 'RGBCW'];
export const NO_LOOP = LOOPS.length;
/** What newer lamps run in place of each loop. */
const LIGHT_MODES = [LightModeUtil.LIGHT_MODE_ID4, LightModeUtil.LIGHT_MODE_ID7, LightModeUtil.LIGHT_MODE_ID8];
/** The codes of older panels whose scene field holds a loop. */
const OLDER_LOOP_CODES = [21, 22];
const USUAL_PERCENT = 10;

export const blank: Binding = { func: NO_FUNCTION, targets: [], percent: 0, loop: NO_LOOP, isAuto: true };

export const sceneBinding = (sceneId: number | undefined, isAuto = false): Binding => ({
  ...blank,
  func: BTN_FUNC_SCENE,
  percent: USUAL_PERCENT,
  sceneId,
  isAuto,
});

export const targetsOf = ({ targets }: Binding, kind: TargetKind) =>
  targets.filter(({ apperanceType }) => apperanceType === kind);

const drivenUnits = (net: NetEntry) =>
  net.devices.filter(({ apperanceType }) => apperanceType === LIGHT_TYPE || apperanceType === CURTAIN_TYPE);

/** A target as the home knows it, whether it is online or not. The blades of a curtain are that curtain. */
function known(net: NetEntry, target: ButtonTarget): (ButtonTarget & { name: string }) | undefined {
  const { controlId, index, isGroup } = target;
  if (!isGroup) {
    const unit = drivenUnits(net).find(
      entry => entry.btAddr === controlId && (entry.index === index || entry.apperanceType === CURTAIN_TYPE),
    );
    return unit && { ...target, index: unit.index, apperanceType: unit.apperanceType, name: unit.name };
  }
  const id = Number(controlId);
  const entry = isRoom(id)
    ? net.rooms.find(room => room.roomId === id)
    : net.groups.find(group => group.groupId === id);
  const isCurtain = isRoom(id)
    ? id >= constant.LIGHT_GROUP_NUM && id < constant.CURTAIN_GROUP_NUM
    : net.devices.some(unit => unit.apperanceType === CURTAIN_TYPE && unit.group.includes(id));
  return entry && { ...target, apperanceType: isCurtain ? CURTAIN_TYPE : LIGHT_TYPE, name: entry.name };
}

export const namesOf = (net: NetEntry, targets: readonly ButtonTarget[]) =>
  targets.flatMap(target => known(net, target)?.name ?? []);

const isSwitching = (func: number) => func === BTN_FUNC_ON || func === BTN_FUNC_ONOFF_TOGGLE;

function loopOf({ opcode, func, scene }: ButtonSetting) {
  if (opcode === constant.UMBRIX_SUBOP_RET_BTNFUNC && !OLDER_LOOP_CODES.includes(func)) return NO_LOOP;
  if (LIGHT_MODES.includes(scene)) return LIGHT_MODES.indexOf(scene);
  return scene in LOOPS ? scene : NO_LOOP;
}

/** What a newer or an older panel has reported of a key; nothing when it has no function. */
export function readBinding(net: NetEntry, setting: ButtonSetting): Binding | undefined {
  const isOlder = setting.opcode === constant.UMBRIX_SUBOP_RET_BTNFUNC;
  const { code, parameter } = (isOlder ? ofOlderCode : keyFunction)(setting.func);
  if (code === NO_FUNCTION) return undefined;
  if (parameter === 'scene') return { ...sceneBinding(setting.scene, setting.sceneAuto), func: code };

  const targets = setting.controlData.flatMap(target => known(net, target) ?? []);
  const turnsBlades = setting.controlData.some(
    target => !target.isGroup && target.index > 0 && known(net, target)?.apperanceType === CURTAIN_TYPE,
  );
  const func = turnsBlades ? constant.BTN_FUNC_CURTAIN_ANGLE : code;
  return { ...blank, func, targets, percent: setting.per, loop: isSwitching(func) ? loopOf(setting) : NO_LOOP };
}

/** What the remote of six keys has printed on two of them. */
const printedFunctions: Record<number, number | undefined> = {
  5: constant.BTN_FUNC_RHYTHM_MODE,
  6: BTN_FUNC_ONOFF_TOGGLE,
};

const printedFunction = ({ pid, cid }: Device, key: number) =>
  is.getSwitchLayout(pid, cid) === is.SWITCH6_LAYOUT1 ? printedFunctions[key] : undefined;

/** The key of a round remote that says what its dial turns. */
export const isDialKey = ({ pid, cid }: Device, key: number) =>
  key === 4 && [is.SWITCH4_LAYOUT3, is.SWITCH4_LAYOUT3V2].includes(is.getSwitchLayout(pid, cid));

/** Such a key keeps its name and its function. */
export const isPrinted = (panel: Device, key: number) =>
  printedFunction(panel, key) !== undefined || isDialKey(panel, key);

export const hasFixedFunction = (panel: Device, key: number) =>
  isPrinted(panel, key) || is.isRobotRemote(panel.pid, panel.cid);

/** What a key does, or is offered to do, that nobody has bound. Keys count from 1. */
export function unsetBinding(net: NetEntry, panel: Device, key: number): Binding {
  const relay = is.isSwitchWithLoad(panel.pid, panel.cid)
    ? known(net, { controlId: panel.btAddr, index: key - 1, isGroup: false })
    : undefined;
  if (relay) return { ...blank, func: BTN_FUNC_ONOFF_TOGGLE, targets: [relay] };
  const usual = constant.THEME_UID === constant.SELF_THEME_UID ? BTN_FUNC_ONOFF_TOGGLE : NO_FUNCTION;
  return { ...blank, func: printedFunction(panel, key) ?? usual };
}

/** The targets stay where the new function can drive them. */
export function withFunction(binding: Binding, func: number): Binding {
  if (func === binding.func) return binding;
  const { kinds, startsAfresh } = keyFunction(func);
  const isDriven = ({ apperanceType }: ButtonTarget) => kinds.some(kind => kind === apperanceType);
  const keeps = !startsAfresh && !isCustom(binding.func) && (kinds.length === 0 || binding.targets.every(isDriven));
  return { ...binding, func, percent: USUAL_PERCENT, targets: keeps ? binding.targets : [] };
}

/** Only a custom key drives lamps and curtains together. */
export function withTargets(binding: Binding, chosen: readonly ButtonTarget[], kind: string): Binding {
  const others = isCustom(binding.func) ? binding.targets.filter(({ apperanceType }) => apperanceType !== kind) : [];
  return { ...binding, targets: [...chosen, ...others], sceneId: undefined };
}

/** A key can start a loop when all that it switches are colour lamps. */
export function offersLoop(net: NetEntry, { func, targets }: Binding) {
  if (!isSwitching(func)) return false;
  const units = drivenUnits(net).filter(({ btAddr, index, group }) =>
    targets.some(target =>
      target.isGroup ? group.includes(Number(target.controlId)) : target.controlId === btAddr && target.index === index,
    ),
  );
  return units.length > 0 && units.every(({ pid, cid }) => is.isHslCtl(pid, cid) || is.isRGB2(pid, cid));
}

export const runsLightModes = ({ controlId, isGroup }: ButtonTarget) =>
  (isGroup ? ProfileVerUtil.getGroupProfileVer : ProfileVerUtil.getProfileVer)(controlId) >
  ProfileVerUtil.THEME_MODE_PROFILE_VERSION;

/** What the function is sent with. */
export function parameterOf(net: NetEntry, binding: Binding) {
  const { parameter } = keyFunction(binding.func);
  if (parameter === 'scene') return binding.sceneId ?? -1;
  if (parameter !== 'loop') return Math.trunc((65535 * binding.percent) / 100);
  if (binding.loop === NO_LOOP || !offersLoop(net, binding)) return NO_LOOP;
  return binding.targets.some(runsLightModes) ? LIGHT_MODES[binding.loop] : binding.loop;
}
