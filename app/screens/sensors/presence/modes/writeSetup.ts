import { constant } from '../../../../core/constant';
import type { ControlRow } from '../../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../../core/products/DeviceFunctionByPidCidUtil';
import type { PresenceSensor } from '../../../../core/screen/routeTypes';
import type { Write } from '../../../../devices/confirmed';
import { SensorUtil } from '../../../../devices/SensorUtil';
import { multiCmdDevicesGroup, oneCmdScene } from '../../../../devices/sensorLink';
import { MeshUtil } from '../../../../mesh/MeshUtil';
import type { SunTimes } from '../../../../platform/mesh/contract';
import { stepsWrite, timesOnly } from '../../../common/sensing/lampSensorWrites';
import type { Rule } from '../../../common/sensing/sensorCodec';
import {
  controlTargetWrite,
  type LampWrites,
  lampWrites,
  linkWrite,
  listedLamps,
  partedLamps,
  partingWrites,
  ruleWrite,
  when,
} from '../../../common/sensing/sensorWrites';
import { unitOrGroup } from '../../../common/sensing/unitOrGroup';
import { targetKey } from '../../../common/targets/targets';
import type { DeviceWrites } from '../../../common/writes/writeToUnits';
import { isSceneTarget } from '../../choosing/sceneTarget';
import { entryOf } from '../../sensorRecord';
import { PRESENCE } from '../link';
import { type Held, isOld, lampsOf, type Setup } from './setup';

const ALL_LAMPS = { controlId: 0, index: 0, isGroup: true } as const;
const UNLINK = 0;

const sceneIn = (targets: readonly ControlRow[]) => targets.find(isSceneTarget);

/** Whether the sensor has room for it. */
export function fits({ targets, mode, offTime }: Setup) {
  const scene = sceneIn(targets);
  return !!(scene ? oneCmdScene(Number(scene.controlId), offTime) : multiCmdDevicesGroup(targets, mode, offTime));
}

/** Where the sensor or the lamp is an older one, the lamp has to keep the sensor's rule. */
const lampRule = (sensor: PresenceSensor, lamp: ControlRow, rule?: Rule) =>
  when(isOld(sensor.btAddr) || isOld(lamp.controlId), ruleWrite(lamp, sensor, rule));

/** A group hears it in one message. Its lamps are asked then, and only those that lack it are told singly. */
function groupTimes({ targets, mode, offTime, interval }: Setup): DeviceWrites[] {
  const groups = targets.filter(({ isGroup }) => isGroup);
  const times = timesOnly(mode, offTime, interval);
  return groups.map(group => ({ writes: [{ send: () => unitOrGroup(group).setSteps(times) }] }));
}

/** A scene may come to hold any lamp: all are told of the rule, and those that it holds now are made sure of. */
function sceneRule(sensor: PresenceSensor, rule: Rule, isKept: boolean): DeviceWrites[] {
  const isNeeded = isOld(sensor.btAddr) || listedLamps().some(lamp => isOld(lamp.controlId));
  const send = () => {
    unitOrGroup(ALL_LAMPS).deleteRule(sensor, rule);
    if (isKept) unitOrGroup(ALL_LAMPS).addRule(sensor, rule);
  };
  return when(isNeeded, { writes: [{ send }] });
}

function leavingWrites(sensor: PresenceSensor, held: Held, setup: Setup): DeviceWrites[] {
  const { leaving } = partedLamps(lampsOf(held.targets), lampsOf(setup.targets));
  // Lamps that give way to a scene may well be in it, and keep their times.
  const isFreed = !sceneIn(held.targets) && !(held.mode === setup.mode && sceneIn(setup.targets));
  return partingWrites(leaving, lamp => [
    ...when(isFreed, stepsWrite(lamp, timesOnly(PRESENCE, 0, 0))),
    ...lampRule(sensor, lamp),
  ]);
}

