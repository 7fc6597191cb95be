import { constant } from '../core/constant';
import type { ControlRow } from '../core/home/deviceTypes';
import { isWholeHome } from '../core/home/rooms';
import { MeshUtil } from '../mesh/MeshUtil';
import { BLADES } from './CurtainUtil';
import { command, type Look, type Send, sending, type Target } from './expectedState';
import { lookAt } from './rowControl';

/** A curtain, or those of a group or room. */
export type Curtains = Pick<ControlRow, 'controlId' | 'index' | 'isGroup'>;

/** In a room that they share with lamps, curtains are told one by one: the lamps would obey a group as well. */
function targetsOf({ controlId, index, isGroup }: Curtains): Target[] {
  const roomId = Number(controlId);
  if (!isGroup || roomId >= constant.LIGHT_GROUP_NUM) return [{ controlId, index, isGroup }];
  return constant.ALL_DEVICES_UNITS.filter(
    ({ apperanceType, group }) =>
      apperanceType === constant.CURTAIN_TYPE && (isWholeHome(roomId) || group.includes(roomId)),
  ).map(unit => ({ controlId: unit.controlId, index: unit.index, isGroup: false }));
}

const sendPosition = sending(MeshUtil.level, MeshUtil.levelGroupCurtain);
// A curtain is drawn and stopped as a whole.
const sendDraw = sending(
  (btAddr, _, isOpen: boolean) => MeshUtil.curtainDraw(btAddr, isOpen),
  MeshUtil.curtainGroupDraw,
);
const sendStop = sending(MeshUtil.curtainStop, MeshUtil.curtainGroupStop);

function tell(curtains: Curtains, look: Look, send: Send) {
  for (const target of targetsOf(curtains)) command(target, look, send);
}

/** 100 % is open. */
export const moveCurtain = (curtains: Curtains, percent: number) =>
  tell(curtains, lookAt(percent), sendPosition(percent, 1));

/** Opens or closes it as far as it goes. */
export const drawCurtain = (curtains: Curtains, isOpen: boolean) =>
  tell(curtains, lookAt(isOpen ? 100 : 0), sendDraw(isOpen));

/** From then on it counts as where it is. */
export const stopCurtain = (curtains: Curtains) => tell(curtains, {}, sendStop());

/** In percent of their way. Those of a group don't turn together. */
export const turnBlades = (curtain: Curtains, angle: number) =>
  tell(curtain, { angle }, ({ controlId }) => MeshUtil.level(String(controlId), BLADES, angle, 1));
