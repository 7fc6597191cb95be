import { constant } from '../core/constant';
import { I18n } from '../core/I18n';
import { toastShort } from '../core/screen/ToastUtil';
import { HttpUtils } from './HttpUtils';

/** A home that is shared through the cloud can't be changed offline; the user is told so. */
export async function mayChangeHome(): Promise<boolean> {
  if (constant.NET_AUTHORITY !== constant.NET_AUTHORITH_SHARE || (await HttpUtils.getNetInfo())) return true;
  toastShort(I18n.t('no_net_toast1'));
  return false;
}
