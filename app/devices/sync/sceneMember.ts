import { constant } from '../../core/constant';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import type { SceneEntry, SceneItem } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';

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

/** A scene that devices hold and the home doesn't know. */
export const newScene = (sceneId: number, item: SceneItem[], sort: number): SceneEntry => ({
  sceneId,
  name: I18n.t('scene_txt') + sceneId,
  icon: 0,
  sort,
  item,
});
