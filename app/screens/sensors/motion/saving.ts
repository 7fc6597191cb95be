import { constant } from '../../../core/constant';
import type { SensorControlEntry } from '../../../core/home/homeTypes';
import { byKey } from '../../../core/indexed';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Write } from '../../../devices/confirmed';
import { SensorUtil } from '../../../devices/SensorUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isLost } from '../../../mesh/units/lookups';
import { groupRow } from '../../../mesh/units/rows';
import { storedHomePosition, sunTimesAt } from '../../common/homePosition';
import { stepsWrite } from '../../common/sensing/lampSensorWrites';
import {
  BLANK,
  conditionsOf,
  controlEntry,
  NO_LIGHT,
  NO_RULE,
  type Rule,
  type Steps,
  sensitivityCode,
  stepLightOf,
} from '../../common/sensing/sensorCodec';
import {
  controlTargetWrite,
  drivenLamps,
  type LampWrites,
  lampWrites,
  linkWrite,
  partingWrites,
  ruleWrite,
  sensitivityWrite,
  when,
} from '../../common/sensing/sensorWrites';
import { unitOrGroup } from '../../common/sensing/unitOrGroup';
import { targetKey } from '../../common/targets/targets';
import { PRESENCE } from '../presence/link';
import { entryOf } from '../sensorRecord';
import { type MotionSensor, storedSetting } from './SensorTargets';
import type { SensorTarget, TargetSetting } from './sensorSetting';

/**
 * What "Save" has devices take. Every message overwrites several values at once, and a lamp may hold them for other
 * sensors too: one goes out only where the user has chosen something in it, and only when all the rest of it is known.
 */
export type SensorSave = LampWrites & {
  /** In the order in which the sensor gets them. */
  sensor: Write[];
  /** The sensor hasn't told whom it drives, and what was chosen for them can't be written. */
  isUnread?: boolean;
  /** The names of targets that can't be told, since not all of what they hold is known. */
  unknown: string[];
  /** The home's copy, for when everybody has taken it. */
  controlIds?: SensorControlEntry[];
};

/** No lamp has to take anything. */
export const NOBODY = { lamps: [], absent: [], unknown: [] };

const { SENSOR_PROPERTY_MOTION, SENSOR_PROPERTY_LUMINANCE, UNIT0 } = constant;

/** What is to become of one target. Of `steps` and `rule` what is unknown is missing. */
type Plan = SensorTarget & { steps?: Steps; rule?: Rule; changesSteps: boolean; changesRule: boolean };

function planFor({ values, targets }: MotionSensor, target: SensorTarget, stored?: SensorControlEntry): Plan {
  const { row, held, chosenLight } = target;
  const { asRead, asChosen } = values;
  const isNew = !targets.asRead?.includes(target);
  const copy = stored && storedSetting(stored);
  // A new target is only switched on, until it is given a light.
  const before: Partial<TargetSetting> = isNew
    ? { luxLimit: 0, ...asRead, light: stepLightOf({ level: row.level }) }
    : { ...asRead, ...copy, ...held };
  const { offTime, interval, period, luxLimit } = { ...before, ...asChosen };
  const light = chosenLight ?? before.light;
  const hasTimes = offTime !== undefined && interval !== undefined;
  return {
    ...target,
    steps: light && hasTimes ? { ...light, step1Time: offTime, offDuration: interval } : undefined,
    rule: period && luxLimit !== undefined ? { period, luxLimit } : undefined,
    changesSteps: isNew || !!chosenLight || 'offTime' in asChosen || 'interval' in asChosen,
    changesRule: isNew || 'period' in asChosen || 'luxLimit' in asChosen,
  };
}

// A group hears it in one message. Its lamps are asked then, and only those that lack it are told singly

function roomWrites(roomId: number, offTime: number): LampWrites {
  const steps = { ...NO_LIGHT, step1Time: offTime, offDuration: 0 };
  const room = groupRow(roomId, '', false);
  const { lamps, absent } = lampWrites(drivenLamps([room]), lamp => [stepsWrite(lamp, steps).check]);
  return { lamps: [{ writes: [{ send: () => unitOrGroup(room).setSteps(steps) }] }, ...lamps], absent };
}

function targetWrites({ sensor }: MotionSensor, plans: readonly Plan[]): LampWrites {
  const groups = plans.map(({ row, held, steps, rule, changesSteps, changesRule }) => {
    const target = unitOrGroup(row);
    const send = () => {
      if (row.isGroup && changesSteps && steps) target.setSteps(steps);
      if (!changesRule || !rule) return;
      if (row.isGroup) {
        // Otherwise it would stand beside the new one
        if (held.period && held.period.kind !== rule.period.kind) target.deleteRule(sensor, { period: held.period });
        target.addRule(sensor, rule);
      }
      target.setSunTimes(sunTimesAt(storedHomePosition()));
    };
    return { writes: [{ send }] };
  });
  const driven = plans.flatMap(plan => drivenLamps([plan.row]).map(lamp => ({ ...lamp, plan })));
  const { lamps, absent } = lampWrites(driven, ({ plan: { row, steps, rule, changesSteps, changesRule }, ...lamp }) => [
    ...(changesSteps && steps ? [row.isGroup ? stepsWrite(lamp, steps).check : stepsWrite(lamp, steps)] : []),
    ...(changesRule && rule ? [ruleWrite(lamp, sensor, rule)] : []),
  ]);
  return { lamps: [...groups, ...lamps], absent };
}

