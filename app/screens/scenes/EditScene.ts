import { HttpUtils } from '../../cloud/HttpUtils';
import { createSharedScene, saveSharedScene, sharedMesh } from '../../cloud/sharedScenes';
import { nameFault } from '../../core/ble/names';
import { isSharedHome } from '../../core/cloudUse';
import { currentNet } from '../../core/home/homes';
import type { NetEntry } from '../../core/home/homeTypes';
import { newSceneId } from '../../core/home/ids';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { isInMesh } from '../common/guards';
import { changeScenes, isTaken } from '../common/scenes/sceneCloud';
import { sceneIn } from '../common/scenes/scenes';
import { nameScene } from '../common/writes/networkNames';
import { waitFor } from '../common/writes/waitFor';

const NAME_BYTES = 20;
/** Behind every scene that a shared home can have. */
const LAST_PLACE = 258;

type State = { name: string; icon: number; fault?: string };

/** The name and the icon of a scene: the first step of a new one, or others for one that is there. */
export class EditScene extends Screen<Routes['EditScene'], State> {
  state: State = { name: this.params.scene?.name ?? '', icon: this.params.scene?.icon ?? 0 };

  /** The id that the cloud gave a new scene; another press uses it again. */
  private cloudId?: number;
  private isBusy = false;

  unmounted() {
    this.params.callback?.();
  }

  private get isNameKept() {
    return this.params.scene?.name === this.state.name;
  }

  setName = (name: string) => this.setState({ name, fault: undefined });

  confirm = async () => {
    const { scene } = this.params;
    const { name } = this.state;
    const fault = scene ? nameFault(name, NAME_BYTES) : name ? undefined : I18n.t('scene_txt4');
    if (fault) return this.refuseEntry({ fault });
    // Only the phone and the cloud keep the icon.
    if (this.isBusy || !currentNet() || !(this.isNameKept || isInMesh())) return;
    this.isBusy = true;
    if (isSharedHome() && !(await HttpUtils.getNetInfo())) toastShort(I18n.t('check_net'));
    else if (scene) await this.rename(scene.sceneId);
    else await this.create();
    this.isBusy = false;
  };

  private async rename(sceneId: number) {
    const { name, icon } = this.state;
    const change = (net: NetEntry) => void Object.assign(sceneIn(net, sceneId) ?? {}, { name, icon });
    const inHome = () => changeScenes(saveSharedScene({ sceneId, name, icon }), change);
    const inMesh = async () => this.isNameKept || nameScene(sceneId, name);
    // The home follows the devices, or, if it is shared, the cloud
    const [first, second] = isSharedHome() ? [inHome, inMesh] : [inMesh, inHome];
    if (await waitFor(this, async () => (await first()) && second())) this.navigation.goBack();
  }

  private async create() {
    const { name, icon } = this.state;
    const sceneId = isSharedHome() ? await waitFor(this, () => this.createInCloud()) : this.freeId();
    if (sceneId !== undefined)
      this.navigation.navigate('DevicesSceneQuick', { type: 1, router: 1, sceneId, name, icon });
  }

  private freeId() {
    const net = currentNet();
    const sceneId = net && newSceneId(net);
    if (sceneId === undefined) toastShort(I18n.t('toast14'));
    return sceneId;
  }

  private async createInCloud() {
    const { name, icon } = this.state;
    const mesh = sharedMesh();
    if (this.cloudId === undefined) {
      const answer = await createSharedScene(undefined, mesh);
      if (isTaken(answer)) this.cloudId = answer?.sceneId;
    }
    const sceneId = this.cloudId;
    if (sceneId === undefined) return undefined;
    const scene = { sceneId, name, icon, sort: LAST_PLACE, item: [] };
    return isTaken(await saveSharedScene(scene, mesh)) ? sceneId : undefined;
  }
}
