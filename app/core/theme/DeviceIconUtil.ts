import { constant } from '../constant';
import { DeviceFunctionByPidCidUtil } from '../products/DeviceFunctionByPidCidUtil';
import { CurtainIconUtil } from './CurtainIconUtil';
import { LampIconUtil, type LampLook } from './LampIconUtil';
import type { PictureName } from './pictures';

type DeviceLook = LampLook & { apperanceType: string; pid?: number; cid?: number };

/** By the number of keys. */
const panels: Record<number, PictureName | undefined> = {
  2: 'MBKG2_ICON',
  3: 'MBKG3_ICON',
  4: 'MBKG4_ICON',
  5: 'MBKG6_ICON',
  6: 'MBKG6_ICON',
  8: 'MBKG8_ICON',
  10: 'MBKG8_ICON',
};

const remotes: Record<string, PictureName | undefined> = {
  [DeviceFunctionByPidCidUtil.SWITCH4_LAYOUT1]: 'MBKG4_YKQ_ICON',
  [DeviceFunctionByPidCidUtil.SWITCH6_LAYOUT1]: 'SHEBEI_YKQ_ICON6',
};

export const DeviceIconUtil = {
  /** The picture of a unit or a group in a list; nothing for gateways, scenes and unknown panels. */
  initImg(row: DeviceLook): PictureName | undefined {
    const { apperanceType, isGroup, pid, cid } = row;
    switch (apperanceType) {
      case constant.LIGHT_TYPE:
        return LampIconUtil.initListImg(row);
      case constant.CURTAIN_TYPE:
        return isGroup ? 'HOME_ICON_CHUANG' : CurtainIconUtil.initImg(pid, 100, cid);
      case constant.SENSOR_TYPE:
        return 'DEVICE_CGQ_ICON';
      case constant.SWITCH_TYPE: {
        const { getSwitchButtons, getSwitchLayout } = DeviceFunctionByPidCidUtil;
        return remotes[getSwitchLayout(pid, cid)] ?? panels[getSwitchButtons(pid, cid)];
      }
    }
  },
};
