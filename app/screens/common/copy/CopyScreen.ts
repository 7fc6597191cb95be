import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import { isWholeHome } from '../../../core/home/rooms';
import { Screen } from '../../../core/screen/Screen';
import type { TextKey } from '../../../i18n/en';
import { isInMesh } from '../guards';
import type { ChooserTable } from '../targets/chooserTable';
import { TargetChooser } from '../targets/TargetChooser';
import { giveLamps, type LampSetting } from '../writes/giveLamps';
import { lifeInHome, type Watched, waitFor } from '../writes/waitFor';
import { tellSilent } from '../writes/writeToUnits';

/** A whole home may get a copy: so many lamps are asked at a time. */
export const ASKED_AT_ONCE = 20;

/** Gives other lamps a setting that one has just been given. Its view is `CopyScreenView`. */
export abstract class CopyScreen<Params> extends Screen<Params> {
  state = {};
  readonly chooser = new TargetChooser({ needsChoice: true, ...this.describe() });
  protected readonly tip?: TextKey;

  /** Who can have it. Called before the screen's own fields exist: it has the parameters only. */
  protected abstract describe(): ChooserTable;
  /** Sends it to what is chosen. False keeps the screen open. */
  protected abstract copy(): boolean | Promise<boolean>;

  mounted() {
    this.chooser.open(this);
  }

  /**
   * Gives a setting to what is chosen. `note` gets the lamps that have it then, and the groups and rooms of theirs that
   * were chosen. False when the screen has to stay: who is out of reach is named, but holds up nothing. All this goes on
   * when the screen is closed, though not in another home.
   */
  protected async give(setting: LampSetting, note?: (rows: readonly ControlRow[]) => void) {
    const { targets, chosen } = this.chooser;
    const copying = lifeInHome();
    const give = (watched: Watched) => giveLamps(targets, setting, { ...watched, together: ASKED_AT_ONCE });
    const { taken, lacking } = await waitFor(copying, give, { tip: this.tip });
    copying.end();

    const ids = new Set(taken.flatMap(({ group }) => group));
    const groups = [...targets, ...chosen].filter(
      ({ isGroup, controlId }) => isGroup && (ids.has(controlId) || isWholeHome(controlId)),
    );
    if (taken.length > 0) note?.([...groups, ...taken]);
    const isDone = lacking.length === 0 || (taken.length > 0 && lacking.every(isOffline));
    if (isDone) tellSilent(lacking.map(({ name }) => name));
    else this.tellFailed(lacking);
    return isDone;
  }

  protected tellFailed(lamps: readonly ControlRow[]) {
    tellSilent(lamps.map(({ name }) => name));
  }

  confirm = async () => {
    if (isInMesh() && (await this.copy())) this.finish();
  };

  finish = () => this.navigation.goBack();
}
