import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Life } from '../../../core/Life';
import { confirm, confirmAll, deviceWrite, settling, type Write } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { findUnit } from '../../../mesh/units/lookups';
import { DONE } from '../../../mesh/vendor/replyStatus';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { windowOf } from '../period/period';
import { targetKey } from '../targets/targets';
import { waitFor } from '../writes/waitFor';
import type { DeviceWrites } from '../writes/writeToUnits';
import {
  controlTarget,
  type Driven,
  type Rule,
  readRules,
  type SensorUnit,
  type StepReport,
  type Steps,
  word,
} from './sensorCodec';
import { unitOrGroup } from './unitOrGroup';

/** What a sensor and its lamps are set up with, as writes that each device confirms. Groups can't: ask their lamps. */

type StepValue = 'enable' | 'funcion' | 'step1Time' | 'step1Level' | 'offDuration';

/** What a unit does at motion, however it is sent. Not everybody answers, so the unit is asked for these values. */
export function stepWrite(unit: Driven, send: () => void, values: Partial<Pick<StepReport, StepValue>>) {
  const sendAndAsk = () => {
    send();
    unitOrGroup(unit).askSteps();
  };
  const isHeldBy = (report: StepReport) =>
    Object.entries(values).every(([name, value]) => word(report[name as StepValue]) === word(value));
  return deviceWrite(
    String(unit.controlId),
    sendAndAsk,
    'onSensorMotionStepSettingChanged',
    report => report.unitIndex === unit.index && isHeldBy(report),
  );
}

/** What a unit does at motion. */
export function stepsWrite(unit: Driven, steps: Steps) {
  const { step1Time, func: funcion, step1Level, offDuration } = steps;
  return stepWrite(unit, () => unitOrGroup(unit).setSteps(steps), { step1Time, funcion, step1Level, offDuration });
}

/** The same for a sensor that keeps the light of its targets itself. */
export const timesWrite = (unit: Driven, mode: number, offTime: number, interval: number) =>
  stepWrite(unit, () => unitOrGroup(unit).setTimes(mode, offTime, interval), {
    enable: mode,
    step1Time: offTime,
    offDuration: interval,
  });

const isSameRule = (one: Rule, other: Rule) =>
  one.period.kind === other.period.kind &&
  one.luxLimit === other.luxLimit &&
  windowOf(one.period).join() === windowOf(other.period).join();

/**
 * Has a unit keep this rule for a sensor and no other, or none at all. It is asked before and after: what it holds
 * already isn't sent again, and a rule goes only where another takes its place.
 */
export function ruleWrite(unit: Driven, sensor: SensorUnit, rule?: Rule): Required<Write> {
  const keeper = unitOrGroup(unit);
  const btAddr = String(unit.controlId);
  const ask = () => MeshUtil.sensorMotionActiveLimitGet(btAddr, unit.index);
  const { send, isTaken } = settling(ask, (answer: MeshEvents['onSensorMotionActiveLimit']) => {
    const held = readRules(answer, sensor);
    if (!held) return false;
    const stale = held.filter(({ period }) => period.kind !== rule?.period.kind);
    if (stale.length === 0 && (!rule || held.some(each => isSameRule(each, rule)))) return true;
    return () => {
      for (const each of stale) keeper.deleteRule(sensor, each);
      // Some lamps drop all rules of a sensor with one
      if (rule) keeper.addRule(sensor, rule);
      ask();
    };
  });
  return deviceWrite(btAddr, send, 'onSensorMotionActiveLimit', isTaken);
}

/** Whom a sensor wakes. None clear it. */
export const controlTargetWrite = ({ btAddr, unitIndex }: SensorUnit, targets: readonly Driven[]) =>
  deviceWrite(
    btAddr,
    () => MeshUtil.sensorControlSet(btAddr, unitIndex, ...controlTarget(targets)),
    'onClientControlTargetStatus',
    ({ status }) => status === DONE,
  );

/** `property` is `SENSOR_PROPERTY_MOTION` or `SENSOR_PROPERTY_LUMINANCE`. */
export const sensitivityWrite = ({ btAddr, unitIndex }: SensorUnit, property: number, sensitivity: number) =>
  deviceWrite(
    btAddr,
    () => MeshUtil.sensorSetSensitivity(btAddr, unitIndex, property, sensitivity),
    'onSensorSettingChanged',
    told => told.sensorProperty === property && word(told.sensitivity) === sensitivity,
  );

/** Of the lamps that a sensor drove those that it drives no more. One that is known to be offline holds up nothing. */
export function leavingLamps(before: readonly ControlRow[], now: readonly ControlRow[]) {
  const kept = new Set(now.map(targetKey));
  return before.filter(lamp => findUnit(lamp.controlId, lamp.index) && !kept.has(targetKey(lamp)));
}

/** These items, or none. */
export const when = <Item>(isWanted: boolean, ...items: Item[]) => (isWanted ? items : []);

/**
 * Sets up lamps, all at once, and then the sensor that drives them, while the user waits. Tells whether the sensor has
 * taken everything, and the names of all those that haven't.
 */
export const setUpSensor = (screen: Life, lamps: readonly DeviceWrites[], sensor: DeviceWrites) =>
  waitFor(
    screen,
    async watched => {
      const silent = await confirmAll(lamps, ({ writes }) => writes, { ...watched, together: true });
      const isSet = await confirm(sensor.writes, { life: watched.life });
      return { isSet, silent: [...silent, ...(isSet ? [] : [sensor])].flatMap(({ name }) => name ?? []) };
    },
    { count: lamps.length + 1 },
  );
