import { constant } from '../../../../core/constant';
import type { ControlRow } from '../../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../../core/products/DeviceFunctionByPidCidUtil';
import type { PresenceSensor } from '../../../../core/screen/routeTypes';
import { SensorUtil } from '../../../../devices/SensorUtil';
import { multiCmdDevicesGroup, oneCmdScene } from '../../../../devices/sensorLink';
import { MeshUtil } from '../../../../mesh/MeshUtil';
import type { SunTimes } from '../../../../platform/mesh/contract';
import { controlTarget, type Driven } from '../../../common/sensing/sensorCodec';
import { unitOrGroup } from '../../../common/sensing/unitOrGroup';
import { targetKey, unitsOf } from '../../../common/targets/targets';
import { isSceneTarget } from '../../choosing/sceneTarget';
import { PRESENCE } from '../link';
import { type Held, isOld, reportedLamps, type Setup } from './setup';

const ALL_LAMPS = { controlId: 0, index: 0, isGroup: true } as const;
const UNLINK = 0;

/** Scenes and groups count their ids apart. */
const keyOf = (target: ControlRow) => (isSceneTarget(target) ? `scene ${target.controlId}` : targetKey(target));

/** Whether the sensor has room for it. */
export function fits({ targets, mode, offTime }: Setup) {
  const scene = targets.find(isSceneTarget);
  return !!(scene ? oneCmdScene(Number(scene.controlId), offTime) : multiCmdDevicesGroup(targets, mode, offTime));
}

/** Those who have to keep the sensor's rule for a target, if anybody has. A scene may hold any lamp. */
function ruleKeepers(sensor: PresenceSensor, target: ControlRow) {
  const keepers: ControlRow = isSceneTarget(target) ? { ...target, ...ALL_LAMPS } : target;
  const isNeeded = isOld(sensor.btAddr) || unitsOf([keepers], reportedLamps()).some(lamp => isOld(lamp.controlId));
  return isNeeded ? unitOrGroup(keepers) : undefined;
}

const unitOf = ({ btAddr }: PresenceSensor, index: number): Driven => ({ controlId: btAddr, index, isGroup: false });

/** A new rule would stand beside an old one of another period, so every old one goes. */
function forget(sensor: PresenceSensor, held: Held, setup: Setup) {
  const kept = new Set(setup.targets.map(keyOf));
  const removed = held.targets.filter(target => !kept.has(keyOf(target)));
  const rules = [...new Map(held.rules.map(rule => [rule.period.kind, rule])).values()];

  for (const target of held.targets) {
    const isRemoved = removed.includes(target);
    const keepers = ruleKeepers(sensor, target);
    for (const rule of isRemoved && rules.length === 0 ? [setup] : rules) keepers?.deleteRule(sensor, rule);
    if (isRemoved && isSceneTarget(target)) MeshUtil.sensorLinkScene(sensor.btAddr, Number(target.controlId), UNLINK);
  }
  for (const rule of rules) unitOrGroup(unitOf(sensor, sensor.unitIndex)).deleteRule(sensor, rule);

  // Lamps that give way to a scene may well be in it, and keep their times.
  if (held.mode === setup.mode && setup.targets.some(isSceneTarget)) return;
  for (const target of removed) {
    if (!isSceneTarget(target)) unitOrGroup(target).setTimes(PRESENCE, 0, 0);
  }
}

function linkScene(sensor: PresenceSensor, scene: ControlRow, setup: Setup) {
  ruleKeepers(sensor, scene)?.addRule(sensor, setup);
  SensorUtil.sensorLinkSceneNew(sensor.btAddr, Number(scene.controlId), setup.offTime);
}

function linkLamps(sensor: PresenceSensor, setup: Setup) {
  const { targets, mode, offTime, interval } = setup;
  MeshUtil.setZeltoGroup(sensor.btAddr, [...new Set(targets.flatMap(({ group }) => group))]);
  for (const target of targets) {
    unitOrGroup(target).setTimes(mode, offTime, interval);
    ruleKeepers(sensor, target)?.addRule(sensor, setup);
  }
  SensorUtil.sensorLinkDeviceNew(sensor.btAddr, targets, mode, offTime);
}

/** Turns what the devices hold into a setup that `fits`, in one burst: nothing is awaited, nothing repeated. */
export function writeSetup(sensor: PresenceSensor, held: Held, setup: Setup, sunTimes: SunTimes) {
  const { btAddr, unitIndex, pid, cid } = sensor;
  const { targets, mode, offTime, interval } = setup;
  forget(sensor, held, setup);

  const scene = targets.find(isSceneTarget);
  if (scene) linkScene(sensor, scene, setup);
  else linkLamps(sensor, setup);

  if (targets.length === 0) MeshUtil.sensorControlSet(btAddr, unitIndex, ...controlTarget([]));
  else if (is.isZeltoSensor(pid, cid)) unitOrGroup(unitOf(sensor, constant.UNIT0)).setTimes(mode, offTime, interval);

  unitOrGroup(ALL_LAMPS).setSunTimes(sunTimes);
  unitOrGroup(unitOf(sensor, unitIndex)).addRule(sensor, setup);
}
