import { constant } from '../core/constant';
import type { DeviceUnit } from '../core/deviceTypes';
import type { SceneItem } from '../core/homeTypes';

/** A unit as a member of a scene, with the light that it takes there. */
export const sceneMember = (unit: DeviceUnit, name: string, light: Partial<SceneItem>): SceneItem => ({
  controlId: unit.controlId,
  index: unit.index,
  name,
  group: unit.group,
  apperanceType: unit.apperanceType,
  isGroup: false,
  isHsl: unit.isHsl,
  isCtl: unit.isCtl,
  isLevel: unit.isLevel,
  ...light,
});

/** The light that a unit shows now, as scenes keep it: the one of `temperature` and `hue` that doesn't apply is -1. */
export function presentLight({ onOff, level, temperature, hue, saturation, deltaUv, isHsl, functionId }: DeviceUnit) {
  const isColour = isHsl && functionId !== constant.ZQ_PROFILE_FUNCTION_ID_CTL;
  return { onOff, level, saturation, deltaUv, temperature: isColour ? -1 : temperature, hue: isColour ? hue : -1 };
}
