import { I18n } from '../../../core/I18n';
import { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, type Write } from '../../../devices/confirmed';
import { isInMesh } from '../guards';
import type { DeviceValues } from '../reading/DeviceValues';

/** The changes of a screen without a Save: each is sent, and shown, at once. */
export class LiveChanges<Values extends object> {
  private readonly writing = new Map<keyof Values, Life>();

  constructor(private readonly values: DeviceValues<Values>) {}

  /** The change is taken back when the device doesn't take it, unless another has followed meanwhile. */
  async make(change: Partial<Values>, write: Write) {
    if (!isInMesh()) return;
    const names = Object.keys(change) as (keyof Values)[];
    const writing = new Life();
    for (const name of names) {
      this.writing.get(name)?.end();
      this.writing.set(name, writing);
    }
    this.values.choose(change);
    const isTaken = await confirm(write, { life: writing });
    if (names.some(name => this.writing.get(name) !== writing)) return;
    if (isTaken) this.values.read(change);
    else toastShort(I18n.t('toast29'));
    this.values.release(...names);
  }
}
