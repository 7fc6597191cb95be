import { constant } from '../../../core/constant';
import { heldWrite, type Write } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { type MotionSteps, ON_MOTION } from '../../../mesh/settings/motionSteps';
import type { AddressText, MeshEvents } from '../../../platform/mesh/contract';
import { type Driven, NO_LIGHT, percentOf, readSteps, type Steps, word } from './sensorCodec';
import { unitOrGroup } from './unitOrGroup';

type Sensing = Partial<Pick<MeshEvents['onSensorSettingChanged'], 'onoff' | 'sensitivity'>>;

/**
 * Sends something about a sensor, if only a question, and has the device tell what it is set to then. `meaningOf` gives
 * what counts of a sensitivity.
 */
export function sensorExchange(
  { btAddr, unitIndex }: { btAddr: AddressText; unitIndex: number },
  property: number,
  values: Sensing = {},
  tell = () => {},
  meaningOf = word,
) {
  const names = Object.keys(values) as (keyof Sensing)[];
  const read = (told: Sensing) =>
    names.map(name => (name === 'sensitivity' ? meaningOf(Number(told.sensitivity)) : told[name]));
  return heldWrite(btAddr, read(values), {
    tell,
    ask: () => MeshUtil.zeltoSensitivityGet(btAddr, unitIndex, property),
    answer: 'onSensorSettingChanged',
    read: told => (told.sensorProperty === property ? read(told) : undefined),
  });
}

/** What a unit does at motion. `read` gives what means something, of the steps that are sent and that are told. */
export const stepsWrite = (unit: Driven, steps: Steps, read: (steps: MotionSteps) => object = readSteps) =>
  heldWrite(String(unit.controlId), read({ ...ON_MOTION, ...steps }), {
    tell: () => unitOrGroup(unit).setSteps(steps),
    ask: () => unitOrGroup(unit).askSteps(),
    answer: 'onSensorMotionStepSettingChanged',
    read: report => (report.unitIndex === unit.index ? read({ ...report, func: report.funcion }) : undefined),
  });

/** For units that are given their light by the sensor. Times in seconds. */
export const timesOnly = (enable: number, step1Time: number, offDuration: number): Steps => ({
  ...NO_LIGHT,
  ...{ enable, step1Time, offDuration },
});

const FIELDS = [
  ...(['enable', 'step1Time', 'func', 'step1Level', 'step1Para1', 'step1Para2'] as const),
  ...(['step2Time', 'step2Level', 'finalLevel', 'offDuration'] as const),
];

/** Some lamps pack a day of three periods into their steps. */
const readDayPlan = (steps: MotionSteps) => FIELDS.map(name => word(steps[name]));

/** The sensor that is built into a lamp, as writes that the lamp confirms. A group hears each once. */
export function lampSensorWrites(lamps: Driven) {
  const told = unitOrGroup(lamps);
  const unit = { btAddr: String(lamps.controlId), unitIndex: lamps.index };
  const sensorWrite = (property: number, values: Sensing, send: () => void, ofDaylight = word): Write => {
    const meaningOf = property === constant.SENSOR_PROPERTY_MOTION ? percentOf : ofDaylight;
    return lamps.isGroup ? { send } : sensorExchange(unit, property, values, send, meaningOf);
  };
  const steps = (values: Steps, read?: typeof readDayPlan): Write =>
    lamps.isGroup ? { send: () => told.setSteps(values) } : stepsWrite(lamps, values, read);

  return {
    setSensing: (property: number, isOn: boolean) =>
      sensorWrite(property, { onoff: Number(isOn) }, () => told.setSensing(property, isOn)),
    setSensitivity: (property: number, sensitivity: number) =>
      sensorWrite(property, { sensitivity }, () => told.setSensitivity(property, sensitivity)),
    setSensor: (property: number, isOn: boolean, sensitivity: number) =>
      sensorWrite(
        property,
        { onoff: Number(isOn), sensitivity },
        () => told.setSensor(property, isOn, sensitivity),
        // An upper limit in the other byte is never used
        limits => limits & 0xff,
      ),
    setSteps: (values: Steps) => steps(values),
    setDayPlan: (plan: MotionSteps) => steps(plan, readDayPlan),
  };
}
