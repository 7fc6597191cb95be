import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { NetEntry } from '../../../core/home/homeTypes';
import type { Life } from '../../../core/Life';
import { getFuncSupport } from '../../../core/products/catalogue';
import { confirm, confirmAll, deviceWrite, heldWrite, verdictOf, type Write } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { findUnit, isLost } from '../../../mesh/units/lookups';
import { windowOf } from '../period/period';
import { canBeControlled, reportedUnits, storedUnits, targetKey, unitsOf } from '../targets/targets';
import { waitFor } from '../writes/waitFor';
import { type DeviceWrites, LAMPS_AT_ONCE, writesByDevice } from '../writes/writeToUnits';
import { sensorExchange } from './lampSensorWrites';
import {
  controlTarget,
  type Driven,
  type Rule,
  readControlTarget,
  readRules,
  type SensorUnit,
  sensitivityLevel,
  word,
} from './sensorCodec';
import { unitOrGroup } from './unitOrGroup';

/** What a sensor and its lamps are set up with, as writes that each device confirms. Groups can't: ask their lamps. */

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
  return deviceWrite(btAddr, ask, 'onSensorMotionActiveLimit', answer => {
    const held = readRules(answer, sensor);
    if (!held) return false;
    const stale = held.filter(({ period }) => period.kind !== rule?.period.kind);
    if (stale.length === 0 && (!rule || held.some(each => isSameRule(each, rule)))) return true;
    return () => {
      for (const each of stale) keeper.deleteRule(sensor, each);
      // Some lamps drop all rules of a sensor with one
      if (rule) keeper.addRule(sensor, rule);
    };
  });
}

/** Whom a sensor wakes. None clear it. */
export const controlTargetWrite = ({ btAddr, unitIndex }: SensorUnit, targets: readonly Driven[]) =>
  heldWrite(btAddr, targets.map(targetKey).join(), {
    tell: () => MeshUtil.sensorControlSet(btAddr, unitIndex, ...controlTarget(targets)),
    ask: () => MeshUtil.getControlTarget(btAddr, unitIndex),
    answer: 'onClientControlTargetStatus',
    read: answer => readControlTarget(answer)?.map(targetKey).join(),
  });

/** What a sensor drives by itself. */
export const linkWrite = ({ btAddr }: SensorUnit, send: () => void) =>
  deviceWrite(btAddr, send, 'button_setting_status', ({ status }) => verdictOf(status));

/** `property` is `SENSOR_PROPERTY_MOTION` or `SENSOR_PROPERTY_LUMINANCE`. */
export const sensitivityWrite = (sensor: SensorUnit, property: number, sensitivity: number) =>
  sensorExchange(
    sensor,
    property,
    { sensitivity },
    () => MeshUtil.sensorSetSensitivity(sensor.btAddr, sensor.unitIndex, property, sensitivity),
    property === constant.SENSOR_PROPERTY_MOTION ? sensitivityLevel : word,
  );

/** The curtains and sky lights of a room know nothing of sensors. */
const isLamp = (unit: ControlRow) =>
  canBeControlled(unit) && getFuncSupport(unit.cid, unit.pid).includes(constant.ZQ_PROFILE_FUNCTION_ID_SENSOR_CLIENT);

const lampsIn = (list: (net: NetEntry) => readonly ControlRow[]) => {
  const net = currentNet();
  return net ? list(net).filter(isLamp) : [];
};

/** All lamps of the home that are within reach. */
export const listedLamps = () => lampsIn(reportedUnits);

/** The lamps through which a sensor acts on these targets, also those that are offline. */
export const drivenLamps = (targets: readonly ControlRow[]) => unitsOf(targets, lampsIn(storedUnits));

const isListed = ({ controlId, index }: Driven) => findUnit(controlId, index) !== undefined;

/** Of the lamps that a sensor drove those within reach, by whether it goes on driving them. */
export function partedLamps(before: readonly ControlRow[], now: readonly ControlRow[]) {
  const kept = new Set(now.map(targetKey));
  const listed = before.filter(isListed);
  return {
    staying: listed.filter(lamp => kept.has(targetKey(lamp))),
    leaving: listed.filter(lamp => !kept.has(targetKey(lamp))),
  };
}

type WritesOf<Lamp> = (lamp: Lamp) => readonly Write[];

/** What lamps have to take, and the names of those that would have to, but are lost: they hold up nothing. */
export type LampWrites = { lamps: DeviceWrites[]; absent: string[] };

export function lampWrites<Lamp extends ControlRow>(lamps: readonly Lamp[], writesOf: WritesOf<Lamp>): LampWrites {
  const reached = lamps.filter(lamp => !isLost(lamp));
  const lacking = lamps.filter(lamp => isLost(lamp) && writesOf(lamp).length > 0);
  return { lamps: writesByDevice(reached, writesOf), absent: lacking.map(({ name }) => name) };
}

/** Lamps that a sensor drives no more may be gone for good, and what they keep for it does no harm. */
export const partingWrites = (leaving: readonly ControlRow[], writesOf: WritesOf<ControlRow>): DeviceWrites[] =>
  writesByDevice(leaving, writesOf).map(({ writes }) => ({ writes }));

/** These items, or none. */
export const when = <Item>(isWanted: boolean, ...items: Item[]) => (isWanted ? items : []);

/**
 * Sets up lamps, a few at a time, and then the sensor that drives them, while the user waits. Tells whether the sensor has
 * taken everything, and the names of all those that haven't.
 */
export const setUpSensor = (screen: Life, lamps: readonly DeviceWrites[], sensor: DeviceWrites) =>
  waitFor(
    screen,
    async watched => {
      const silent = await confirmAll(lamps, ({ writes }) => writes, { ...watched, together: LAMPS_AT_ONCE });
      const isSet = await confirm(sensor.writes, { life: watched.life });
      return { isSet, silent: [...silent, ...(isSet ? [] : [sensor])].flatMap(({ name }) => name ?? []) };
    },
    { count: lamps.length + 1 },
  );
