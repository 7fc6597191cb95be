import { I18n } from '../../core/I18n';
import { toastShort } from '../../core/screen/ToastUtil';
import type { TextKey } from '../../i18n/en';
import type { DeviceValues } from '../common/reading/DeviceValues';

/**
 * For values that travel in one message, by their labels: whether it is sent while one of them is still unknown. The
 * user is asked for that one, since the message would write something that nobody has seen.
 */
export function isLacking<Values extends object>(
  { now, asChosen }: DeviceValues<Values>,
  labels: Partial<Record<keyof Values, TextKey>>,
  isSent = Object.keys(labels).some(name => name in asChosen),
) {
  const fields = Object.entries(labels) as [keyof Values, TextKey][];
  const unknown = fields.find(([name]) => now[name] === undefined);
  if (!unknown || !isSent) return false;
  toastShort(`${I18n.t('toast9')}: ${I18n.t(unknown[1])}`);
  return true;
}
