import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { CurtainIconUtil } from '../../core/theme/CurtainIconUtil';
import { DeviceIconUtil } from '../../core/theme/DeviceIconUtil';
import type { PictureName } from '../../core/theme/pictures';
import type { AddingHost } from './AddingHost';
import type { FoundDevice } from './AddingPage';

const { APPEARANCE_MOTORIZED_SWITCH, APPEARANCE_MOTORIZED_CURTAINS } = constant;
const { APPEARANCE_GENERIC_SENSOR, APPEARANCE_NETWORK_DEVICE } = constant;
const nothing = { isHsl: false, isCtl: false, isLevel: false, onOff: false };

/** What a search is for. */
export type Sought = AddingHost['kind'] | 'gateway' | 'panel';

type Device = Pick<FoundDevice, 'apperance' | 'pid' | 'cid' | 'isLit'>;

/** How a device without a name is shown. One that hasn't told its kind is taken for what the page looks for. */
export function deviceLook(device: Device, page: Sought): { picture: PictureName; kind: string } {
  const { apperance, pid, cid, isLit } = device;
  const lamp = isLit ? 'LAMP_ON' : 'LAMP_OFF';
  if (apperance === APPEARANCE_MOTORIZED_SWITCH || page === 'panel') {
    const panel = { ...nothing, apperanceType: constant.SWITCH_TYPE, pid, cid };
    return { picture: DeviceIconUtil.initImg(panel) ?? 'MBKG6_ICON', kind: I18n.t('on_off') };
  }
  if (apperance === APPEARANCE_NETWORK_DEVICE) return { picture: 'DSF_ICON_LAN_ONLINE', kind: I18n.t('gateway') };
  if (apperance === APPEARANCE_GENERIC_SENSOR || page === 'sensor') {
    return { picture: 'DEVICE_CGQ_ICON', kind: I18n.t('bottom4') };
  }
  if (apperance === APPEARANCE_MOTORIZED_CURTAINS || page === 'curtain') {
    return { picture: CurtainIconUtil.initImg(pid, 0, cid), kind: I18n.t('bottom3') };
  }
  return { picture: lamp, kind: I18n.t('bottom2') };
}
