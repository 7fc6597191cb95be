import { constant } from '../../../core/constant';
import { VovirodUtil } from '../../../devices/lamps/VovirodUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText, SunTimes } from '../../../platform/mesh/contract';
import { allDay, type DayPeriod } from '../../common/period/period';
import { unitOrGroup } from '../../common/sensing/unitOrGroup';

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

const UNUSED_LIGHT: LightSensing = { isTicked: false, level: 0, temperature: 0, time: 0, finalLevel: 0 };

/** So long the lights take to reach the levels that are to be measured, in ms. */
const BEFORE_MEASURING = 1000;

/** On its way to the final level a light passes half of its first one. */
export const dimsInOrder = ({ isTicked, level, finalLevel }: LightSensing) =>
  !isTicked || finalLevel < Math.trunc(level / 2);

function writeLight(btAddr: AddressText, unitIndex: number, sensing: DeskSensing, sunTimes: SunTimes) {
  const light = sensing.lights[unitIndex];
  const { isTicked, time, level, temperature, finalLevel } = light.isTicked ? light : UNUSED_LIGHT;
  VovirodUtil.sensorSetTimeAndLevelByFyrdal(
    btAddr,
    unitIndex,
    isTicked && sensing.isMotionSensor,
    time,
    ZQ_PROFILE_FUNCTION_ID_CTL,
    level,
    temperature,
    finalLevel,
    sensing.interval,
  );
  const unit = unitOrGroup({ controlId: btAddr, index: unitIndex, isGroup: false });
  // Desk lamps are told the type 0, whichever rule they have.
  if (!isTicked) return unit.deleteRule({ btAddr, unitIndex: UNIT0 }, { period: allDay });
  unit.addRule({ btAddr, unitIndex }, { period: sensing.period, luxLimit: 0 });
  unit.setSunTimes(sunTimes);
}

/** The lamp takes for its limit what it measures while the ticked lights shine as they do at motion. */
function measureLimit(btAddr: AddressText, lights: readonly LightSensing[]) {
  const ticked = [...lights.entries()].filter(([, light]) => light.isTicked);
  for (const [unit, { level }] of ticked) VovirodUtil.setFyrdallevel(btAddr, unit, level);
  const other = lights.findIndex(light => !light.isTicked);
  if (ticked.length > 0 && other >= 0) MeshUtil.onOff(btAddr, other, false);
  // The screen has closed by then.
  setTimeout(() => VovirodUtil.setFyrdalLux(btAddr), BEFORE_MEASURING);
}

/** Writes everything in one burst. */
export function writeSensing(btAddr: AddressText, sensing: DeskSensing, sunTimes: SunTimes) {
  for (const unit of sensing.lights.keys()) writeLight(btAddr, unit, sensing, sunTimes);
  VovirodUtil.sensorSettingOnOffByFyrdal(btAddr, UNIT0, sensing.isLightSensor, SENSOR_PROPERTY_LUMINANCE);
  VovirodUtil.sensorSettingOnOffByFyrdal(btAddr, UNIT0, sensing.isMotionSensor, SENSOR_PROPERTY_MOTION);
  if (sensing.isLightSensor) measureLimit(btAddr, sensing.lights);
}
