import { constant } from '../../core/constant';
import { toDevice } from '../../mesh/delivery';
import type { ControlId } from '../../mesh/units/lookups';
import { ZiRuzUdi } from '../../platform/mesh';

const { TRANSITION_TIME, DELAY, ACK_TYPE_NONE } = constant;

export const SceneRecallUtil = {
  /** Recalls a scene on one unit alone; groups have none of their own. */
  sceneWithBtAddr: (sceneId: number, btAddr: ControlId, unit: number) =>
    toDevice(String(btAddr), address =>
      ZiRuzUdi.sceneRecall(address, unit, sceneId, TRANSITION_TIME, DELAY, ACK_TYPE_NONE),
    ),
};
