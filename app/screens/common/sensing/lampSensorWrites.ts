import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { heldWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { type MotionSteps, ON_MOTION } from '../../../mesh/settings/motionSteps';
import type { AddressText, MeshEvents } from '../../../platform/mesh/contract';
import type { LampSetting } from '../writes/giveLamps';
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
  ack: constant.ACK_TYPE_NONE,
});

const FIELDS = [
  ...(['enable', 'step1Time', 'func', 'step1Level', 'step1Para1', 'step1Para2'] as const),
  ...(['step2Time', 'step2Level', 'finalLevel', 'offDuration'] as const),
];

/** Some lamps pack a day of three periods into their steps. */
const readDayPlan = (steps: MotionSteps) => FIELDS.map(name => word(steps[name]));

export const hasSensor = ({ pid, cid }: ControlRow) => is.isLightWithSensor(pid, cid);

const group = (id: number) => unitOrGroup({ controlId: id, index: 0, isGroup: true });

function sensing(
  property: number,
  values: Sensing,
  send: (lamps: ReturnType<typeof unitOrGroup>) => void,
  ofDaylight = word,
): LampSetting {
  const meaningOf = property === constant.SENSOR_PROPERTY_MOTION ? percentOf : ofDaylight;
  return {
    isFor: hasSensor,
    tellGroup: id => send(group(id)),
    writesOf(btAddr, unitIndex) {
      const tell = () => send(unitOrGroup({ controlId: btAddr, index: unitIndex, isGroup: false }));
      return [sensorExchange({ btAddr, unitIndex }, property, values, tell, meaningOf)];
    },
  };
}

const steps = (values: Steps, read?: typeof readDayPlan): LampSetting => ({
  isFor: hasSensor,
  tellGroup: id => group(id).setSteps(values),
  writesOf: (btAddr, index) => [stepsWrite({ controlId: btAddr, index, isGroup: false }, values, read)],
});

/** The sensor that is built into a lamp. */
export const lampSensorSettings = {
  setSensing: (property: number, isOn: boolean) =>
    sensing(property, { onoff: Number(isOn) }, lamps => lamps.setSensing(property, isOn)),
  setSensitivity: (property: number, sensitivity: number) =>
    sensing(property, { sensitivity }, lamps => lamps.setSensitivity(property, sensitivity)),
  setSensor: (property: number, isOn: boolean, sensitivity: number) =>
    sensing(
      property,
      { onoff: Number(isOn), sensitivity },
      lamps => lamps.setSensor(property, isOn, sensitivity),
      // An upper limit in the other byte is never used
      limits => limits & 0xff,
    ),
  setSteps: (values: Steps) => steps(values),
  setDayPlan: (plan: MotionSteps) => steps(plan, readDayPlan),
};
