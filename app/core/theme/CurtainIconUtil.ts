import { DeviceFunctionByPidCidUtil } from '../products/DeviceFunctionByPidCidUtil';
import type { PictureName } from './pictures';

type Id = number | undefined;

/** Curtains that open to the sides; all others, such as blinds, go up and down. */
const opensSideways = (pid: Id, cid: Id) =>
  DeviceFunctionByPidCidUtil.isCurtain1(pid, cid) || DeviceFunctionByPidCidUtil.isSulmaCurtain(pid, cid);

/** Pictures of curtains and of the buttons that move them. */
export const CurtainIconUtil = {
  initOnImg: (pid: Id, cid: Id): PictureName =>
    opensSideways(pid, cid) ? 'CONTROL_CURTAIN_ICON_ON' : 'CONTROL_CURTAIN_ICON_UP',

  initOffImg: (pid: Id, cid: Id): PictureName =>
    opensSideways(pid, cid) ? 'CONTROL_CURTAIN_ICON_OFF' : 'CONTROL_CURTAIN_ICON_DOWN',

  /** At level 0 the curtain is closed. */
  initImg(pid: Id, level: number, cid: Id): PictureName {
    if (opensSideways(pid, cid)) return level === 0 ? 'CURTAIN_ICON_CLOSE' : 'CURTAIN_ICON';
    return level === 0 ? 'CURTAIN1_ICON_CLOSE' : 'CURTAIN1_ICON';
  },
};
