import type { ControlRow } from '../core/home/deviceTypes';
import { MeshUtil } from '../mesh/MeshUtil';

/** A curtain, or those of a group or room. */
export type Curtains = Pick<ControlRow, 'controlId' | 'index' | 'isGroup'>;

/** 100 % is open. */
export function moveCurtain({ controlId, index, isGroup }: Curtains, percent: number) {
  if (isGroup) MeshUtil.levelGroupCurtain(controlId, percent, 1);
  else MeshUtil.level(String(controlId), index, percent, 1);
}

/** Opens or closes it as far as it goes. */
export function drawCurtain({ controlId, isGroup }: Curtains, isOpen: boolean) {
  if (isGroup) MeshUtil.curtainGroupDraw(controlId, isOpen);
  else MeshUtil.curtainDraw(String(controlId), isOpen);
}

export function stopCurtain({ controlId, isGroup }: Curtains) {
  if (isGroup) MeshUtil.curtainGroupStop(controlId);
  else MeshUtil.curtainStop(String(controlId));
}
