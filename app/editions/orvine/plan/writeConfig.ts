import { constant } from '../../../core/constant';
import type { OrvineSensorConfig } from '../../../core/screen/routeTypes';
import type { Driven } from '../../../screens/common/sensing/sensorCodec';
import { unitOrGroup } from '../../../screens/common/sensing/unitOrGroup';

/** Gives a lamp, a group or a room its settings. What nobody knows stays as it is in the lamps. */
export function writeConfig(target: Driven, config: OrvineSensorConfig) {
  const { maxBrightness, photoFlag, motionFlag } = config;
  const lamps = unitOrGroup(target);
  if (maxBrightness !== undefined) lamps.setRange(0, maxBrightness);
  if (photoFlag !== undefined)
    lamps.setSensor(constant.SENSOR_PROPERTY_LUMINANCE, photoFlag, config.luminanceSensitivity);
  if (motionFlag !== undefined) lamps.setSensor(constant.SENSOR_PROPERTY_MOTION, motionFlag, config.motionSensitivity);
  if (photoFlag || motionFlag) lamps.setDayPlan(config);
}
