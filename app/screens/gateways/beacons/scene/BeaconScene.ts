import { Screen } from '../../../../core/screen/Screen';
import { LiveTargets } from '../../../common/live/LiveTargets';
import { readBeaconScene, storeBeaconScene } from './storedScene';

type State = { sceneName: string; lacksName: boolean };

/** The name of the network's beacon scene, and the values of its targets. */
export class BeaconScene extends Screen<undefined, State> {
  state: State = { sceneName: '', lacksName: false };

  readonly list = new LiveTargets(this, { router: 'BeaconScene', way: 'edits' });

  /** The stored scene as it was last shown. */
  private shown?: string;

  mounted() {
    this.list.open([]);
    this.focused();
  }

  /** The screens above may have stored another scene. If they haven't, what was changed here stays. */
  focused() {
    const scene = readBeaconScene();
    const text = JSON.stringify(scene);
    if (!scene || text === this.shown) return;
    this.shown = text;
    this.setState({ sceneName: scene.sceneName });
    // Targets that stayed would keep their old values.
    this.list.show([]);
    this.list.show(scene.data);
  }

  type = (sceneName: string) => this.setState({ sceneName, lacksName: false });

  private hasName() {
    this.setState({ lacksName: !this.state.sceneName });
    return !this.state.lacksName;
  }

  choose = () => {
    if (!this.hasName()) return;
    const { sceneName } = this.state;
    this.navigation.navigate('BeaconSceneDevices', { sceneName, chooseData: [...this.list.rows.value] });
  };

  finish = () => {
    if (this.hasName() && storeBeaconScene(this.state.sceneName, this.list.rows.value)) this.navigation.goBack();
  };
}
