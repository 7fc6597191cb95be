import type { Target } from '../../core/screen/routeTypes';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { SunTimes } from '../../platform/mesh/contract';

/** What one unit is told about its rhythm, and in the same words a group or room. */
export function rhythmAt({ controlId, unitIndex, isGroup }: Target) {
  const btAddr = String(controlId);
  return isGroup
    ? {
        turn: (isOn: boolean, times: SunTimes) => MeshUtil.rhythmGroupSet(controlId, Number(isOn), ...times),
        points: (texts: readonly string[]) => MeshUtil.astroRegGroupSet(controlId, texts),
        fastRun: (isOn: boolean) => MeshUtil.dynamicFastGroupSet(controlId, Number(isOn)),
        level: (level: number, type: number) => MeshUtil.levelGroup(controlId, level, type),
        light: (level: number, temp: number, type: number) => MeshUtil.temperatureGroup(controlId, level, temp, type),
      }
    : {
        turn: (isOn: boolean, times: SunTimes) => MeshUtil.rhythmSet(btAddr, unitIndex, Number(isOn), ...times),
        points: (texts: readonly string[]) => MeshUtil.astroRegSet(btAddr, unitIndex, texts),
        fastRun: (isOn: boolean) => MeshUtil.dynamicFastSet(btAddr, unitIndex, Number(isOn)),
        level: (level: number, type: number) => MeshUtil.level(btAddr, unitIndex, level, type),
        light: (level: number, temp: number, type: number) =>
          MeshUtil.temperature(btAddr, unitIndex, level, temp, type),
      };
}
