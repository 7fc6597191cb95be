import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import { SceneGrid } from '../common/scenes/SceneGrid';

/** What `sync_device_scene` tells, beside the number of units at the start. */
const UNIT_DONE = 0;
const ALL_DONE = -1;

type State = {
  isAskingToSync: boolean;
  /** How far the copying is, while that is shown. */
  sync?: { done: number; count: number };
};

/** All scenes of the home. Where lamps have no storage, their scenes are copied into the home from here. */
export class Scene extends Screen<Routes['Scene'], State> {
  state: State = { isAskingToSync: false };

  readonly grid = new SceneGrid(this);

  mounted() {
    this.grid.open();
    this.listen(appEvents, 'sync_device_scene', step => this.synced(step));
  }

  backPressed() {
    const { isSorting } = this.grid.state.value;
    if (isSorting) this.grid.stopSorting();
    return isSorting;
  }

  askToSync = () => this.setState({ isAskingToSync: true });

  /** The copying goes on without its dialog. */
  close = () => this.setState({ isAskingToSync: false, sync: undefined });

  sync = () => {
    this.close();
    if (!MeshPrivateUtil.isLearningScenes() && !MeshPrivateUtil.learnScenes()) toastShort(I18n.t('sync_scene_tips2'));
  };

  private synced(step: number) {
    const { sync } = this.state;
    if (step === ALL_DONE) {
      this.close();
      toastShort(I18n.t(MeshPrivateUtil.wasLearningComplete() ? 'toast28' : 'sync_fail'));
    } else if (step !== UNIT_DONE) this.setState({ sync: { done: 0, count: step } });
    else if (sync) this.setState({ sync: { ...sync, done: sync.done + 1 } });
  }
}
