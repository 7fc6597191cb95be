import { I18n } from '../core/I18n';
import { toastShort } from '../core/screen/ToastUtil';
import { HttpUtils } from './HttpUtils';
import type { Reply } from './request';

/** For what the user waits for: the fields of the reply. Where there are none, the user is told why. */
export async function accepted<Fields>(ask: () => Promise<Reply<Fields> | undefined>): Promise<Fields | undefined> {
  const reply = (await HttpUtils.getNetInfo()) ? await ask() : undefined;
  if (reply && !reply.error) return reply as Fields;
  toastShort(reply?.error || I18n.t('check_net'));
}
