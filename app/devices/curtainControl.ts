import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import type { ControlRow } from '../core/home/deviceTypes';
import { MeshUtil } from '../mesh/MeshUtil';

/** A curtain, or those of a group or room. */
export type Curtains = Pick<ControlRow, 'controlId' | 'index' | 'isGroup'>;

/** 100 % is open. */
export function moveCurtain({ controlId, index, isGroup }: Curtains, percent: number) {
  if (isGroup) MeshUtil.levelGroupCurtain(controlId, percent, 1);
  else MeshUtil.level(String(controlId), index, percent, 1);
}

/** Opens or closes it as far as it goes. The first unit is the curtain; a second one turns its blades. */
export function drawCurtain({ controlId, isGroup }: Curtains, isOpen: boolean) {
  const percent = isOpen ? 100 : 0;
  if (isGroup) MeshUtil.levelGroup(controlId, percent, 0);
  else MeshUtil.level(String(controlId), 0, percent, 0);
  // It went out like a value of a slider that goes on moving, but there is no slider.
  constant.SLIDER_IS_MOVE = false;
  if (isDemo()) MeshUtil.getAllDevices();
}

export function stopCurtain({ controlId, isGroup }: Curtains) {
  if (isGroup) MeshUtil.curtainGroupStop(controlId);
  else MeshUtil.curtainStop(String(controlId));
}
