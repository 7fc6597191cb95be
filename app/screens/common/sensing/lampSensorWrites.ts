import { deviceWrite, type Write } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText, MeshEvents } from '../../../platform/mesh/contract';
import { type Driven, type Steps, word } from './sensorCodec';
import { stepsWrite, stepWrite } from './sensorWrites';
import { unitOrGroup } from './unitOrGroup';

type Told = MeshEvents['onSensorSettingChanged'];
type DayPlan = Parameters<ReturnType<typeof unitOrGroup>['setDayPlan']>[0];

/** Sends something about a lamp's sensor, if only a question, and has the lamp tell what it is set to then. */
export function sensorExchange(
  { btAddr, unitIndex }: { btAddr: AddressText; unitIndex: number },
  property: number,
  values: Partial<Pick<Told, 'onoff' | 'sensitivity'>> = {},
  send?: () => void,
) {
  const isHeldBy = (told: Told) =>
    Object.entries(values).every(([name, value]) => word(told[name as keyof typeof values]) === word(value));
  return deviceWrite(
    btAddr,
    () => {
      send?.();
      MeshUtil.zeltoSensitivityGet(btAddr, unitIndex, property);
    },
    'onSensorSettingChanged',
    told => told.sensorProperty === property && isHeldBy(told),
  );
}

/** The sensor that is built into a lamp, as writes that the lamp confirms. A group hears each once. */
export function lampSensorWrites(lamps: Driven) {
  const told = unitOrGroup(lamps);
  const unit = { btAddr: String(lamps.controlId), unitIndex: lamps.index };
  const write = (send: () => void, toUnit: () => Write): Write => (lamps.isGroup ? { send } : toUnit());
  const sensorWrite = (property: number, values: Partial<Pick<Told, 'onoff' | 'sensitivity'>>, send: () => void) =>
    write(send, () => sensorExchange(unit, property, values, send));

  return {
    setSensing: (property: number, isOn: boolean) =>
      sensorWrite(property, { onoff: Number(isOn) }, () => told.setSensing(property, isOn)),
    setSensitivity: (property: number, sensitivity: number) =>
      sensorWrite(property, { sensitivity }, () => told.setSensitivity(property, sensitivity)),
    setSensor: (property: number, isOn: boolean, sensitivity: number) =>
      sensorWrite(property, { onoff: Number(isOn), sensitivity }, () => told.setSensor(property, isOn, sensitivity)),
    setSteps: (steps: Steps) =>
      write(
        () => told.setSteps(steps),
        () => stepsWrite(lamps, steps),
      ),
    setDayPlan(plan: DayPlan) {
      const { enable, step1Time, func: funcion, step1Level, offDuration } = plan;
      const send = () => told.setDayPlan(plan);
      return write(send, () => stepWrite(lamps, send, { enable, step1Time, funcion, step1Level, offDuration }));
    },
  };
}
