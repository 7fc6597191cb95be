import { Platform } from 'react-native';
import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { ServerUtil } from '../../../cloud/ServerUtil';
import { loadSharedScenes } from '../../../cloud/sharedScenes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentHome, currentNet, editNet, readHomes } from '../../../core/homes';
import type { HomeEntry, SceneEntry } from '../../../core/homeTypes';
import { I18n } from '../../../core/I18n';
import { keepSame } from '../../../core/keepSame';
import { listenAll } from '../../../core/listenAll';
import { LoadingKind } from '../../../core/loadingKinds';
import { MeshStatus } from '../../../core/meshStatus';
import { Screen } from '../../../core/Screen';
import { SyncStorage } from '../../../core/SyncStorage';
import { unitKey } from '../../../core/unitKey';
import { AddAllUtil } from '../../../devices/AddAllUtil';
import { MeshPrivateUtil } from '../../../devices/MeshPrivateUtil';
import { switchRow } from '../../../devices/rowControl';
import { leaveDemo } from '../../../mesh/demoHome';
import { switchHome } from '../../../mesh/joinHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { openAppSettings } from '../../../platform/links';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { orientation } from '../../../platform/orientation';
import { isInMesh } from '../../lights/guards';
import type { HomePageState } from './HomePage';
import { hearMesh } from './hearMesh';
import { homeRows } from './homeRows';
import { type QuickTile, quickTiles } from './quickTiles';

const REFRESH_MS = 1000;
/** Going from one network to another takes less. */
const OFFLINE_MS = 1000;
const HOME_TAB = 1;

type State = HomePageState & {
  /** Empty without a home. */
  homeName: string;
  /** The network has been lost for a while, or hasn't let the phone in. */
  isOffline: boolean;
  scenes: readonly SceneEntry[];
  quicks: readonly QuickTile[];
  /** The quick control that is about to be deleted. */
  heldQuick?: QuickTile;
  /** Ids of the networks that were seen around the phone. */
  nearby: readonly string[];
  isRefreshing: boolean;
};

const isJoined = () => constant.JOIN_MESH === MeshStatus.JOINED;
const isDemo = () => constant.MESH_DEMO === 1;
const isShared = () => constant.NET_AUTHORITY === constant.NET_AUTHORITH_SHARE;

/** The home tab: scenes, quick controls, and the way to other homes. It also hears the mesh for the whole app. */
export class Page1 extends Screen<undefined, State> {
  state: State = {
    isJoined: false,
    progress: 0,
    homeName: '',
    isOffline: false,
    scenes: [],
    quicks: [],
    nearby: [],
    isRefreshing: false,
  };

  private stopWatch = () => {};

  mounted() {
    orientation.lockPortrait();
    MeshUtil.setFingerEnable(constant.IS_FINGER_MODE);
    constant.PINGED_ROOMS = [];
    if (isDemo()) leaveDemo();

    hearMesh(this);
    listenAll(this, appEvents, {
      create: change => void this.homeChanged(change),
      push_emitter: ({ resourceType }) => resourceType === 'homeScene' && this.showHome(),
      update_mesh_name: homeName => this.setState({ homeName }),
      setLanguage: () => this.showHome(),
      devices_change: () => this.showQuicks(),
      // The demo home sends its list in place of the mesh.
      room_devices: rows => this.showQuicks(rows),
      mesh_status: () => this.watchNetwork(),
      custom_tab_bar: tab => tab === HOME_TAB && isJoined() && MeshUtil.getAllDevices(),
      switch_home: () => this.openHomes(),
      network_error: () => this.setState({ dialog: 'noInternet' }),
      show_theme_down_modal: () => this.setState({ dialog: 'themeDownload', progress: 0 }),
      down_theme_progress: progress => this.themeLoading(progress),
      change_theme: uid => uid === constant.EDUCATE_THEME_UID && this.openSchool(),
    });
    listenAll(this, meshEvents, {
      onHomeidFound: found => this.setState({ nearby: found.map(({ homeid }) => String(homeid)) }),
      onMeshStatus: () => this.watchNetwork(),
    });
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();

    this.homeChanged(1);
    if (readHomes().length === 0) this.openNetworks();
  }

  unmounted() {
    ZiRuzUdi.stopScanNet(0);
  }

  // What is shown

  /** `change` as in the app event `create`. */
  private async homeChanged(change: number) {
    this.showHome();
    if (!isShared() || change === 0 || change === 3) return;
    await loadSharedScenes();
    this.showHome();
  }

