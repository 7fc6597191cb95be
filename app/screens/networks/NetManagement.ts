import { Platform } from 'react-native';
import { isLoggedIn } from '../../cloud/account';
import { HttpUtils } from '../../cloud/HttpUtils';
import { address } from '../../cloud/request';
import { isRemoteTheme } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { isOrvine } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { readHomes } from '../../core/home/homes';
import { newHome } from '../../core/home/newHome';
import { RequestPermissionUtil } from '../../core/RequestPermissionUtil';
import { SyncStorage } from '../../core/SyncStorage';
import { LoadingKind } from '../../core/screen/loadingKinds';
import { Screen } from '../../core/screen/Screen';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { openHomePage } from '../common/homeRoute';
import { hasAdminPassword, setAdminPassword } from '../common/password/adminPassword';
import { waitFor } from '../common/writes/waitFor';
import { readCloudHomes } from './cloudHomes';
import { takeNetworkName } from './details/renameNetwork';
import { NetworkJoin } from './NetworkJoin';
import {
  currentNetwork,
  FOUND,
  type FoundNetwork,
  isNamed,
  type KnownNetwork,
  knownNetwork,
  type NetworkRow,
  otherNetworks,
} from './networkRows';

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
  /** What the cloud tells of them; nothing while it has only been asked. */
  private readonly known = new Map<string, KnownNetwork | undefined>();
  /** The networks of the account: themes that live in the cloud list no others. */
  private inAccount?: ReadonlySet<string>;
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

  /** Asks about each network around that isn't stored, one after the other and once a visit. */
  private async askCloud() {
    if (!(await HttpUtils.getNetInfo())) return;
    const stored = new Set(readHomes().map(home => String(home.netData[0].netId)));
    for (const { homeid, centralAddr } of this.found) {
      const id = String(homeid);
      if (stored.has(id) || this.known.has(id)) continue;
      this.known.set(id, undefined);
      const query = address`/meshId/${id}?deviceUid=${constant.PHONE_IMEI}`;
      const node = centralAddr ? address`&bdAddr=${centralAddr}` : '';
      const reply = await HttpUtils.newGet(constant.HOME_MESH_URL + query + node, knownNetwork);
      if (!reply) continue;
      this.known.set(id, reply.error ? {} : reply);
      this.showNetworks();
    }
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
    const { netId, name, accessMode, meshUid, themeUid } = chosen;
    if (name.toUpperCase() === constant.DEMO_NET_NAME) {
      MeshUtil.saveDemo();
      openHomePage(this.navigation);
      return;
    }
    ZiRuzUdi.stopScanNet(0);
    this.networkJoin.start(newHome({ netId, name, password }, { accessMode, meshUid, themeUid }));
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

  private openCreation() {
    const isOpen = !isOrvine() || hasAdminPassword();
    if (isOpen) this.navigation.navigate(this.creation());
    else this.setState({ dialog: 'adminPassword', refusal: undefined });
  }

  /** Homes that live in the cloud are made there, by who has logged in. */
  private creation() {
    if (!isRemoteTheme()) return 'AddHome';
    return isLoggedIn() ? 'CreateHome' : 'Login';
  }
}
