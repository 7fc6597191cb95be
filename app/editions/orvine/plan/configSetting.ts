/*
 * Turns a sensor config into settings for range, photocell, motion sensor and day plan, in that
 * order, and joins them with `allOf`. Parts that the config leaves undefined add nothing to the
 * list.
 */
import { constant } from '../../../core/constant';
import type { OrvineSensorConfig } from '../../../core/screen/routeTypes';
import { lampSensorSettings as lamps } from '../../../screens/common/sensing/lampSensorSettings';
import { rangeSetting } from '../../../screens/common/settings/lampWrites';
import { allOf } from '../../../screens/common/writes/giveLamps';

const { SENSOR_PROPERTY_LUMINANCE, SENSOR_PROPERTY_MOTION } = constant;

/** All that a lamp with a sensor is set to. What nobody knows stays as it is in the lamps. */
export function configSetting(config: OrvineSensorConfig) {
  const { maxBrightness, photoFlag, motionFlag, luminanceSensitivity, motionSensitivity } = config;
  const settings = [];
  if (maxBrightness !== undefined) settings.push(rangeSetting({ min: 0, max: maxBrightness }));
  // False differs from undefined here: false is still sent, to switch the photocell off.
  if (photoFlag !== undefined) {
    settings.push(lamps.setSensor(SENSOR_PROPERTY_LUMINANCE, photoFlag, luminanceSensitivity));
  }
  if (motionFlag !== undefined) settings.push(lamps.setSensor(SENSOR_PROPERTY_MOTION, motionFlag, motionSensitivity));
  // The plan goes along once at least one sensor is on. With both off or unknown it is left out.
  if (photoFlag || motionFlag) settings.push(lamps.setDayPlan(config));
  return allOf(settings);
}
