/*
 * Stores what sensors and lamps are told about motion, daylight and their targets in the settings
 * of each unit, and answers questions about it. A message first becomes a list of units, found by
 * address or by group; writes then go through keep, which merges and saves, and reads fill in
 * defaults for what was never written. Writes to a group send no report. Of the writes to an
 * address, only those of sensitivity alone, on/off alone and motion steps report the new value.
 */
import type { ActiveLimit, Address, Bytes, MeshModule } from '../../contract';
import { byte, u16, word, zeros } from '../bytes';
import { REFUSED } from '../faults';
import { WHITE } from '../light';
import type { MotionStepRecord, Node, Sensor } from '../node';
import { productOf, SENSOR } from '../products';
import { answer, type Target, unitsAt, unitsIn } from '../radio';
import { keep, toBytes, VALUE } from './settings';

/** What the sensors measure, in lux. */
export const DAYLIGHT = 320;

/**
 * Stands in for the motion property until something is written to it, so an untouched sensor
 * senses motion.
 */
const defaultSensor: Sensor = { sensitivity: 32750, onoff: 1 };
const noTarget = { controlType: 1, controlTarget: zeros(7) };

/** Who has nothing to tell may call that an error. */
const statusOf = (isAnything: boolean) => (isAnything ? VALUE : REFUSED);

const MOTION = 1;

/** The second property is a lamp's threshold of daylight, and a sensor's distance and delay: 600 cm and 30 s. */
function madeWith(node: Node, property: number): Sensor {
  if (property === MOTION) return defaultSensor;
  // Two bytes share the number: 150 in the high one and 6 in the low one make 38406.
  return { ...defaultSensor, sensitivity: productOf(node).appearance === SENSOR ? (150 << 8) | 6 : 15 };
}

const sensorOf = ({ node, unit }: Target, property: number) =>
  unit.settings.sensors?.[property] ?? madeWith(node, property);

/** It hasn't been switched off, nor made blind. */
export function sensesMotion({ units: [{ settings }] }: Node) {
  // Only the first unit of the device decides. Being switched off or a sensitivity of 0 is each
  // enough to stop it.
  const { onoff, sensitivity } = settings.sensors?.[MOTION] ?? defaultSensor;
  return onoff !== 0 && sensitivity > 0;
}

/**
 * Hands the targets back so that a caller can pass them straight on to reportSensor.
 */
function setSensor(targets: readonly Target[], property: number, change: Partial<Sensor>) {
  for (const target of targets) {
    // The present or default values come first, so a partial change still stores a complete
    // sensor: setting only 0x3205 on a fresh unit keeps { sensitivity: 12805, onoff: 1 }.
    const sensor = { ...sensorOf(target, property), ...change };
    // Targets are kept one at a time because each may have started from other values. Spreading
    // the old sensors leaves the other properties as they were.
    keep([target], ({ sensors }) => ({ sensors: { ...sensors, [property]: sensor } }));
  }
  return targets;
}

/**
 * Reads the settings again instead of echoing the request, so the report shows the number as it
 * was stored: -1 comes back as 65535.
 */
function reportSensor(targets: readonly Target[], sensorProperty: number) {
  for (const target of targets) {
    answer(target.node, 'onSensorSettingChanged', { sensorProperty, ...sensorOf(target, sensorProperty) });
  }
}

/**
 * The order is that of the arguments in the motion step messages, since values are matched to
 * names by place. The names are also the keys of the stored record and of the answer, so "funcion"
 * has to keep its spelling. Arguments after the tenth are dropped.
 */
const motionStepFields: readonly (keyof MotionStepRecord)[] = [
  'enable',
  'step1Time',
  'funcion',
  'step1Level',
  'step1Para1',
  'step1Para2',
  'step2Time',
  'step2Level',
  'finalLevel',
  'offDuration',
];

/** The numbers are kept as they come: some lamps pack two bytes into one. */
const motionStepRecord = (numbers: readonly (number | boolean)[]) =>
  Object.fromEntries(motionStepFields.map((field, place) => [field, word(Number(numbers[place]))])) as MotionStepRecord;

/** Full white light for 30 s, then half of it for 10 s. */
const defaultMotionStep = motionStepRecord([1, 30, WHITE, 65535, 32768, 0, 10, 32750, 0, 0]);

/**
 * A stored record replaces the default as a whole; the two are never mixed field by field.
 */
export const motionStepOf = ({ unit }: Target) => unit.settings.motionStep ?? defaultMotionStep;

function reportMotionStep(targets: readonly Target[]) {
  for (const target of targets) {
    answer(target.node, 'onSensorMotionStepSettingChanged', { unitIndex: target.index, ...motionStepOf(target) });
  }
}

/**
 * Both sides are cut to bytes first, so -1 and 255 count as equal.
 */
const sameBytes = (one: Bytes, other: Bytes) => toBytes(one).join() === toBytes(other).join();

