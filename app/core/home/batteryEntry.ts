import { constant } from '../constant';
import { I18n } from '../I18n';
import { DeviceFunctionByPidCidUtil } from '../products/DeviceFunctionByPidCidUtil';
import type { DeviceEntry } from './homeTypes';
import { groupsIn } from './rooms';

const { SWITCH6_LAYOUT1, SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2, ...is } = DeviceFunctionByPidCidUtil;

/** The names of a new remote's buttons. Some have names printed on them, or one purpose. */
function newButtonNames(pid: number, cid: number): string[] {
  const numbers = constant.SAVE_BUTTON_NAME;
  switch (is.getSwitchLayout(pid, cid)) {
    case SWITCH6_LAYOUT1:
      return ['3', '4', '1', '2', I18n.t('rhythm_model_btn_name'), I18n.t('button_setting8'), ...numbers.slice(6)];
    case SWITCH4_LAYOUT3:
    case SWITCH4_LAYOUT3V2:
      return ['S1', 'S2', 'S3', I18n.t('switch_btn_name5'), ...numbers.slice(4)];
    default:
      return [...(constant.THEME_UID === constant.ROBOT_THEME_UID ? constant.SAVE_BUTTON_NAME_ROBOT : numbers)];
  }
}

/** What a home stores of a new battery panel or battery sensor. These are in no device report: the home lists them. */
export function batteryEntry(btAddr: string, pid: number, cid: number): DeviceEntry {
  const isSensor = is.isSensor(pid, cid);
  const apperanceType = isSensor ? constant.SENSOR_TYPE : constant.SWITCH_TYPE;
  return {
    btAddr,
    name: btAddr,
    index: 0,
    group: groupsIn(apperanceType, 0),
    appId: is.getPowerAppId(pid, cid),
    apperanceType,
    buttonNames: newButtonNames(pid, cid),
    buttonSettings: [...constant.SAVE_BUTTON_NAME],
    unitCount: 1,
    controlIds: [],
    sort: Number.MAX_SAFE_INTEGER,
    isLoad: false,
    pid,
    cid,
    isPublicKey: false,
  };
}
