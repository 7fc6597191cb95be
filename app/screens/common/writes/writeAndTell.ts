import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, type Write } from '../../../devices/confirmed';
import { waitFor } from './waitFor';

/** Has a device take writes while the user waits, and tells them how it ended. In the demo home nobody answers. */
export async function writeAndTell(screen: Life, writes: Write | readonly Write[]): Promise<boolean> {
  const count = [writes].flat().length;
  const isTaken = isDemo() || (await waitFor(screen, watched => confirm(writes, watched), { count }));
  toastShort(I18n.t(isTaken ? 'toast28' : 'toast29'));
  return isTaken;
}
