/*
 * Names a unit by its product: the first row whose test accepts pid and cid supplies the text
 * keys, indexed by unit, and the key found is translated at each call.
 */
import type { TextKey } from '../../i18n/en';
import { I18n } from '../I18n';
import { DeviceFunctionByPidCidUtil } from '../products/DeviceFunctionByPidCidUtil';

const { isUmbrixVovirod197, isUmbrixVovirod198, isUmbrixVovirod199 } = DeviceFunctionByPidCidUtil;

/**
 * `others` serves units beyond the list: product 197 lists one key, so unit 0 is "CW" and units 1
 * to 3 are "RGB".
 */
type Names = [isProduct: typeof isUmbrixVovirod197, units: TextKey[], others: TextKey];

const products: Names[] = [
  [isUmbrixVovirod197, ['device_unit_name_txt2'], 'device_unit_name_txt1'],
  [isUmbrixVovirod198, ['device_unit_name_txt1', 'device_unit_name_txt3', 'device_unit_name_txt4'], 'up_light'],
  [isUmbrixVovirod199, ['device_unit_name_txt5', 'device_unit_name_txt6', 'device_unit_name_txt7'], 'up_light'],
];
/**
 * Accepts every product, so the lookup can't end without a row.
 */
const ofAnyOther: Names = [() => true, ['up_light', 'down_light'], 'up_light'];

/** What a unit of a desk lamp is called, "Up light" for example. */
export function deviceUnitName(pid: number | undefined, cid: number | undefined, unitIndex: number) {
  const [, units, others] = products.find(([isProduct]) => isProduct(pid, cid)) ?? ofAnyOther;
  return I18n.t(units[unitIndex] ?? others);
}
