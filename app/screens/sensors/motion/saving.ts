import { constant } from '../../../core/constant';
import type { SensorControlEntry } from '../../../core/home/homeTypes';
import { byKey } from '../../../core/indexed';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { SensorUtil } from '../../../devices/SensorUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { storedHomePosition, sunTimesAt } from '../../common/homePosition';
import {
  BLANK,
  conditionsOf,
  controlEntry,
  controlTarget,
  LAST_LIGHT,
  NO_RULE,
  type Rule,
  type Steps,
  sensitivityCode,
  stepLightOf,
} from '../../common/sensing/sensorCodec';
import { unitOrGroup } from '../../common/sensing/unitOrGroup';
import { targetKey } from '../../common/targets/targets';
import { editEntry } from '../../common/writes/storedUnit';
import { entryOf, unitOf } from '../sensorRecord';
import type { EditSensor } from './EditSensor';
import { storedSetting } from './SensorTargets';
import type { SensorTarget, TargetSetting } from './sensorSetting';

/**
 * What "Save" sends. Every message overwrites several values at once, and a lamp may hold them for other sensors too:
 * one goes out only where the user has chosen something in it, and only when all the rest of it is known.
 */

const { SENSOR_PROPERTY_MOTION, SENSOR_PROPERTY_LUMINANCE, UNIT0 } = constant;

/** What is to become of one target. Of `steps` and `rule` what is unknown is missing. */
type Plan = SensorTarget & {
  steps?: Steps;
  rule?: Rule;
  changesSteps: boolean;
  changesRule: boolean;
  /** The rules that its lamps have now, as far as anybody knows. */
  oldRules: readonly Rule[];
};

function planFor({ values, targets }: EditSensor, target: SensorTarget, stored?: SensorControlEntry): Plan {
  const { row, held, chosenLight } = target;
  const { asRead, asChosen } = values;
  const isNew = !targets.asRead?.includes(target);
  const copy = stored && storedSetting(stored);
  // A new target is only switched on, until it is given a light.
  const before: Partial<TargetSetting> = isNew
    ? { ...BLANK, ...asRead, light: stepLightOf({ level: row.level }) }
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
    oldRules: held.rules ?? (isNew ? [] : [{ ...NO_RULE, ...before }]),
  };
}

function deleteRules({ sensor }: EditSensor, { row, oldRules }: Plan) {
  for (const rule of byKey(oldRules, ({ period }) => String(period.kind)).values()) {
    unitOrGroup(row).deleteRule(sensor, rule);
  }
}

function setUpLamps(screen: EditSensor, plan: Plan) {
  const { row, steps, rule, changesSteps, changesRule } = plan;
  const lamps = unitOrGroup(row);
  if (changesSteps && steps) lamps.setSteps(steps);
  if (!changesRule || !rule) return;
  deleteRules(screen, plan);
  lamps.addRule(screen.sensor, rule);
  lamps.setSunTimes(sunTimesAt(storedHomePosition()));
}

function sendSensitivity({ sensor, values }: EditSensor) {
  const { sensitivity } = values.asChosen;
  if (sensitivity === undefined) return;
  MeshUtil.sensorSetSensitivity(sensor.btAddr, sensor.unitIndex, SENSOR_PROPERTY_MOTION, sensitivityCode(sensitivity));
}

function setUpSensor({ sensor: { btAddr, unitIndex }, targets, product }: EditSensor, plans: readonly Plan[]) {
  const rows = plans.map(({ row }) => row);
  if (targets.asChosen || targets.isIdle) {
    MeshUtil.setZeltoGroup(btAddr, [...new Set(rows.flatMap(({ group }) => group))]);
    MeshUtil.sensorControlSet(btAddr, unitIndex, ...controlTarget(rows));
  }
  // These sensors count the off time themselves.
  const steps = plans.findLast(plan => plan.steps)?.steps;
  if (steps && is.isZeltoSensor(...product) && plans.some(({ changesSteps }) => changesSteps)) {
    unitOrGroup({ controlId: btAddr, index: UNIT0, isGroup: false }).setSteps(steps);
  }
}

function entriesOf(plans: readonly Plan[], sensitivity?: number) {
  return plans.flatMap(({ row: { controlId, index, isGroup, group }, steps, rule = NO_RULE }) => {
    if (!steps) return [];
    const { step1Time: offTime, offDuration: interval, ...light } = steps;
    const target = { controlId, index, isGroup, groups: group };
    return [controlEntry(target, light, { ...rule, offTime, interval, sensitivity })];
  });
}

/** Sets up the sensor and its targets, and keeps a copy in the home. Gives the names of those that can't be told. */
export function saveTargets(screen: EditSensor): string[] {
  const { targets, values, sensor, state } = screen;
  sendSensitivity(screen);
  if (!targets.now) return Object.keys(BLANK).some(name => name in values.asChosen) ? [state.name] : [];

  const copies = entryOf(sensor)?.controlIds ?? [];
  const stored = byKey(copies, targetKey);
  const planOf = (target: SensorTarget) => planFor(screen, target, stored.get(targetKey(target.row)));
  const plans = targets.now.map(planOf);
  // First, since a lamp that is no target any more may be a member of one.
  for (const target of targets.asRead ?? []) {
    if (!targets.now.includes(target)) deleteRules(screen, planOf(target));
  }
  for (const plan of plans) setUpLamps(screen, plan);
  setUpSensor(screen, plans);

  const sensitivity = values.now.sensitivity ?? (copies[0] && conditionsOf(copies[0]).sensitivity);
  editEntry(unitOf(sensor), { controlIds: entriesOf(plans, sensitivity) });
  return plans
    .filter(({ steps, rule, changesSteps, changesRule }) => (changesSteps && !steps) || (changesRule && !rule))
    .map(({ row }) => row.name);
}

/** For a sensor that drives its room. One that hasn't told what it drives is bound only to a room that was chosen. */
export function saveRoomBinding(screen: EditSensor) {
  const { btAddr, unitIndex } = screen.sensor;
  const { now, asChosen } = screen.values;
  const { roomId, controlIdSelf, offTime, distance, delay } = now;
  if (roomId !== undefined) {
    const binds = 'roomId' in asChosen || (controlIdSelf !== undefined && controlIdSelf !== roomId);
    if (binds) SensorUtil.setSensorBySelf(btAddr, roomId);
    if (offTime !== undefined && (binds || 'offTime' in asChosen)) {
      const steps = {
        ...LAST_LIGHT,
        func: constant.ZQ_PROFILE_FUNCTION_ID_INVALID,
        step1Time: offTime,
        offDuration: 0,
      };
      unitOrGroup({ controlId: roomId, index: 0, isGroup: true }).setSteps(steps);
    }
  }
  sendSensitivity(screen);
  if (distance !== undefined && delay !== undefined && ('distance' in asChosen || 'delay' in asChosen)) {
    MeshUtil.sensorSetSensitivity(btAddr, unitIndex, SENSOR_PROPERTY_LUMINANCE, (distance << 8) | delay);
  }
}
