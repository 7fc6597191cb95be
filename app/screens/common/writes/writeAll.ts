import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, type Write } from '../../../devices/confirmed';
import { isInMesh } from '../guards';
import { waitFor } from './waitFor';

/** Tells the user when something wasn't taken. */
export function orTell(isTaken: boolean) {
  if (!isTaken) toastShort(I18n.t('toast29'));
  return isTaken;
}

/** Sends writes one after another. False when one isn't taken, which the user is told, though not in another home. */
export async function take(...writes: readonly Write[]) {
  const { USING_NET } = constant;
  const isTaken = await confirm(writes);
  return constant.USING_NET === USING_NET ? orTell(isTaken) : isTaken;
}

/**
 * Sends writes one after another while the user waits. False when one isn't taken, which the user is told. What was begun
 * goes on when the screen is left, so that a device isn't left half set up.
 */
export async function writeAll(screen: Life, writes: readonly Write[]) {
  if (writes.length > 0 && !isInMesh()) return false;
  return orTell(await waitFor(screen, ({ onProgress }) => confirm(writes, { onProgress }), { count: writes.length }));
}

/** The same for a screen that stays open, or has always told of a success. */
export async function writeAndTell(screen: Life, writes: readonly Write[]) {
  const isTaken = await writeAll(screen, writes);
  if (isTaken) toastShort(I18n.t('toast28'));
  return isTaken;
}
