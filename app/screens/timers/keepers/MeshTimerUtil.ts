import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { Timer, TimerAction, TimerTime } from '../../../core/home/timerTypes';
import { toNetwork } from '../../../mesh/delivery';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { MeshEvents, ScheduleEntry } from '../../../platform/mesh/contract';
import { EVERY_DAY } from '../weekdays';

const { BROADCAST_ADDR, ACK_TYPE_REMOTE } = constant;
const {
  CLIENT_CONTROL_TARGET_SINGLE: SINGLE,
  CLIENT_CONTROL_TARGET_MULTI: MULTI,
  CLIENT_CONTROL_TYPE_ON: ON,
  CLIENT_CONTROL_TYPE_OFF: OFF,
  CLIENT_CONTROL_TYPE_SCENE: SCENE,
  SCHEDULE_TYPE_ONCE,
  SCHEDULE_TYPE_REPEAT_WEEK,
} = ProfileConstant;

export const MESH_TIMERS = 20;
/** The list comes in two parts of this length. */
const PART_LENGTH = 10;
const EMPTY_SLOT = 0;

export const partOf = (id: number) => Math.floor(id / PART_LENGTH);

/** In the place of a number of groups. */
const EVERYBODY = 0xff;
/** The unit's mask and the scene's id have one byte each. */
const LAST_UNIT = 7;
const LAST_SCENE = 0xff;

/** What a timer does, as the devices have it. */
export type MeshAction = Pick<ScheduleEntry, 'controlTargetType' | 'controlTarget' | 'action' | 'actionPara'>;

/** Nothing for what doesn't fit. Of a target's state only on and off are kept. */
export function meshActionOf(action: TimerAction): MeshAction | undefined {
  if (action.fromMesh || action.kind === 'unknown') return action.fromMesh;
  if (action.kind === 'scene') {
    if (action.sceneId > LAST_SCENE) return undefined;
    const controlTarget = [EVERYBODY, 0, 0, 0, 0, 0, 0];
    return { controlTargetType: MULTI, controlTarget, action: SCENE, actionPara: action.sceneId };
  }
  const { controlId, index, onOff } = action;
  const switching = { action: onOff ? ON : OFF, actionPara: 0 };
  if (typeof controlId === 'number') {
    return { controlTargetType: MULTI, controlTarget: [1, controlId, 0, 0, 0, 0, 0], ...switching };
  }
  const address = BleUtil.hexStringToBytesInv(controlId);
  if (address?.length !== 6 || index > LAST_UNIT) return undefined;
  return { controlTargetType: SINGLE, controlTarget: [...address, 1 << index], ...switching };
}

/** The first unit that a mask names, or else the device's first. */
export const unitOfMask = (mask: number) => (mask === 0 ? 0 : 31 - Math.clz32(mask & -mask));

function readAction(entry: ScheduleEntry): TimerAction {
  if (entry.action === SCENE) return { kind: 'scene', sceneId: entry.actionPara & 0xff };
  const target = entry.controlTarget.map(byte => byte & 0xff);
  const onOff = entry.action === ON;
  if (entry.controlTargetType === SINGLE && target.length > 6) {
    return { kind: 'target', controlId: BleUtil.byte2HexStrInv(target), index: unitOfMask(target[6]), onOff };
  }
  if (entry.controlTargetType !== MULTI || target.length < 2) return { kind: 'unknown' };
  const [count, id] = target;
  return { kind: 'target', controlId: count === EVERYBODY && id === EVERYBODY ? 0 : id, index: 0, onOff };
}

/** The timers in one part of the list. */
export const readMeshTimers = ({ part, scheduleList }: MeshEvents['onScheduleList']): Timer[] =>
  scheduleList.flatMap((entry, place) => {
    if (entry.scheduleType === EMPTY_SLOT) return [];
    return {
      id: part === 1 ? PART_LENGTH + place : place,
      isOn: entry.onoff === 1,
      hour: entry.hour,
      minute: entry.minute,
      days: EVERY_DAY.filter(day => entry.dayOfWeek & (1 << day)),
      actions: [{ ...readAction(entry), fromMesh: entry }],
    };
  });

const maskOf = (days: readonly number[]) => days.reduce((mask, day) => mask | (1 << day), 0);
const lowBytes = (list: readonly number[]) => list.map(value => value & 0xff).join();

/** Whether a timer that was read is what `addMeshTimer` makes of these when it is to be on. */
export function holds({ actions, isOn }: Timer, { hour, minute, days }: TimerTime, what: MeshAction) {
  const held = actions[0].fromMesh;
  const at = held && [held.hour, held.minute, held.dayOfWeek, held.action, held.actionPara, ...held.controlTarget];
  const wanted = [hour, minute, maskOf(days), what.action, what.actionPara, ...what.controlTarget];
  return isOn && at !== undefined && lowBytes(at) === lowBytes(wanted);
}

/** The timers that devices with a clock keep. Every command goes to the whole network, and none is confirmed. */
export const MeshTimerUtil = {
  /** The answer is `onScheduleList`, twice. */
  getMeshTimers: () => toNetwork(() => ZiRuzUdi.scheduleGet(BROADCAST_ADDR, 0)),

  /** Fills a slot, whatever it held. */
  addMeshTimer(id: number, enable: boolean, { hour, minute, days }: TimerTime, what: MeshAction) {
    const type = days.length > 0 ? SCHEDULE_TYPE_REPEAT_WEEK : SCHEDULE_TYPE_ONCE;
    const time = [type, maskOf(days), hour, minute] as const;
    const target = [what.controlTargetType, what.controlTarget, what.action, what.actionPara] as const;
    toNetwork(() =>
      ZiRuzUdi.scheduleSet(BROADCAST_ADDR, 0, id, Number(enable), ...time, ...target, 0, ACK_TYPE_REMOTE),
    );
  },

  deleteMeshTimer: (id: number) => toNetwork(() => ZiRuzUdi.scheduleDel(BROADCAST_ADDR, 0, id, ACK_TYPE_REMOTE)),

  onOffMeshTimer: (id: number, on: boolean) =>
    toNetwork(() => ZiRuzUdi.scheduleOnoff(BROADCAST_ADDR, 0, id, Number(on), ACK_TYPE_REMOTE)),
};
