import { isSharedHome } from '../core/cloudUse';
import { I18n } from '../core/I18n';
import { toastShort } from '../core/screen/ToastUtil';
import { HttpUtils } from './HttpUtils';

/** A home that is shared through the cloud can't be changed offline; the user is told so. */
export async function mayChangeHome(): Promise<boolean> {
  if (!isSharedHome() || (await HttpUtils.getNetInfo())) return true;
  toastShort(I18n.t('no_net_toast1'));
  return false;
}
