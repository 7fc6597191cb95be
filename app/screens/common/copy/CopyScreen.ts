import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import { Life } from '../../../core/Life';
import { Screen } from '../../../core/screen/Screen';
import type { TextKey } from '../../../i18n/en';
import { isInMesh } from '../guards';
import type { ChooserTable } from '../targets/chooserTable';
import { TargetChooser } from '../targets/TargetChooser';
import { giveLamps, type LampSetting } from '../writes/giveLamps';
import { type Watched, waitFor } from '../writes/waitFor';
import { tellSilent } from '../writes/writeToUnits';

/** Each is asked little: so many lamps are asked at a time. */
const LAMPS_AT_ONCE = 20;

/** Gives other lamps a setting that one has just been given. Its view is `CopyScreenView`. */
export abstract class CopyScreen<Params> extends Screen<Params> {
  state = {};
  readonly chooser = new TargetChooser({ needsChoice: true, ...this.describe() });
  protected isOpen = true;
  protected readonly tip?: TextKey;

  /** Who can have it. Called before the screen's own fields exist: it has the parameters only. */
  protected abstract describe(): ChooserTable;
  /** Sends it to what is chosen. False keeps the screen open. */
  protected abstract copy(): boolean | Promise<boolean>;

  mounted() {
    this.chooser.open(this);
  }

  unmounted() {
    this.isOpen = false;
  }

  /**
   * Gives a setting to what is chosen, and hands `note` the lamps that have it then. True when that is all that could be
   * done: who is out of reach is named, but keeps nothing open. It goes on when the screen is closed, though not in
   * another home.
   */
  protected async give(setting: LampSetting, note?: (lamps: readonly ControlRow[]) => void) {
    const copying = new Life();
    copying.listen(appEvents, 'join_mesh', () => copying.end());
    const give = (watched: Watched) =>
      giveLamps(this.chooser.targets, setting, { ...watched, together: LAMPS_AT_ONCE });
    const { taken, lacking } = await waitFor(copying, give, { tip: this.tip });
    copying.end();
    note?.(taken);
    this.tellLacking(lacking);
    return lacking.length === 0 || (taken.length > 0 && lacking.every(isOffline));
  }

  protected tellLacking(lamps: readonly ControlRow[]) {
    tellSilent(lamps.map(({ name }) => name));
  }

  confirm = async () => {
    if (isInMesh() && (await this.copy())) this.finish();
  };

  finish = () => {
    if (this.isOpen) this.navigation.goBack();
  };
}
