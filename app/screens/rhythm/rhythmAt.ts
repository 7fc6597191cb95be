import type { Target } from '../../core/screen/routeTypes';
import { confirm, deviceWrite, pause, verdictOf, type Write } from '../../devices/confirmed';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { AddressText, SunTimes } from '../../platform/mesh/contract';
import { lampAt } from '../colour/lamp';
import type { LampSetting } from '../common/writes/giveLamps';

/** A rhythm as it is sent: each point is the JSON text of an `AstroPoint`. */
export type SentRhythm = { isOn: boolean; sunTimes: SunTimes; astroList: readonly string[] };

/** The light of a unit, a group or a room while its rhythm is edited. */
export function rhythmAt({ controlId, unitIndex, isGroup }: Target) {
  const btAddr = String(controlId);
  const { level, warmth: light } = lampAt({ controlId, unitIndex, isGroup });
  return {
    level,
    light,
    fastRun: (isOn: boolean) =>
      isGroup
        ? MeshUtil.dynamicFastGroupSet(controlId, Number(isOn))
        : MeshUtil.dynamicFastSet(btAddr, unitIndex, Number(isOn)),
  };
}

/**
 * A lamp's answers don't tell all of its rhythm: it is told it singly even when its group has heard it. Some lamps need a
 * `moment` before the points, in ms.
 */
export function rhythmSetting({ isOn, sunTimes, astroList }: SentRhythm, { hasPoints = isOn, moment = 0 } = {}) {
  const inTurn = (turn: Write, points: Write) => {
    const rest = moment > 0 ? [pause(moment)] : [];
    return hasPoints ? [turn, ...rest, points] : [turn];
  };
  const answered = (btAddr: AddressText, name: 'onDynamicStatus' | 'onAstroRegStatus', send: () => void) =>
    deviceWrite(btAddr, send, name, ({ status }) => verdictOf(status));
  return {
    isFor: ({ isCtl }) => isCtl,
    tellGroup(id) {
      const turn = { send: () => MeshUtil.rhythmGroupSet(id, Number(isOn), ...sunTimes) };
      return confirm(inTurn(turn, { send: () => MeshUtil.astroRegGroupSet(id, astroList) }));
    },
    writesOf: (btAddr, unit) =>
      inTurn(
        answered(btAddr, 'onDynamicStatus', () => MeshUtil.rhythmSet(btAddr, unit, Number(isOn), ...sunTimes)),
        answered(btAddr, 'onAstroRegStatus', () => MeshUtil.astroRegSet(btAddr, unit, astroList)),
      ),
  } satisfies LampSetting;
}
