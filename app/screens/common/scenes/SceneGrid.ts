import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { ServerUtil } from '../../../cloud/ServerUtil';
import { deleteSharedScene, saveSharedScene } from '../../../cloud/sharedScenes';
import { Cell } from '../../../core/Cell';
import { isSharedHome } from '../../../core/cloudUse';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { NetEntry, SceneEntry } from '../../../core/home/homeTypes';
import type { Life } from '../../../core/Life';
import type { Screen } from '../../../core/screen/Screen';
import { confirm, pause } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh } from '../guards';
import { forgetSceneName } from '../writes/networkNames';
import { waitFor } from '../writes/waitFor';
import { changeScenes } from './sceneCloud';
import { isBuiltIn, recallScene, sceneIn, sortedScenes } from './scenes';

type State = {
  scenes: SceneEntry[];
  isSorting: boolean;
  /** The scene whose menu is open. */
  held?: SceneEntry;
  /** The scene that is about to be deleted. */
  doomed?: SceneEntry;
};

/** Between the two times that lamps are told, in ms. */
const REPEAT_MS = 1000;

const mayChange = async () => ServerUtil.isConnectNetwork() && (await mayChangeHome());

const headOf = ({ sceneId, name, icon }: SceneEntry) => ({ sceneId: Number(sceneId), name, icon });

/** Only the scenes of the mesh are the user's to delete. */
export const canDelete = ({ sceneId }: SceneEntry) => Number(sceneId) < constant.SCENE_ALL_ON;

/** Lamps don't answer, and one that misses it would join the next scene that gets the id: they are told twice. */
const deleteInLamps = (sceneId: number) => {
  const order = { send: () => MeshUtil.deleteScene(sceneId) };
  return confirm([order, pause(REPEAT_MS), order]);
};

/** The scenes of the current home as tiles that are recalled, edited, renamed, deleted and sorted. */
export class SceneGrid {
  readonly state = new Cell<State>({ scenes: sortedScenes(), isSorting: false });

  constructor(
    private readonly screen: Life & Pick<Screen, 'navigation'>,
    /** Told before another screen opens. */
    private readonly onLeave?: () => void,
  ) {}

  /** Follows the home as long as the screen lives. */
  open() {
    this.screen.listen(appEvents, 'create', change => change === HomeChange.SCENES && this.load());
    this.screen.listen(appEvents, 'push_emitter', ({ resourceType }) => resourceType === 'homeScene' && this.load());
    this.load();
  }

  private set(change: Partial<State>) {
    this.state.set({ ...this.state.value, ...change });
  }

  /** An order that the user is working on stays. */
  load() {
    const { scenes, isSorting } = this.state.value;
    const places = new Map(scenes.map(({ sceneId }, place) => [Number(sceneId), place]));
    const placeOf = ({ sceneId }: SceneEntry) => places.get(Number(sceneId)) ?? places.size;
    this.set({ scenes: isSorting ? sortedScenes().sort((a, b) => placeOf(a) - placeOf(b)) : sortedScenes() });
  }

  recall = recallScene;

  add = async () => {
    if (!(await mayChange())) return;
    this.onLeave?.();
    this.screen.navigation.navigate('EditScene', {});
  };

  // The menu of a scene

  hold = async (scene: SceneEntry) => {
    if (!isBuiltIn(scene) && (await mayChange())) this.set({ held: scene });
  };

  close = () => this.set({ held: undefined, doomed: undefined });

  edit(scene: SceneEntry) {
    this.onLeave?.();
    this.screen.navigation.navigate('SceneDetails', headOf(scene));
  }

  rename(scene: SceneEntry) {
    this.onLeave?.();
    this.screen.navigation.navigate('EditScene', { scene: headOf(scene) });
  }

  askToDelete(doomed: SceneEntry) {
    this.set({ doomed });
  }

  /**
   * The home forgets it when the network has, or, if it is shared, when the cloud has; the lamps last of all: nobody
   * could have them remember it.
   */
  async delete(scene: SceneEntry) {
    const { sceneId, name } = headOf(scene);
    this.close();
    if (!isInMesh()) return;
    await waitFor(this.screen, async () => {
      const drop = (net: NetEntry) => {
        net.scene = net.scene.filter(each => Number(each.sceneId) !== sceneId);
      };
      const isShared = isSharedHome();
      if (!isShared && !(await forgetSceneName(sceneId, name))) return;
      if (!(await changeScenes(deleteSharedScene(sceneId), drop))) return;
      if (isShared) forgetSceneName(sceneId, name);
      deleteInLamps(sceneId);
    });
  }

  // Sorting

  startSorting = () => this.set({ isSorting: true });

  sort = (scenes: SceneEntry[]) => this.set({ scenes });

  /** Drops the new order. */
  stopSorting() {
    this.set({ isSorting: false });
    this.load();
  }

  saveOrder = async () => {
    const order = this.state.value.scenes.map(({ sceneId }, sort) => ({ sceneId: Number(sceneId), sort }));
    const arrange = (net: NetEntry) => {
      for (const { sceneId, sort } of order) Object.assign(sceneIn(net, sceneId) ?? {}, { sort });
    };
    const save = () =>
      changeScenes(
        order.map(scene => saveSharedScene(scene)),
        arrange,
      );
    if (await waitFor(this.screen, save)) this.stopSorting();
  };
}
