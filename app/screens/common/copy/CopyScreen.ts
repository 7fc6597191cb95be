import { Screen } from '../../../core/screen/Screen';
import { isInMesh } from '../guards';
import type { ChooserTable } from '../targets/chooserTable';
import { TargetChooser } from '../targets/TargetChooser';

/** Gives other lamps a setting that one has just been given. Its view is `CopyScreenView`. */
export abstract class CopyScreen<Params> extends Screen<Params> {
  state = {};
  readonly chooser = new TargetChooser({ needsChoice: true, ...this.describe() });

  /** Who can have it. Called before the screen's own fields exist: it has the parameters only. */
  protected abstract describe(): ChooserTable;
  /** Sends it to what is chosen. False keeps the screen open. */
  protected abstract copy(): boolean | Promise<boolean>;

  mounted() {
    this.chooser.open(this);
  }

  confirm = async () => {
    if (isInMesh() && (await this.copy())) this.finish();
  };

  finish = () => this.navigation.goBack();
}