/** A lamp keeps one rule for each sensor and type; some keep one for each sensor. */
function addLimit(targets: readonly Target[], limit: ActiveLimit) {
  // The limit is read by place, and further arguments are ignored.
  const [type, luxLimit, mac, startHour, startMinute, endHour, endMinute] = limit;
  const rule = { mac: toBytes(mac), type, startHour, startMinute, endHour, endMinute, luxLimit };
  for (const target of targets) {
    const { oneRule } = productOf(target.node);
    // Older rules that the new one replaces are filtered out before it goes to the end. If one
    // sensor sends type 1 and then type 17, a lamp keeps both, but with oneRule only 17 is left.
    keep([target], ({ activeLimits = [] }) => ({
      activeLimits: [
        ...activeLimits.filter(known => !sameBytes(known.mac, mac) || (!oneRule && known.type !== type)),
        rule,
      ],
    }));
  }
}

/** The unit in the high nibble of the type has to fit; callers pass another kind of window than the stored one. */
const deleteLimits = (targets: readonly Target[], sensor: Address, type: number) =>
  keep(targets, ({ activeLimits = [] }) => ({
    activeLimits: activeLimits.filter(known => known.type >> 4 !== type >> 4 || !sameBytes(known.mac, sensor)),
  }));

export const sensors = {
  sensorSettingGet: (address, unit, property) => reportSensor(unitsAt(address, unit), property),
  sensorSettingSensitivitySet: (address, unit, property, value) =>
    reportSensor(setSensor(unitsAt(address, unit), property, { sensitivity: word(value) }), property),
  sensorSettingSensitivitySetGroup: (group, property, value) =>
    void setSensor(unitsIn(group), property, { sensitivity: word(value) }),
  sensorSettingOnoffSet: (address, unit, property, on) =>
    reportSensor(setSensor(unitsAt(address, unit), property, { onoff: Number(on) }), property),
  sensorSettingOnoffSetGroup: (group, property, on) => void setSensor(unitsIn(group), property, { onoff: Number(on) }),
  // Sets both values in one write and, unlike the two single writes above, sends no report.
  sensorSettingSet: (address, unit, property, on, value) =>
    void setSensor(unitsAt(address, unit), property, { onoff: Number(on), sensitivity: word(value) }),
  sensorSettingSetGroup: (group, property, on, value) =>
    void setSensor(unitsIn(group), property, { onoff: Number(on), sensitivity: word(value) }),
  // The same daylight is given whatever property is asked for, low byte first: 320 becomes [64,
  // 1].
  sensorDataGet(address, unit, sensorProperty) {
    for (const { node } of unitsAt(address, unit)) {
      answer(node, 'onSensorDataReceived', { sensorProperty, data: u16(DAYLIGHT) });
    }
  },

  sensorMotionStepSettingGet: (address, unit) => reportMotionStep(unitsAt(address, unit)),
  sensorMotionStepSettingGetGroup: group => reportMotionStep(unitsIn(group)),
  // The new record doesn't build on the old one, so a step has to bring all ten values.
  sensorMotionStepSettingSet: (address, unit, ...step) =>
    reportMotionStep(keep(unitsAt(address, unit), () => ({ motionStep: motionStepRecord(step) }))),
  sensorMotionStepSettingSetGroup: (group, ...step) =>
    void keep(unitsIn(group), () => ({ motionStep: motionStepRecord(step) })),

  sensorMotionActiveLimitGet(address, unit) {
    for (const { node, unit: lamp } of unitsAt(address, unit)) {
      // With oneRule the rules of all units of the device are gathered, whichever unit was asked;
      // otherwise only those of the unit itself.
      const limits = (productOf(node).oneRule ? node.units : [lamp]).flatMap(
        ({ settings }) => settings.activeLimits ?? [],
      );
      // Without rules the answer still goes out, with the refusing status and an empty list.
      answer(node, 'onSensorMotionActiveLimit', { status: statusOf(limits.length > 0), limits });
    }
  },
  sensorMotionActiveLimitAdd: (address, unit, ...limit) => addLimit(unitsAt(address, unit), limit),
  sensorMotionActiveLimitAddGroup: (group, ...limit) => addLimit(unitsIn(group), limit),
  // Only the part of the type above its low four bits is compared: 3 also removes a rule of type
  // 1, but leaves one of type 17.
  sensorMotionActiveLimitDel: (address, unit, sensor, type) => void deleteLimits(unitsAt(address, unit), sensor, type),
  sensorMotionActiveLimitDelGroup: (group, sensor, type) => void deleteLimits(unitsIn(group), sensor, type),

  clientControlTargetGet(address, unit) {
    for (const { node, unit: sensor } of unitsAt(address, unit)) {
      const { target = noTarget } = sensor.settings;
      // The status depends on the bytes alone: if all are zero, as in the default, it is the
      // refusing one, whatever the controlType.
      answer(node, 'onClientControlTargetStatus', { status: statusOf(target.controlTarget.some(Boolean)), ...target });
    }
  },
  clientControlTargetSet(address, unit, kind, bytes) {
    const target = { controlType: byte(kind), controlTarget: toBytes(bytes) };
    // For a remote the same message names its room
    const isCleared = (node: Node) => productOf(node).appearance === SENSOR && !target.controlTarget.some(Boolean);
    for (const sensor of unitsAt(address, unit)) {
      // An undefined target overwrites the stored one in the merge, so the next read falls back to
      // noTarget. Products other than sensors keep the zero bytes together with the kind that was
      // sent.
      keep([sensor], () => ({ target: isCleared(sensor.node) ? undefined : target }));
    }
  },
} satisfies Partial<MeshModule>;
