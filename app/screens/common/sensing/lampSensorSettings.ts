import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { MotionSteps } from '../../../mesh/settings/motionSteps';
import type { LampSetting } from '../writes/giveLamps';
import { type Sensing, sensorExchange, stepsWrite } from './lampSensorWrites';
import { percentOf, type Steps, word } from './sensorCodec';
import { unitOrGroup } from './unitOrGroup';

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
