import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentHome, currentNet, readHomes } from '../../core/home/homes';
import type { HomeEntry } from '../../core/home/homeTypes';
import { isJoined } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import { MeshStatus } from '../../core/meshStatus';
import { SyncStorage } from '../../core/SyncStorage';
import { listenAll } from '../../core/screen/listenAll';
import { LoadingKind } from '../../core/screen/loadingKinds';
import { Screen } from '../../core/screen/Screen';
import { toastLong } from '../../core/screen/ToastUtil';
import { AddAllUtil } from '../../devices/AddAllUtil';
import { joinHome } from '../../mesh/joinHome';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { openAppSettings } from '../../platform/system/links';
import { type HomePageState, type HomePart, isReal } from './HomePage';
import { hearMesh } from './hearMesh';
import { homeRows } from './homeRows';

/** Going from one network to another takes less. */
const OFFLINE_MS = 1000;

export type HomeScreenState = HomePageState & {
  /** Empty without a home. */
  homeName: string;
  /** The network has been lost for a while, or hasn't let the phone in. */
  isOffline: boolean;
  /** Ids of the networks that were seen around the phone. */
  nearby: readonly string[];
};

export const homeScreenState: HomeScreenState = {
  isJoined: false,
  progress: 0,
  homeName: '',
  isOffline: false,
  nearby: [],
};

/**
 * What the first page of every edition does: it hears the mesh for the whole app, leads to other homes, and asks what
 * joining, adding and a theme's download have to ask. `HomeDialogs` draws that.
 */
export abstract class HomeScreen<State extends HomeScreenState = HomeScreenState> extends Screen<undefined, State> {
  /** What this page does about the mesh, in the order in which each hears of an event. */
  protected abstract readonly parts: readonly HomePart[];

  private stopWatch = () => {};

  mounted() {
    hearMesh(this, this.parts);
    listenAll(this, appEvents, {
      update_mesh_name: homeName => this.setState({ homeName }),
      mesh_status: () => this.watchNetwork(),
      switch_home: () => this.openHomes(),
      network_error: () => this.setState({ dialog: 'noInternet' }),
      show_theme_down_modal: () => this.setState({ dialog: 'themeDownload', progress: 0 }),
      down_theme_progress: progress => this.themeLoading(progress),
    });
    listenAll(this, meshEvents, {
      onHomeidFound: found => this.setState({ nearby: found.map(({ homeid }) => String(homeid)) }),
      onMeshStatus: () => this.watchNetwork(),
    });
  }

  unmounted() {
    ZiRuzUdi.stopScanNet(0);
  }

  setState(change: Partial<State> | Partial<HomeScreenState>) {
    super.setState(change as Partial<State>);
  }

  /** Takes the name of the current home, and whether the phone is in its network. */
  protected showNetwork() {
    const homeName = isReal() ? (currentNet()?.name ?? '') : I18n.t('virtual_experience');
    this.setState({ isJoined: isJoined(), homeName });
    this.watchNetwork();
  }

  private watchNetwork() {
    this.stopWatch();
    const isOut = this.state.homeName !== '' && ![MeshStatus.JOINED, MeshStatus.JOINING].includes(constant.JOIN_MESH);
    if (isOut) this.stopWatch = this.after(OFFLINE_MS, () => this.setState({ isOffline: true }));
    else if (this.state.isOffline) this.setState({ isOffline: false });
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
    joinHome(home, HomeChange.SWITCHED);
  }

  openNetworks = () => {
    this.close();
    this.navigation.navigate('NetManagement');
  };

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
    openAppSettings().catch(() => toastLong(I18n.t('allow_location_tips')));
  }
}