/** The link comes last: its answer tells the user that all is done. */
function linkWrites(sensor: PresenceSensor, held: Held, setup: Setup): Write[] {
  const { btAddr } = sensor;
  const { targets, mode, offTime } = setup;
  const [old, scene] = [sceneIn(held.targets), sceneIn(targets)];
  const unlink = () => MeshUtil.sensorLinkScene(btAddr, Number(old?.controlId), UNLINK);
  const link = () =>
    scene
      ? SensorUtil.sensorLinkSceneNew(btAddr, Number(scene.controlId), offTime)
      : SensorUtil.sensorLinkDeviceNew(btAddr, targets, mode, offTime);
  const groups = [...new Set(targets.flatMap(({ group }) => group))];
  return [
    ...when(!!old && old.controlId !== scene?.controlId, { send: unlink }),
    // The sensor would go on waking whom it was given in the older way
    ...when(!held.hasNoTarget, controlTargetWrite(sensor, [])),
    ...when(!scene, { send: () => MeshUtil.setZeltoGroup(btAddr, groups) }),
    linkWrite(sensor, link),
  ];
}

/** What turns the setup that the devices hold into one that `fits`. Only what was chosen of it is written. */
export function setupWrites(
  sensor: PresenceSensor,
  held: Held,
  setup: Setup,
  chosen: Partial<Setup>,
  sunTimes: SunTimes,
): LampWrites & { sensor: DeviceWrites } {
  const isAnyChosen = (...names: (keyof Setup)[]) => names.some(name => name in chosen);
  // Lamps that were driven by their addresses alone are given times alone, and their light moves into the link.
  const takesOver = !!held.isControlTarget && Object.keys(chosen).length > 0;
  const changesTargets = takesOver || isAnyChosen('mode', 'targets');
  const changesTimes = changesTargets || isAnyChosen('offTime', 'interval');
  const changesRule = changesTargets || isAnyChosen('period', 'luxLimit');
  const changesLink = changesTargets || isAnyChosen('offTime');

  const { targets, mode, offTime, interval } = setup;
  const scene = sceneIn(targets);
  const lampsHaveTimes = changesTimes && !scene;
  const singly = new Set(targets.filter(({ isGroup }) => !isGroup).map(targetKey));
  const times = timesOnly(mode, offTime, interval);
  const ownUnit = { controlId: sensor.btAddr, index: sensor.unitIndex, isGroup: false };
  const countsItself = targets.length > 0 && is.isZeltoSensor(sensor.pid, sensor.cid);
  // An old sensor may know nothing of rules, and never answer.
  const ownRule = held.keepsRules
    ? ruleWrite(ownUnit, sensor, setup)
    : { send: () => unitOrGroup(ownUnit).addRule(sensor, setup) };
  const { lamps, absent } = lampWrites(lampsOf(targets), lamp => [
    ...when(lampsHaveTimes, singly.has(targetKey(lamp)) ? stepsWrite(lamp, times) : stepsWrite(lamp, times).check),
    ...when(changesRule, ...lampRule(sensor, lamp, setup)),
  ]);
  return {
    lamps: [
      ...when(changesRule && !!(scene ?? sceneIn(held.targets)), ...sceneRule(sensor, setup, !!scene)),
      ...when(lampsHaveTimes, ...groupTimes(setup)),
      ...lamps,
      ...when(changesTargets, ...leavingWrites(sensor, held, setup)),
    ],
    absent,
    sensor: {
      name: entryOf(sensor)?.name ?? sensor.btAddr,
      writes: [
        ...when<Write>(changesRule, { send: () => unitOrGroup(ALL_LAMPS).setSunTimes(sunTimes) }, ownRule),
        ...when(changesTimes && countsItself, stepsWrite({ ...ownUnit, index: constant.UNIT0 }, times)),
        ...when(changesLink, ...linkWrites(sensor, held, setup)),
      ],
    },
  };
}
