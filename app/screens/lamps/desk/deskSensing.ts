import { constant } from '../../../core/constant';
import type { Write } from '../../../devices/confirmed';
import { deskSteps, VovirodUtil } from '../../../devices/lamps/VovirodUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText, SunTimes } from '../../../platform/mesh/contract';
import type { DayPeriod } from '../../common/period/period';
import type { Step } from '../../common/reading/DeviceValues';
import { sensorExchange, stepsWrite } from '../../common/sensing/lampSensorWrites';
import { ruleWrite, when } from '../../common/sensing/sensorWrites';
import { unitOrGroup } from '../../common/sensing/unitOrGroup';
import { take } from '../../common/writes/writeAll';

const { UNIT0, SENSOR_PROPERTY_LUMINANCE, SENSOR_PROPERTY_MOTION, ZQ_PROFILE_FUNCTION_ID_CTL } = constant;

/** What the up light or the down light does. Levels and colour temperature in percent. */
export type LightSensing = {
  /** Motion drives it. */
  isTicked: boolean;
  level: number;
  temperature: number;
  /** Seconds for which it holds that light. */
  time: number;
  /** When nobody is there. */
  finalLevel: number;
};

/** What holds for both lights. */
export type LampSensing = {
  isLightSensor: boolean;
  isMotionSensor: boolean;
  /** Seconds for which a lamp that has gone out ignores motion. */
  interval: number;
  period: DayPeriod;
};

export type DeskSensing = LampSensing & { lights: readonly LightSensing[] };

type OfUnit<Unit extends 0 | 1> = { [Name in keyof LightSensing as `${Name}${Unit}`]: LightSensing[Name] };

/** The same as single values; those of the lights end in the index of their unit. */
export type DeskValues = LampSensing & OfUnit<0> & OfUnit<1>;

export const ofUnit = (unit: number, light: Partial<LightSensing>): Partial<DeskValues> =>
  Object.fromEntries(Object.entries(light).map(([name, value]) => [`${name}${unit}`, value]));

const UNUSED_LIGHT: LightSensing = { isTicked: false, level: 0, temperature: 0, time: 0, finalLevel: 0 };

/** Travel with the values of either light. */
const OF_BOTH = ['isMotionSensor', 'interval'] as const;

export const lightOf = (values: DeskValues, unit: 0 | 1): LightSensing => ({
  isTicked: values[`isTicked${unit}`],
  level: values[`level${unit}`],
  temperature: values[`temperature${unit}`],
  time: values[`time${unit}`],
  finalLevel: values[`finalLevel${unit}`],
});

/** So long the lights take to reach the levels that are to be measured, in ms. */
const BEFORE_MEASURING = 1000;

/** On its way to the final level a light passes half of its first one. */
export const dimsInOrder = ({ isTicked, level, finalLevel }: LightSensing) =>
  !isTicked || finalLevel < Math.trunc(level / 2);

function stepsOf(btAddr: AddressText, unitIndex: number, sensing: DeskSensing) {
  const { lights, isMotionSensor, interval } = sensing;
  const { isTicked, time, level, temperature, finalLevel } = lights[unitIndex].isTicked
    ? lights[unitIndex]
    : UNUSED_LIGHT;
  const isOn = isTicked && isMotionSensor;
  const light = { func: ZQ_PROFILE_FUNCTION_ID_CTL, level, para: temperature, finalLevel };
  const steps = deskSteps({ isOn, step1Time: time, ...light, offDuration: interval });
  return stepsWrite({ controlId: btAddr, index: unitIndex, isGroup: false }, steps);
}

function ruleOf(btAddr: AddressText, unitIndex: number, { lights, period }: DeskSensing, sunTimes: SunTimes): Write[] {
  const unit = { controlId: btAddr, index: unitIndex, isGroup: false };
  const sensor = { btAddr, unitIndex };
  if (!lights[unitIndex].isTicked) return [ruleWrite(unit, sensor)];
  return [ruleWrite(unit, sensor, { period, luxLimit: 0 }), { send: () => unitOrGroup(unit).setSunTimes(sunTimes) }];
}

const switchOf = (btAddr: AddressText, property: number, isOn: boolean) =>
  sensorExchange({ btAddr, unitIndex: UNIT0 }, property, { onoff: Number(isOn) }, () =>
    VovirodUtil.sensorSettingOnOffByFyrdal(btAddr, UNIT0, isOn, property),
  );

/** The lamp takes for its limit what it measures while the ticked lights shine as they do at motion. */
function measureLimit(btAddr: AddressText, lights: readonly LightSensing[]) {
  const ticked = [...lights.entries()].filter(([, light]) => light.isTicked);
  for (const [unit, { level }] of ticked) VovirodUtil.setFyrdallevel(btAddr, unit, level);
  const other = lights.findIndex(light => !light.isTicked);
  if (ticked.length > 0 && other >= 0) MeshUtil.onOff(btAddr, other, false);
  // The screen has closed by then.
  setTimeout(() => VovirodUtil.setFyrdalLux(btAddr), BEFORE_MEASURING);
}

/** What the lamp has to be told. One message holds several values, so all of them have to be known. */
export function stepsToSave(btAddr: AddressText, sensing: DeskSensing, sunTimes: SunTimes): Step<DeskValues>[] {
  const { isLightSensor, isMotionSensor, lights } = sensing;
  const step = (of: Step<DeskValues>['of'], ...writes: Write[]) => ({ of, write: () => take(...writes) });
  const ofLight = (unit: 0 | 1) => [
    step(
      [`isTicked${unit}`, `level${unit}`, `temperature${unit}`, `time${unit}`, `finalLevel${unit}`, ...OF_BOTH],
      stepsOf(btAddr, unit, sensing),
    ),
    step([`isTicked${unit}`, 'period'], ...ruleOf(btAddr, unit, sensing, sunTimes)),
  ];
  return [
    ...ofLight(0),
    ...ofLight(1),
    step(['isLightSensor'], switchOf(btAddr, SENSOR_PROPERTY_LUMINANCE, isLightSensor)),
    step(['isMotionSensor'], switchOf(btAddr, SENSOR_PROPERTY_MOTION, isMotionSensor)),
    ...when(
      isLightSensor,
      // With every Save, also of nothing else.
      step([], { send: () => measureLimit(btAddr, lights) }),
    ),
  ];
}
