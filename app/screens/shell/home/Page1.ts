import { Platform } from 'react-native';
import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { ServerUtil } from '../../../cloud/ServerUtil';
import { loadSharedScenes } from '../../../cloud/sharedScenes';
import { isSharedHome } from '../../../core/cloudUse';
import { HomeChange, Tab } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet, editNet, readHomes } from '../../../core/home/homes';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { isJoined } from '../../../core/home/reach';
import { unitKey } from '../../../core/home/unitKey';
import { keepSame } from '../../../core/keepSame';
import { listenAll } from '../../../core/screen/listenAll';
import { switchRow } from '../../../devices/rowControl';
import { MeshPrivateUtil } from '../../../devices/sync/MeshPrivateUtil';
import { leaveDemo } from '../../../mesh/demo/demoHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { orientation } from '../../../platform/system/orientation';
import { isInMesh } from '../../common/guards';
import { recallScene, sortedScenes } from '../../common/scenes/scenes';
import { isReal } from '../../hearing/HomePage';
import { HomeScreen, type HomeScreenState, homeScreenState } from '../../hearing/HomeScreen';
import { allParts } from '../../hearing/hearMesh';
import { type QuickTile, quickTiles, storeQuickNames } from './quickTiles';

const REFRESH_MS = 1000;

type State = HomeScreenState & {
  scenes: readonly SceneEntry[];
  quicks: readonly QuickTile[];
  /** The quick control that is about to be deleted. */
  heldQuick?: QuickTile;
  isRefreshing: boolean;
};

/** The home tab: scenes, quick controls, and the way to other homes. It also hears the mesh for the whole app. */
export class Page1 extends HomeScreen<State> {
  state: State = {
    ...homeScreenState,
    scenes: [],
    quicks: [],
    isRefreshing: false,
  };

  protected readonly parts = allParts;

  mounted() {
    orientation.lockPortrait();
    MeshUtil.setFingerEnable(constant.IS_FINGER_MODE);
    constant.PINGED_ROOMS = [];
    if (!isReal()) leaveDemo();

    super.mounted();
    listenAll(this, appEvents, {
      create: change => void this.homeChanged(change),
      push_emitter: ({ resourceType }) => resourceType === 'homeScene' && this.showHome(),
      setLanguage: () => this.showHome(),
      devices_change: () => this.showQuicks(),
      custom_tab_bar: tab => tab === Tab.HOME && isJoined() && MeshUtil.getAllDevices(),
      change_theme: uid => uid === constant.EDUCATE_THEME_UID && this.openSchool(),
    });
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();

    this.homeChanged(HomeChange.SWITCHED);
    if (readHomes().length === 0) this.openNetworks();
  }

  // What is shown

  private async homeChanged(change: HomeChange) {
    this.showHome();
    if (!isSharedHome() || change === HomeChange.ROOMS || change === HomeChange.QUICK_CONTROLS) return;
    await loadSharedScenes();
    this.showHome();
  }

  private showHome() {
    this.showNetwork();
    this.setState({ scenes: sortedScenes() });
    this.showQuicks();
  }

  private showQuicks() {
    storeQuickNames();
    const net = currentNet();
    const quicks = keepSame(this.state.quicks, net ? quickTiles(net, constant.ALL_DEVICES_UNITS) : [], unitKey);
    if (quicks !== this.state.quicks) this.setState({ quicks });
  }

  refresh = () => {
    this.setState({ isRefreshing: true });
    MeshUtil.getAllDevices();
    this.after(REFRESH_MS, () => this.setState({ isRefreshing: false }));
  };

  // Scenes

  openScenes = () => {
    if (isInMesh() && MeshPrivateUtil.isSupportStorage()) this.navigation.navigate('Scene');
  };

  addScene = async () => {
    if (!isInMesh() || !ServerUtil.isConnectNetwork()) return;
    if (!isSharedHome() && !MeshPrivateUtil.isSupportStorage()) return;
    if (await mayChangeHome()) this.navigation.navigate('EditScene', {});
  };

  recall = recallScene;

  // Quick controls

  addQuick = () => {
    if (isInMesh()) this.navigation.navigate('DevicesSceneQuick', { type: 0 });
  };

  switchQuick = (quick: QuickTile) => {
    if (isInMesh()) switchRow(quick, !quick.onOff);
  };

  holdQuick = (heldQuick: QuickTile) => this.setState({ heldQuick });

  keepQuick = () => this.setState({ heldQuick: undefined });

  deleteQuick() {
    const { heldQuick } = this.state;
    this.setState({ heldQuick: undefined });
    editNet(net => {
      net.quick = net.quick.filter(
        ({ controlId, index }) => String(controlId) !== String(heldQuick?.controlId) || index !== heldQuick?.index,
      );
    });
    appEvents.emit('create', HomeChange.QUICK_CONTROLS);
  }

  // Editions

  private openSchool() {
    this.navigation.popToTop();
    this.navigation.replace('MainEducatePage');
  }
}
