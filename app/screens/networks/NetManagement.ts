import { Platform } from 'react-native';
import { isLoggedIn } from '../../cloud/account';
import { HttpUtils } from '../../cloud/HttpUtils';
import { type KnownNetwork, lookUpNetwork } from '../../cloud/knownNetwork';
import { ThemeUtil } from '../../cloud/ThemeUtil';
import { isRemoteTheme } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentHome, homeOf } from '../../core/home/homes';
import { newHomeTheme, themeOf } from '../../core/home/homeTheme';
import type { NetEntry } from '../../core/home/homeTypes';
import { newHome } from '../../core/home/newHome';
import { I18n } from '../../core/I18n';
import { RequestPermissionUtil } from '../../core/RequestPermissionUtil';
import { SyncStorage } from '../../core/SyncStorage';
import { LoadingKind } from '../../core/screen/loadingKinds';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { openHomePage } from '../common/homeRoute';
import { hasAdminPassword, setAdminPassword } from '../common/password/adminPassword';
import { waitFor } from '../common/writes/waitFor';
import { readCloudHomes } from './cloudHomes';
import { takeNetworkName } from './details/renameNetwork';
import { NetworkJoin } from './NetworkJoin';
import { currentNetwork, FOUND, type FoundNetwork, isNamed, type NetworkRow, otherNetworks } from './networkRows';

const SHORTEST_PASSWORD = 4;
const REFRESH_MS = 2000;

type State = {
  current?: NetworkRow;
  others: NetworkRow[];
  isRefreshing: boolean;
  dialog?: 'join' | 'adminPassword' | 'theme';
  /** The network that the dialog is about. */
  chosen?: NetworkRow;
  /** Why the password that was entered last could not be taken. */
  refusal?: TextKey;
};

/** The networks that the phone has stored or hears around it. */
export class NetManagement extends Screen<undefined, State> {
  state: State = { others: [], isRefreshing: false };

  private found: readonly FoundNetwork[] = [];
  /** What the cloud has told of them. */
  private readonly known = new Map<string, KnownNetwork>();
  /** Each is asked about once, unless the answer fails to come. */
  private readonly lookUps = new Map<string, Promise<KnownNetwork | undefined>>();
  /** The networks of the account, in themes that live in the cloud. */
  private inAccount?: ReadonlySet<string>;
  /** The app has the look of the home that is being made. */
  private isLookLent = false;
  private readonly networkJoin = new NetworkJoin(this, {
    joined: () => {
      appEvents.emit('loading', LoadingKind.NONE);
      openHomePage(this.navigation);
    },
    refused: why => {
      appEvents.emit('loading', LoadingKind.NONE);
      this.setState({ dialog: 'join', refusal: why });
      this.scan();
    },
  });

  mounted() {
    this.networkJoin.mounted();
    this.listen(meshEvents, 'onHomeidFound', found => this.hear(found));
    this.listen(meshEvents, 'onMeshStatus', () => this.showNetworks());
    this.listen(appEvents, 'create', () => this.showNetworks());
    this.listen(appEvents, 'update_mesh_name', () => this.showNetworks());
    this.listen(appEvents, 'home_list', () => this.readAccount());
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
    if (!SyncStorage.getText('location')) this.preparePhone();
    this.askAccount();
  }

  focused() {
    this.returnLook();
    this.showNetworks();
    this.scan();
  }

  blurred() {
    ZiRuzUdi.stopScanNet(0);
  }

  unmounted() {
    ZiRuzUdi.stopScanNet(0);
    this.networkJoin.stop();
  }

  refresh() {
    this.setState({ isRefreshing: true });
    this.after(REFRESH_MS, () => this.setState({ isRefreshing: false }));
    this.preparePhone();
    this.askAccount();
    this.scan();
  }

  /** Android finds nothing for an app that may not look around. */
  private async preparePhone() {
    if (Platform.OS !== 'android') return;
    if (SyncStorage.getText('location')) {
      ZiRuzUdi.openBluetooth();
      return;
    }
    await RequestPermissionUtil.requestPermission();
    this.scan();
  }

  // The list

  private showNetworks() {
    const isAccount = isRemoteTheme();
    const others = otherNetworks(isAccount ? [] : this.found, this.known, isAccount ? this.inAccount : undefined);
    this.setState({ current: currentNetwork(), others });
  }

  private scan() {
    if (!isRemoteTheme()) ZiRuzUdi.scanNet();
  }

  private hear(found: readonly FoundNetwork[]) {
    if (isRemoteTheme() || JSON.stringify(found) === JSON.stringify(this.found)) return;
    this.found = found;
    this.takeName();
    this.showNetworks();
    this.askCloud();
  }

