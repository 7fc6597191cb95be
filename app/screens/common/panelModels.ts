import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { getApperance } from '../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { TextKey } from '../../i18n/en';

const namesByKeys: Record<number, TextKey | undefined> = {
  1: 'model_switch1',
  2: 'model_switch2',
  3: 'model_switch3',
  4: 'model_switch4',
  6: 'model_switch6',
  8: 'model_switch8',
  10: 'model_switch1',
};

export const isSensorModel = (pid: number, cid: number) =>
  getApperance(cid, pid) === constant.APPEARANCE_GENERIC_SENSOR;

/** What a convertible panel is as this product: a sensor, or one of so many keys. Some numbers have no name. */
export function panelModelName(pid: number, cid: number) {
  if (is.isSwitchSensorChangePid(pid, cid)) return I18n.t(isSensorModel(pid, cid) ? 'sensor_model' : 'switch_model');
  const name = namesByKeys[is.getSwitchButtons(pid, cid)];
  return name && I18n.t(name);
}
