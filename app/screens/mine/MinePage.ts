import { Platform } from 'react-native';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { I18n } from '../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { RequestPermissionUtil } from '../../core/RequestPermissionUtil';
import { SyncStorage } from '../../core/SyncStorage';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import type { PictureName } from '../../core/theme/pictures';
import type { TextKey } from '../../i18n/en';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { AppUpdateInfo } from './AppUpdateInfo';

export type Entry = { label: TextKey; picture?: PictureName; open: () => void };

/** The entries of one card; those that are false aren't offered. */
export type Entries = readonly (Entry | false)[];

const UPLOAD_MS = 5000;

/** A menu about the app itself, with its version: each edition has one, and says what stands on it. */
export abstract class MinePage extends Screen<undefined, { version: string }> {
  state = { version: AppUpdateInfo.APP_CURRENT_VERSION };

  /** What most of them offer. */
  protected readonly entries = {
    networks: {
      label: 'page1_txt6',
      picture: 'SET_ICON_SIGNAL',
      open: () => this.navigation.navigate('NetManagement'),
    },
    platforms: {
      label: 'connect_other_platform',
      picture: 'DISANFANG_ICON',
      open: () => this.navigation.navigate('OtherPlatform'),
    },
    autoScenes: { label: 'auto_scene', picture: 'ME_ICON_ZDHCJ', open: () => this.openAutoScenes() },
    privacy: { label: 'about_us_btn2', picture: 'SET_ICON_ABOUT', open: () => this.navigation.navigate('WebViewHelp') },
    help: { label: 'page5_txt4', picture: 'SET_ICON_HELP', open: () => this.navigation.navigate('Help') },
    log: { label: 'page5_txt5', picture: 'SET_ICON_UPLOAD', open: () => this.uploadLog() },
    sharedNetwork: { label: 'scan_shared_network', picture: 'ZHUTI_ICON_SCAN', open: () => this.scanSharedNetwork() },
    settings: { label: 'page5_txt6', picture: 'SET_ICON_SET', open: () => this.navigation.navigate('AppSetting') },
    demo: (open: () => void): Entry => ({ label: 'vr_demo', picture: 'ME_ICON_XN', open }),
  } satisfies Record<string, Entry | ((open: () => void) => Entry)>;

  private endUpload = () => {};

  abstract cards(): readonly Entries[];

  /** Stands above the cards. */
  abstract logo(): PictureName | undefined;

  title() {
    return I18n.t('page5_txt1');
  }

  /** Stands below the logo. */
  caption() {
    return '';
  }

  /** Stands below the cards. */
  smallPrint() {
    return `Version: ${this.state.version}\n${I18n.t('update_info')}`.trim();
  }

  mounted() {
    this.listen(meshEvents, 'version', version => this.setState({ version }));
    // The answer is told even when it comes late.
    this.listen(meshEvents, 'uploadLog', result => {
      this.endUpload();
      toastShort(I18n.t(result === 1 ? 'toast26' : 'toast27'));
    });
    ZiRuzUdi.getVersion();
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
  }

  private uploadLog() {
    ZiRuzUdi.uploadLog();
    this.endUpload = this.showLoading(UPLOAD_MS);
  }

  /** Something has to keep the time: a gateway that can, or a device with a clock. */
  private openAutoScenes() {
    const { isHomekitGateway, isTimeSet } = DeviceFunctionByPidCidUtil;
    const gateway = constant.ALL_DEVICES_UNITS.find(({ pid, cid }) => isHomekitGateway(pid, cid));
    const hasClock = constant.ALL_DEVICES.some(({ productId, companyId }) => isTimeSet(productId, companyId));
    if (isDemo() || !(gateway || hasClock)) toastShort(I18n.t('no_homekit_tips'));
    else this.navigation.navigate('AutoScene', { btAddr: gateway?.controlId ?? '' });
  }

  /** The phone will have to look around for that network; it is asked meanwhile. */
  private scanSharedNetwork() {
    if (!SyncStorage.getText('location')) RequestPermissionUtil.requestPermission();
    this.navigation.navigate('ScanQR');
  }
}