  /** Another phone may have renamed the current network. */
  private takeName() {
    const current = currentNetwork();
    const name = this.found.find(({ homeid }) => String(homeid) === current?.netId)?.name;
    if (isNamed(name) && name !== current?.name) takeNetworkName(name);
  }

  /** Asks about each network around that isn't stored, one after the other. */
  private async askCloud() {
    const ids = this.found.map(({ homeid }) => String(homeid)).filter(id => !homeOf(id));
    for (const id of ids) {
      if (!this.lookUps.has(id) && (await this.lookUp(id))) this.showNetworks();
    }
  }

  private lookUp(netId: string) {
    const underWay = this.lookUps.get(netId);
    if (underWay) return underWay;
    const node = this.found.find(({ homeid }) => String(homeid) === netId)?.centralAddr;
    const asking = lookUpNetwork(netId, node).then(known => {
      if (known) this.known.set(netId, known);
      else this.lookUps.delete(netId);
      return known;
    });
    this.lookUps.set(netId, asking);
    return asking;
  }

  /** The list of the account's homes is read at the start, when the server may not have answered. */
  private askAccount() {
    if (!isRemoteTheme()) return;
    if (isLoggedIn() && constant.HOME_LIST.length === 0) HttpUtils.getHomeList();
    else this.readAccount();
  }

  private async readAccount() {
    this.inAccount = (await readCloudHomes()) ?? this.inAccount;
    this.showNetworks();
  }

  choose(chosen: NetworkRow) {
    if (chosen.status === FOUND) this.setState({ dialog: 'join', chosen, refusal: undefined });
    else this.navigation.navigate('NetDetails', chosen);
  }

  closeDialog() {
    this.setState({ dialog: undefined });
    this.networkJoin.stop();
  }

  /** Joins the chosen network, which isn't stored yet. */
  join(password: string) {
    const { chosen } = this.state;
    if (!chosen) return;
    if (password.length < SHORTEST_PASSWORD) return this.refuseEntry({ refusal: 'add_home_txt5' });
    this.setState({ dialog: undefined });
    const { netId, name } = chosen;
    if (name.toUpperCase() === constant.DEMO_NET_NAME) {
      MeshUtil.saveDemo();
      openHomePage(this.navigation);
      return;
    }
    ZiRuzUdi.stopScanNet(0);
    this.enter({ netId, name, password });
  }

  /** A public network is one from the start: its scenes are in the cloud. */
  private async enter(network: Pick<NetEntry, 'netId' | 'name' | 'password'>) {
    const known = this.known.get(network.netId) ?? (await waitFor(this, () => this.lookUp(network.netId)));
    const { accessMode = '', uid: meshUid, themeUid } = known ?? {};
    this.networkJoin.start(newHome(network, { accessMode, meshUid, themeUid }));
  }

  // A new network

  createNet() {
    const isAllowed = SyncStorage.getText('location') && SyncStorage.getText('readWrite');
    if (!isAllowed) RequestPermissionUtil.requestPermission();
    if (SyncStorage.getText('themeUid')) this.openCreation();
    else this.setState({ dialog: 'theme' });
  }

  useDefaultTheme() {
    SyncStorage.putValue('themeUid', constant.DEFAULT_THEME_UID);
    this.setState({ dialog: undefined });
    this.openCreation();
  }

  scanTheme() {
    this.setState({ dialog: undefined });
    this.navigation.navigate('ScanThemeQR', { callback: () => this.openCreation() });
  }

  async setAdminPassword(password: string) {
    if (!password) return this.refuseEntry({ refusal: 'please_input_pwd' });
    this.setState({ dialog: undefined });
    await waitFor(this, () => setAdminPassword(password));
    this.navigation.navigate('AddHome');
  }

  /** The theme that the new home gets decides, whatever the current one has. */
  private openCreation() {
    const theme = newHomeTheme();
    if (isRemoteTheme(theme)) return this.createInCloud(theme);
    const isOpen = theme !== constant.ORVINE_THEME_UID || hasAdminPassword();
    if (isOpen) this.navigation.navigate('AddHome');
    else this.setState({ dialog: 'adminPassword', refusal: undefined });
  }

  /** Such homes are made by who has logged in. The account and its server belong to the theme on show. */
  private async createInCloud(theme: string) {
    if (theme !== constant.THEME_UID) {
      this.isLookLent = true;
      await waitFor(this, () => ThemeUtil.getThemeInfo(theme));
      if (theme !== constant.THEME_UID) return toastShort(I18n.t('check_net'));
    }
    this.navigation.navigate(isLoggedIn() ? 'CreateHome' : 'Login');
  }

  /** Nothing has come of the new home. */
  private returnLook() {
    const home = currentHome();
    if (this.isLookLent && home) ThemeUtil.show(themeOf(home));
    this.isLookLent = false;
  }
}