  private showHome() {
    const net = currentNet();
    this.setState({
      isJoined: isJoined(),
      homeName: isDemo() ? I18n.t('virtual_experience') : (net?.name ?? ''),
      scenes: [...(net?.scene ?? [])].sort((a, b) => a.sort - b.sort),
    });
    this.watchNetwork();
    // The demo home answers with its own list.
    if (isDemo()) MeshUtil.getAllDevices();
    else this.showQuicks();
  }

  private watchNetwork() {
    this.stopWatch();
    const isOut = this.state.homeName !== '' && ![MeshStatus.JOINED, MeshStatus.JOINING].includes(constant.JOIN_MESH);
    if (isOut) this.stopWatch = this.after(OFFLINE_MS, () => this.setState({ isOffline: true }));
    else if (this.state.isOffline) this.setState({ isOffline: false });
  }

  private showQuicks(units: Parameters<typeof quickTiles>[1] = constant.ALL_DEVICES_UNITS) {
    const net = currentNet();
    const quicks = keepSame(this.state.quicks, net ? quickTiles(net, units) : [], unitKey);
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
    if (!isShared() && !MeshPrivateUtil.isSupportStorage()) return;
    if (await mayChangeHome()) this.navigation.navigate('EditScene', {});
  };

  recall = ({ sceneId }: SceneEntry) => {
    if (!isInMesh()) return;
    const id = Number(sceneId);
    if (id === constant.SCENE_ALL_ON || id === constant.SCENE_ALL_OFF) {
      switchRow({ controlId: 0, index: 0, isGroup: true }, id === constant.SCENE_ALL_ON);
    } else MeshUtil.scene(id);
  };

  // Quick controls

  addQuick = () => {
    if (isInMesh()) this.navigation.navigate('DevicesSceneQuick', { type: 0 });
  };

  switchQuick = (quick: QuickTile) => {
    if (isInMesh()) switchRow(quick, !quick.onOff);
  };

  holdQuick = (heldQuick: QuickTile) => this.setState({ dialog: 'deleteQuick', heldQuick });

  deleteQuick() {
    const { heldQuick } = this.state;
    this.close();
    editNet(net => {
      net.quick = net.quick.filter(
        ({ controlId, index }) => String(controlId) !== String(heldQuick?.controlId) || index !== heldQuick?.index,
      );
    });
    appEvents.emit('create', 3);
  }

  // Homes

  /** To choose from. */
  get homes() {
    return homeRows(readHomes(), SyncStorage.getText('using'), this.state.nearby);
  }

  openHomes = () => {
    this.setState({ dialog: 'homes', nearby: [] });
    ZiRuzUdi.scanNet();
  };

  retry = () => {
    const home = currentHome();
    if (home) this.switchHome(home);
  };

  switchHome(home: HomeEntry) {
    this.close();
    if (isJoined() && home.netData[0].netId === currentNet()?.netId) return;
    switchHome(home);
  }

  openNetworks = () => {
    this.close();
    this.navigation.navigate('NetManagement');
  };

  private openSchool() {
    this.navigation.popToTop();
    this.navigation.replace('MainEducatePage');
  }

  // Dialogs

  close = () => {
    if (this.state.dialog === 'homes') ZiRuzUdi.stopScanNet(0);
    this.setState({ dialog: undefined });
  };

  private themeLoading(progress: number) {
    this.setState({ progress });
    if (progress === 1 && this.state.dialog === 'themeDownload') this.close();
  }

  rejoin() {
    this.close();
    ZiRuzUdi.joinNet();
    appEvents.emit('loading', LoadingKind.JOIN);
  }

  /** Lamps that still flash haven't been added yet. Those that flash for the third time can't be. */
  goOnAdding() {
    const times = constant.ADD_ALL_DEVICE_NO_NUM + 1;
    if (times === 3) return this.endAdding();
    this.close();
    constant.IS_START_REMOTE_BEACON = false;
    AddAllUtil.addAllDevices();
    constant.ADD_ALL_DEVICE_NO_NUM = times;
    appEvents.emit('loading', LoadingKind.ADD_ALL);
  }

  endAdding() {
    this.close();
    appEvents.emit('loading', LoadingKind.GIVE_ROOMS);
  }

  allowLocation() {
    this.close();
    openAppSettings().catch(error => console.warn('Page1: the settings could not be opened', error));
  }
}
