import { MqttUtil } from '../../../cloud/remote/MqttUtil';
import { isRemoteTheme } from '../../../core/cloudUse';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { homeOf, isDemoHome } from '../../../core/home/homes';
import type { HomeEntry } from '../../../core/home/homeTypes';
import { newHome } from '../../../core/home/newHome';
import { isJoined } from '../../../core/home/reach';
import { lightRoomsOf } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { SyncStorage } from '../../../core/SyncStorage';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { joinHome } from '../../../mesh/joinHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { openHomePage } from '../../common/homeRoute';
import { isAdminPasswordOf } from '../../common/password/adminPassword';
import { type Watched, waitFor } from '../../common/writes/waitFor';
import { shareHome } from '../codes/sharedHome';
import { IN_REACH } from '../networkRows';
import { deleteFromAccount, forgetNetwork } from './removeNetwork';
import { renameNetwork } from './renameNetwork';
import { upload, uploadsOf } from './uploadHome';

type State = {
  isPwdShow: boolean;
  dialog?:
    | { kind: 'rename' | 'remove' }
    | { kind: 'code'; text: string; made: Date }
    /** `unlocked` is what the user wanted to do. */
    | { kind: 'adminPassword'; unlocked: () => void; isWrong?: boolean };
};

/** An upload goes on when its screen is left. */
let isUploading = false;

/** One stored network, and what can be done with it. */
export class NetDetails extends Screen<Routes['NetDetails'], State> {
  state: State = { isPwdShow: false };

  private isAdminKnown = false;
  private stopWaiting = () => {};

  mounted() {
    ZiRuzUdi.stopScanNet(1);
    this.listen(meshEvents, 'onMeshStatus', () => this.redraw());
    this.listen(appEvents, 'update_mesh_name', () => this.redraw());
  }

  /** As it is stored now, or else as the list knows it. */
  get home(): HomeEntry {
    const { netId, name, password = '', accessMode, themeUid, meshUid, homeUid: uuid } = this.params;
    const details = { authority: constant.OTHER, accessMode, themeUid, meshUid, uuid, rooms: [] };
    return homeOf(netId) ?? newHome({ netId, name, password }, details);
  }

  get roomCount() {
    return lightRoomsOf(this.home).length;
  }

  get isUsing() {
    return SyncStorage.getText('using') === this.params.netId && isJoined();
  }

  /** What is offered. Some of it only the themes with pictures of their own have. */
  get may() {
    const isDownloaded = !constant.IS_THEME_IMAGE_LOCAL;
    const isOnlyOnPhone = !isDemoHome(this.home) && !isRemoteTheme();
    return {
      rename: this.isUsing && !isDemo(),
      connect: !this.isUsing,
      connectRemotely: isRemoteTheme() && (isDownloaded || !this.isUsing),
      forget: isOnlyOnPhone,
      delete: !isOnlyOnPhone && isDownloaded,
      sync: isDownloaded && constant.THEME_UID === constant.SELF_THEME_UID,
    };
  }

  open = (kind: 'rename' | 'remove') => this.setState({ dialog: { kind } });
  close = () => this.setState({ dialog: undefined });

  // The password, and the code that holds it too

  private asAdmin(unlocked: () => void) {
    const isOrvine = [constant.THEME_UID, String(this.home.themeUid)].includes(constant.ORVINE_THEME_UID);
    if (isOrvine && !this.isAdminKnown) this.setState({ dialog: { kind: 'adminPassword', unlocked } });
    else unlocked();
  }

  async checkAdminPassword(entered: string) {
    const { dialog } = this.state;
    if (dialog?.kind !== 'adminPassword') return;
    this.isAdminKnown = await waitFor(this, () => isAdminPasswordOf(this.params.netId, entered));
    if (!this.isAdminKnown) return this.setState({ dialog: { ...dialog, isWrong: true } });
    this.close();
    dialog.unlocked();
  }

  showPwd = () => this.asAdmin(() => this.setState({ isPwdShow: !this.state.isPwdShow }));

  shareNet = () =>
    this.asAdmin(async () => {
      const text = await waitFor(this, () => shareHome(this.params.netId));
      if (text) this.setState({ dialog: { kind: 'code', text, made: new Date() } });
    });

  rename = (name: string) => {
    this.close();
    return waitFor(this, async () => toastShort(I18n.t((await renameNetwork(name)) ? 'toast13' : 'toast6')));
  };

  // Connecting

  connectNet = () => {
    const { home } = this;
    if (isDemoHome(home)) {
      MeshUtil.saveDemo();
    } else if (this.params.status === IN_REACH) {
      // A network in reach answers soon: its rooms are known before they are shown.
      this.stopWaiting();
      this.stopWaiting = this.listen(appEvents, 'group_names', () => {
        this.stopWaiting();
        openHomePage(this.navigation);
      });
      return joinHome(home, HomeChange.SWITCHED);
    } else joinHome(home);
    openHomePage(this.navigation);
  };

  /** Out of Bluetooth's reach the home is controlled through the cloud. */
  remoteNet = () => {
    const { home } = this;
    joinHome(home);
    MqttUtil.startRemoteTopic(home.uuid);
    openHomePage(this.navigation);
  };

  remove = () => {
    const { netId } = this.params;
    const { uuid } = this.home;
    this.close();
    forgetNetwork(netId);
    this.navigation.goBack();
    if (isRemoteTheme()) deleteFromAccount(netId, uuid);
  };

  syncData = async () => {
    const home = homeOf(this.params.netId);
    if (!home || isUploading) return toastShort(I18n.t(home ? 'ping_toast1' : 'sync_data_error'));
    const uploads = uploadsOf(home);
    const work = async ({ onProgress }: Watched) => {
      isUploading = true;
      try {
        toastLong(await upload(uploads, onProgress));
      } finally {
        isUploading = false;
      }
    };
    await waitFor(this, work, { tip: 'loading_tip2', count: uploads.length });
  };
}
