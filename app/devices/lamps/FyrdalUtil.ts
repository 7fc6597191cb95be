import { constant } from '../../core/constant';
import { toDevice, toGroup } from '../../mesh/delivery';
import { delaySteps } from '../../mesh/scenes';
import { type ControlId, getvAddr } from '../../mesh/units/lookups';
import { ZiRuzUdi } from '../../platform/mesh';

const FYRDAL_SCENE_MODE_SET = 92;

/** Of the modes of a scene's member, those up to this one are plain white light; the programs count on from it. */
export const LAST_WHITE_MODE = 6;
/** In place of a profile function: the scene starts a program. */
const PROGRAM = 0x8000;

/** The programs that desk lamps play by themselves. */
export const FyrdalUtil = {
  /** Starts program 1, 2 or 3. */
  setSceneMode(isGroup: boolean, target: ControlId, unit: number, mode: number) {
    const message = [FYRDAL_SCENE_MODE_SET, mode];
    const op = constant.VENDOR_OP_UMBRIX;
    if (isGroup) toGroup(target, id => ZiRuzUdi.vendorSendGroup(id, op, message));
    else toDevice(String(target), address => ZiRuzUdi.vendorSend(address, unit, op, message), getvAddr);
  },

  /** Has a unit, or the units of a group, store a scene that starts the program of mode 7, 8 or 9; times in ms. */
  sceneAddModeFyrdal(
    isGroup: boolean,
    btAddr: string,
    unit: number,
    groupId: ControlId,
    mode: number,
    sceneId: number | string,
    transitionTime: number,
    delayTime: number,
  ) {
    const program = [Math.trunc(mode) - LAST_WHITE_MODE, 0, 0, 0, 0, 0];
    const scene = [Number(sceneId), PROGRAM, program, transitionTime, delaySteps(delayTime)] as const;
    if (isGroup) toGroup(groupId, id => ZiRuzUdi.sceneAddWithParameterGroup(id, ...scene, constant.ACK_TYPE_NONE));
    else toDevice(btAddr, address => ZiRuzUdi.sceneAddWithParameter(address, unit, ...scene, constant.ACK_TYPE_REMOTE));
  },
};
