import type { Target } from '../../core/screen/routeTypes';
import { deviceWrite, pause, verdictOf, type Write } from '../../devices/confirmed';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { SunTimes } from '../../platform/mesh/contract';
import { lampAt } from '../colour/lamp';

/** A rhythm as it is sent: each point is the JSON text of an `AstroPoint`. */
export type SentRhythm = { isOn: boolean; sunTimes: SunTimes; astroList: readonly string[] };

/** What one unit is told about its rhythm, and in the same words a group or room. */
export function rhythmAt({ controlId, unitIndex, isGroup }: Target) {
  const btAddr = String(controlId);
  const target = isGroup
    ? {
        turn: (isOn: boolean, times: SunTimes) => MeshUtil.rhythmGroupSet(controlId, Number(isOn), ...times),
        points: (texts: readonly string[]) => MeshUtil.astroRegGroupSet(controlId, texts),
        fastRun: (isOn: boolean) => MeshUtil.dynamicFastGroupSet(controlId, Number(isOn)),
      }
    : {
        turn: (isOn: boolean, times: SunTimes) => MeshUtil.rhythmSet(btAddr, unitIndex, Number(isOn), ...times),
        points: (texts: readonly string[]) => MeshUtil.astroRegSet(btAddr, unitIndex, texts),
        fastRun: (isOn: boolean) => MeshUtil.dynamicFastSet(btAddr, unitIndex, Number(isOn)),
      };
  const { level, warmth: light } = lampAt({ controlId, unitIndex, isGroup });

  /** Only a single lamp answers. */
  const write = (name: 'onDynamicStatus' | 'onAstroRegStatus', send: () => void): Write =>
    isGroup ? { send } : deviceWrite(btAddr, send, name, ({ status }) => verdictOf(status));

  return {
    fastRun: target.fastRun,
    level,
    light,
    /** Some lamps need a moment between the two, in ms. */
    writes: ({ isOn, sunTimes, astroList }: SentRhythm, { hasPoints = isOn, moment = 0 } = {}): Write[] => [
      write('onDynamicStatus', () => target.turn(isOn, sunTimes)),
      ...(hasPoints && moment > 0 ? [pause(moment)] : []),
      ...(hasPoints ? [write('onAstroRegStatus', () => target.points(astroList))] : []),
    ],
  };
}
