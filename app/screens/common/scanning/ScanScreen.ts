import { I18n } from '../../../core/I18n';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { qrCodeFromAlbum } from '../../../platform/camera/album';

/** Time to read what went wrong, before a code that is still before the camera counts again. */
const AGAIN_MS = 3000;

/** A screen that reads QR codes. What they hold is a stranger's input. */
export abstract class ScanScreen<Params = undefined, State extends object = object> extends Screen<Params, State> {
  private lastSeen = '';
  private cancelAgain = () => {};

  protected abstract take(text: string, isFromAlbum?: boolean): void;

  /** The camera tells a code many times a second: it is taken once, until another has been seen. */
  seen = (text: string) => {
    if (!text || text === this.lastSeen) return;
    this.cancelAgain();
    this.lastSeen = text;
    this.take(text);
  };

  /** After a failure that may pass, the same code is worth another try. */
  protected takeAgain() {
    this.cancelAgain();
    this.cancelAgain = this.after(AGAIN_MS, () => {
      this.lastSeen = '';
    });
  }

  protected refuse() {
    toastShort(I18n.t('qr_code_is_incorrect'));
  }

  fromAlbum = async () => {
    // A file that is no picture holds no code either.
    const text = await qrCodeFromAlbum().catch(() => '');
    if (text) this.take(text, true);
    else if (text === '') this.refuse();
  };
}