function sensitivityWrites({ sensor, values }: MotionSensor): Write[] {
  const { sensitivity } = values.asChosen;
  if (sensitivity === undefined) return [];
  return [sensitivityWrite(sensor, SENSOR_PROPERTY_MOTION, sensitivityCode(sensitivity))];
}

function sensorWrites(screen: MotionSensor, plans: readonly Plan[]): Write[] {
  const { sensor, targets, product } = screen;
  const rows = plans.map(({ row }) => row);
  const groups = [...new Set(rows.flatMap(({ group }) => group))];
  // These sensors count the off time themselves.
  const countsItself = is.isZeltoSensor(...product) && plans.some(({ changesSteps }) => changesSteps);
  const unlink = () => SensorUtil.sensorLinkDeviceNew(sensor.btAddr, [], PRESENCE, 0);
  const steps = countsItself && plans.findLast(plan => plan.steps)?.steps;
  return [
    ...sensitivityWrites(screen),
    ...when<Write>(
      !!targets.asChosen,
      { send: () => MeshUtil.setZeltoGroup(sensor.btAddr, groups) },
      controlTargetWrite(sensor, rows),
    ),
    // It would go on driving also whom it was given in the newer way
    ...when(!!targets.asChosen && targets.hasLink, linkWrite(sensor, unlink)),
    ...(steps ? [stepsWrite({ controlId: sensor.btAddr, index: UNIT0, isGroup: false }, steps)] : []),
  ];
}

function entriesOf(plans: readonly Plan[], sensitivity?: number) {
  return plans.flatMap(({ row: { controlId, index, isGroup, group }, steps, rule = NO_RULE }) => {
    if (!steps) return [];
    const { step1Time: offTime, offDuration: interval, ...light } = steps;
    const target = { controlId, index, isGroup, groups: group };
    return [controlEntry(target, light, { ...rule, offTime, interval, sensitivity })];
  });
}

/** For a sensor and its targets. */
export function targetSave(screen: MotionSensor): SensorSave {
  const { targets, values, sensor } = screen;
  if (!targets.now) {
    const isUnread = Object.keys(BLANK).some(each => each in values.asChosen);
    return { ...NOBODY, sensor: sensitivityWrites(screen), isUnread };
  }
  const copies = entryOf(sensor)?.controlIds ?? [];
  const stored = byKey(copies, targetKey);
  const plans = targets.now.map(target => planFor(screen, target, stored.get(targetKey(target.row))));
  const unknown = plans.filter(
    ({ steps, rule, changesSteps, changesRule }) => (changesSteps && !steps) || (changesRule && !rule),
  );
  const isAbsent = ({ row }: Plan) => drivenLamps([row]).every(isLost);
  const { lamps, absent } = targetWrites(screen, plans);
  const leaving = partingWrites(targets.lamps.leaving, lamp => [ruleWrite(lamp, sensor)]);
  const sensitivity = values.now.sensitivity ?? (copies[0] && conditionsOf(copies[0]).sensitivity);
  return {
    lamps: [...lamps, ...leaving],
    absent: [...absent, ...unknown.filter(isAbsent).map(({ row }) => row.name)],
    sensor: sensorWrites(screen, plans),
    unknown: unknown.filter(plan => !isAbsent(plan)).map(({ row }) => row.name),
    controlIds: entriesOf(plans, sensitivity),
  };
}

/** For a sensor that drives its room. One that hasn't told what it drives is bound only to a room that was chosen. */
export function roomSave(screen: MotionSensor): SensorSave {
  const { sensor, values } = screen;
  const { now, asChosen } = values;
  const { roomId, controlIdSelf, offTime, distance, delay } = now;
  const writes = sensitivityWrites(screen);
  const save: SensorSave = { ...NOBODY, sensor: writes };
  if (roomId !== undefined) {
    const binds = 'roomId' in asChosen || (controlIdSelf !== undefined && controlIdSelf !== roomId);
    const bind = () => SensorUtil.setSensorBySelf(sensor.btAddr, roomId);
    if (binds) writes.push(linkWrite(sensor, bind));
    if (offTime !== undefined && (binds || 'offTime' in asChosen)) Object.assign(save, roomWrites(roomId, offTime));
  }
  if (distance !== undefined && delay !== undefined && ('distance' in asChosen || 'delay' in asChosen)) {
    writes.push(sensitivityWrite(sensor, SENSOR_PROPERTY_LUMINANCE, (distance << 8) | delay));
  }
  return save;
}
