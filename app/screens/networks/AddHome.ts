import { RemoteUtil } from '../../cloud/RemoteUtil';
import { uploadDefaultScenes } from '../../cloud/sharedScenes';
import { nameFault } from '../../core/ble/names';
import { constant } from '../../core/constant';
import { editHomes, readHomes } from '../../core/home/homes';
import { newHomeTheme } from '../../core/home/homeTheme';
import type { HomeEntry, NetEntry } from '../../core/home/homeTypes';
import { newHome, newNetId } from '../../core/home/newHome';
import { defaultRooms } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import { Screen } from '../../core/screen/Screen';
import { toastLong, toastShort } from '../../core/screen/ToastUtil';
import { joinHome, leaveHome } from '../../mesh/joinHome';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents } from '../../platform/mesh';
import type { MeshEvents } from '../../platform/mesh/contract';
import { openHomePage } from '../common/homeRoute';
import { registerNetwork } from './registerNetwork';

export const PASSWORD_LENGTH = 4;
/** The position, the cloud's answers and the scenes each have a time limit of their own; together they stay below. */
const REGISTER_MS = 30_000;

/** A network whose remote control has told the phone its id and password. */
type SharedNetwork = MeshEvents['onHomeidShareRecv'];

type State = {
  netName: string;
  password: string;
  isPublic: boolean;
  fault?: { field: 'netName' | 'password'; text: string };
  rooms: { name: string; isChecked: boolean }[];
  /** The new home takes this network over. */
  shared?: SharedNetwork;
  /** `shared` waits for a remote control; `heard` is the one that reported last. */
  dialog?: 'tips' | 'shared';
  heard?: SharedNetwork;
};

const isTaken = (name: string) => readHomes().some(home => home.netData[0]?.name === name);

/** "My home", or "My home 2" for who has one already. */
function freeName() {
  const name = I18n.t('my_home');
  let free = name;
  for (let number = 2; isTaken(free); number += 1) free = `${name} ${number}`;
  return free;
}

export const sharedName = ({ homeid }: SharedNetwork) => I18n.t('remote_network') + homeid;

/** Creates a home and enters it. */
export class AddHome extends Screen<undefined, State> {
  state: State = {
    netName: freeName(),
    password: '',
    isPublic: false,
    rooms: (['room1', 'room2', 'room3'] as const).map(key => ({ name: I18n.t(key), isChecked: true })),
  };

  /** Form, theme and rooms of the new home go by this one. */
  readonly themeUid = newHomeTheme();

  private isRegistering = false;

  mounted() {
    this.listen(meshEvents, 'onHomeidShareRecv', heard => this.setState({ heard }));
  }

  /** The cloud is making a network for this home: leaving now would lose it. */
  backPressed() {
    return this.isRegistering;
  }

  edit(field: 'netName' | 'password', text: string) {
    this.setState({ [field]: text, fault: undefined });
  }

  toggleRoom(index: number) {
    const rooms = this.state.rooms.map((room, at) => (at === index ? { ...room, isChecked: !room.isChecked } : room));
    this.setState({ rooms });
  }

  listenToRemote() {
    RemoteUtil.scanShareHome();
    this.setState({ dialog: 'shared', heard: undefined });
  }

  takeShared() {
    const { heard } = this.state;
    if (!heard) {
      toastShort(I18n.t('toast9'));
      return;
    }
    this.setState({ shared: heard, netName: sharedName(heard), password: heard.password, dialog: undefined });
  }

  async finish() {
    if (this.isRegistering) return;
    const { password, isPublic, rooms, shared } = this.state;
    const name = this.state.netName.trim();
    const fault = this.faultOf(name);
    if (fault) return this.refuseEntry({ fault });
    if (name.toUpperCase() === constant.DEMO_NET_NAME) {
      leaveHome();
      MeshUtil.saveDemo();
      openHomePage(this.navigation);
      return;
    }

    const network = { name, password };
    const { themeUid } = this;
    const roomNames = rooms.filter(room => room.isChecked).map(room => room.name);
    const details = { themeUid, rooms: defaultRooms(roomNames, themeUid) };
    if (isPublic && !shared) {
      await this.createPublic(network, details);
      return;
    }
    const adminPwd = shared ? undefined : SyncStorage.getText('adminPwd') || undefined;
    this.enter(newHome({ ...network, netId: shared?.homeid ?? newNetId() }, { ...details, adminPwd }));
    openHomePage(this.navigation);
  }

  private faultOf(name: string): State['fault'] {
    const { password, shared } = this.state;
    const unfit = nameFault(name, constant.DEVICE_NAME_LENGTH);
    if (unfit) return { field: 'netName', text: unfit };
    // The password of a shared network is what it is.
    if (!shared && password.length !== PASSWORD_LENGTH) return { field: 'password', text: I18n.t('toast11') };
    const isStored = readHomes().some(home => String(home.netData[0]?.netId) === shared?.homeid);
    return isStored || isTaken(name) ? { field: 'netName', text: I18n.t('toast12') } : undefined;
  }

  private async createPublic(
    network: { name: string; password: string },
    details: Pick<HomeEntry, 'themeUid'> & Pick<NetEntry, 'rooms'>,
  ) {
    this.isRegistering = true;
    const hideLoading = this.showLoading(REGISTER_MS);
    try {
      const registered = await registerNetwork({ ...network, themeUid: details.themeUid });
      if (!registered) return;
      const { netId, meshUid } = registered;
      this.enter(newHome({ ...network, netId }, { ...details, meshUid, accessMode: constant.NET_AUTHORITH_SHARE }));
      const isComplete = await uploadDefaultScenes();
      openHomePage(this.navigation);
      if (!isComplete) toastLong(I18n.t('check_net'));
    } finally {
      hideLoading();
      this.isRegistering = false;
    }
  }

  private enter(home: HomeEntry) {
    editHomes(homes => homes.push(home));
    joinHome(home);
  }
}
