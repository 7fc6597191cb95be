import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { groupRow } from '../../../mesh/units/rows';

/** A scene in a sensor's list of targets, where it stands alone. Only its kind tells it from a group. */
export const sceneTarget = (sceneId: number, name: string): ControlRow => ({
  ...groupRow(sceneId, name, true),
  apperanceType: constant.SCENE_TYPE,
});

export const isSceneTarget = ({ apperanceType }: { apperanceType?: string }) => apperanceType === constant.SCENE_TYPE;
