import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import type { ControlRow } from '../core/home/deviceTypes';
import { isWholeHome } from '../core/home/rooms';
import { MeshUtil } from '../mesh/MeshUtil';

/** A curtain, or those of a group or room. */
export type Curtains = Pick<ControlRow, 'controlId' | 'index' | 'isGroup'>;

type Target = { controlId: string; index: number; isGroup: false } | { controlId: number; isGroup: true };

/** In a room that they share with lamps, curtains are told one by one: the lamps would obey a group as well. */
function targetsOf({ controlId, index, isGroup }: Curtains): Target[] {
  if (!isGroup) return [{ controlId: String(controlId), index, isGroup }];
  const roomId = Number(controlId);
  if (roomId >= constant.LIGHT_GROUP_NUM || isDemo()) return [{ controlId: roomId, isGroup }];
  return constant.ALL_DEVICES_UNITS.filter(
    ({ apperanceType, group }) =>
      apperanceType === constant.CURTAIN_TYPE && (isWholeHome(roomId) || group.includes(roomId)),
  ).map(unit => ({ controlId: unit.controlId, index: unit.index, isGroup: false }));
}

/** 100 % is open. */
export function moveCurtain(curtains: Curtains, percent: number) {
  for (const target of targetsOf(curtains)) {
    if (target.isGroup) MeshUtil.levelGroupCurtain(target.controlId, percent, 1);
    else MeshUtil.level(target.controlId, target.index, percent, 1);
  }
}

/** Opens or closes it as far as it goes. */
export function drawCurtain(curtains: Curtains, isOpen: boolean) {
  for (const { controlId, isGroup } of targetsOf(curtains)) {
    if (isGroup) MeshUtil.curtainGroupDraw(controlId, isOpen);
    else MeshUtil.curtainDraw(controlId, isOpen);
  }
}

export function stopCurtain(curtains: Curtains) {
  for (const { controlId, isGroup } of targetsOf(curtains)) {
    if (isGroup) MeshUtil.curtainGroupStop(controlId);
    else MeshUtil.curtainStop(controlId);
  }
}
