import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, type Write } from '../../../devices/confirmed';
import { waitFor } from './waitFor';

/**
 * Sends writes one after another while the user waits. False when one isn't taken, which the user is told. In the demo
 * home nobody answers.
 */
export async function writeAll(screen: Life, writes: readonly Write[]) {
  if (isDemo()) return true;
  const isTaken = await waitFor(screen, ({ onProgress }) => confirm(writes, { onProgress }), { count: writes.length });
  if (!isTaken) toastShort(I18n.t('toast29'));
  return isTaken;
}

/** The same for a screen that stays open, or has always told of a success. */
export async function writeAndTell(screen: Life, writes: readonly Write[]) {
  const isTaken = await writeAll(screen, writes);
  if (isTaken) toastShort(I18n.t('toast28'));
  return isTaken;
}
