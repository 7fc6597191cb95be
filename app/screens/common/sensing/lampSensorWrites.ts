import { constant } from '../../../core/constant';
import { heldWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { type MotionSteps, ON_MOTION } from '../../../mesh/settings/motionSteps';
import type { AddressText, MeshEvents } from '../../../platform/mesh/contract';
import { type Driven, NO_LIGHT, readSteps, type Steps, word } from './sensorCodec';
import { unitOrGroup } from './unitOrGroup';

export type Sensing = Partial<Pick<MeshEvents['onSensorSettingChanged'], 'onoff' | 'sensitivity'>>;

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
  ack: constant.ACK_TYPE_NONE,
});
