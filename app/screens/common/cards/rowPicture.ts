import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { CurtainIconUtil } from '../../../core/theme/CurtainIconUtil';
import { DeviceIconUtil } from '../../../core/theme/DeviceIconUtil';
import { LampIconUtil } from '../../../core/theme/LampIconUtil';
import type { PictureName } from '../../../core/theme/pictures';

const { getSwitchLayout, SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2 } = DeviceFunctionByPidCidUtil;

export const lampPicture = (row: ControlRow): PictureName =>
  isOffline(row) ? 'LAMP_OFFLINE' : LampIconUtil.initLampImg(row);

export const curtainPicture = ({ pid, cid, level }: ControlRow) => CurtainIconUtil.initImg(pid, level, cid);

/** The picture of a panel, a remote or a sensor; a product with an unknown number of keys has none. */
export const panelPicture = (row: ControlRow): PictureName | undefined =>
  [SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2].includes(getSwitchLayout(row.pid, row.cid))
    ? 'SHEBEI_ICON_YKQ1'
    : DeviceIconUtil.initImg(row);
