import { constant } from '../../core/constant';
import { toDevice, toGroup } from '../../mesh/delivery';
import { type ControlId, getvAddr } from '../../mesh/units/lookups';
import { ZiRuzUdi } from '../../platform/mesh';

const FYRDAL_SCENE_MODE_SET = 92;

/** The programs that desk lamps play by themselves. */
export const FyrdalUtil = {
  /** Starts program 1, 2 or 3. */
  setSceneMode(isGroup: boolean, target: ControlId, unit: number, mode: number) {
    const message = [FYRDAL_SCENE_MODE_SET, mode];
    const op = constant.VENDOR_OP_UMBRIX;
    if (isGroup) toGroup(target, id => ZiRuzUdi.vendorSendGroup(id, op, message));
    else toDevice(String(target), address => ZiRuzUdi.vendorSend(address, unit, op, message), getvAddr);
  },
};
