import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { getFuncSupport } from '../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { TextKey } from '../../i18n/en';
import { type Option, optionsOf } from '../common/options/optionTable';
import { panelModelName } from '../common/panelModels';

const namesById: Record<number, TextKey | undefined> = {
  120: 'model_pid120',
  137: 'model_pid137',
  149: 'model_pid143',
  150: 'model_pid144',
  151: 'model_pid145',
};

const namesByProduct: [isProduct: typeof is.isTempDemo1, name: TextKey][] = [
  [is.isTempDemo1, 'model_pid8193'],
  [is.isTempDemo2, 'model_pid8194'],
  [is.isUmbrixVovirod197, 'model_pid197'],
  [is.isUmbrixVovirod198, 'model_pid198'],
  [is.isUmbrixVovirod199, 'model_pid199'],
  [is.isUmbrixVovirod200, 'model_pid200'],
];

/** A few models have a name of their own; the others are called after what they can do. */
export function lightModelName(pid: number, cid: number) {
  const own = namesById[pid] ?? namesByProduct.find(([isProduct]) => isProduct(pid, cid))?.[1];
  if (own) return I18n.t(own);

  const has = (functionId: number) => getFuncSupport(cid, pid).includes(functionId);
  const isWhite = is.isTemp(pid, cid);
  const isRgb = has(constant.ZQ_PROFILE_FUNCTION_ID_HSL);
  if (isWhite && isRgb) return 'RGBCW';
  if (isWhite && is.isLevel(pid, cid)) {
    return I18n.t(is.isGorLaviTemp(cid, pid) ? 'double_temperature_gorlavi' : 'double_temperature');
  }
  if (isRgb) return 'RGB';
  if (is.isRGBW(pid, cid)) return 'RGBW';
  if (is.isLevel(pid, cid)) return I18n.t('single_temperature');
  return has(constant.ZQ_PROFILE_FUNCTION_ID_ONOFF) ? I18n.t('on_off_model') : '';
}

/** The products that a lamp can be turned into, as far as the catalogue knows them as members of its family. */
export const lightModels = (pid: number, cid: number): Option[] =>
  optionsOf(
    is.getConvertibleProductIds(pid, cid).filter(id => is.getConvertibleProductIds(id, cid).includes(id)),
    id => lightModelName(id, cid),
  );

/** Every language writes the number of keys as a figure. */
const keysName = (keys: number) => I18n.t('model_switch1').replace('1', String(keys || 1));

/** A panel can be turned into a sensor, or into one with another number of keys. */
export function panelModels(pid: number, cid: number): Option[] {
  if (!is.isSwitchSensorChangePid(pid, cid) && !is.isSwitchChangePid(pid, cid)) return [];
  return optionsOf(
    is.getConvertibleProductIds(pid, cid),
    id => panelModelName(id, cid) ?? keysName(is.getSwitchButtons(id, cid)),
  );
}
