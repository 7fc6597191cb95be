/*
 * Lists the writes that bring a config to its target: range, photocell, motion sensor, then day
 * plan. Nothing is sent while the list is built for a group's range, whose write holds a function
 * to be called later.
 */
import { constant } from '../../../core/constant';
import type { OrvineSensorConfig } from '../../../core/screen/routeTypes';
import type { Write } from '../../../devices/confirmed';
import { lampSensorWrites } from '../../../screens/common/sensing/lampSensorWrites';
import type { Driven } from '../../../screens/common/sensing/sensorCodec';
import { unitOrGroup } from '../../../screens/common/sensing/unitOrGroup';
import { rangeWrite } from '../../../screens/common/settings/lampWrites';

/**
 * A group's write has just a `send`, while a single lamp goes through `rangeWrite`, which takes
 * its id as text and its index.
 */
function maximumWrite(target: Driven, max: number): Write {
  if (target.isGroup) return { send: () => unitOrGroup(target).setRange(0, max) };
  return rangeWrite(String(target.controlId), target.index, { min: 0, max });
}

/** Gives a lamp, a group or a room its settings. What nobody knows stays as it is in the lamps. */
export function configWrites(target: Driven, config: OrvineSensorConfig): Write[] {
  const { maxBrightness, photoFlag, motionFlag, luminanceSensitivity, motionSensitivity } = config;
  const lamps = lampSensorWrites(target);
  const writes: Write[] = [];
  if (maxBrightness !== undefined) writes.push(maximumWrite(target, maxBrightness));
  if (photoFlag !== undefined) {
    writes.push(lamps.setSensor(constant.SENSOR_PROPERTY_LUMINANCE, photoFlag, luminanceSensitivity));
  }
  if (motionFlag !== undefined) {
    writes.push(lamps.setSensor(constant.SENSOR_PROPERTY_MOTION, motionFlag, motionSensitivity));
  }
  // With `photoFlag` false and `motionFlag` undefined the list holds one write, the photocell's,
  // and no plan.
  if (photoFlag || motionFlag) writes.push(lamps.setDayPlan(config));
  return writes;
}
