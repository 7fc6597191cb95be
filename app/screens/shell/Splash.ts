import { Platform } from 'react-native';
import { HttpUtils } from '../../cloud/HttpUtils';
import { ThemeUtil } from '../../cloud/ThemeUtil';
import { constant } from '../../core/constant';
import { currentHome } from '../../core/home/homes';
import { LoadStatus } from '../../core/meshStatus';
import { SyncStorage } from '../../core/SyncStorage';
import { Screen } from '../../core/screen/Screen';
import { settings } from '../../core/settings';
import { PingUtil } from '../../devices/sync/PingUtil';
import { MeshDataChannelUtil } from '../../firmware/MeshDataChannelUtil';
import { DeviceFunctionUtil } from '../../mesh/DeviceFunctionUtil';
import { leaveDemo } from '../../mesh/demo/demoHome';
import { isMeshReady, joinHome } from '../../mesh/joinHome';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { leaveApp } from '../../platform/system/life';
import { homeRoute } from '../common/homeRoute';
import { openPrivacyPolicy } from '../common/openPrivacyPolicy';
import { AppUpdateInfo } from '../mine/AppUpdateInfo';

const SHOWN_MS = 2500;
const PING_MS = 1000;

/** The shops of iPhones and Google ask for the user's consent themselves. */
const isFromShop = () => Platform.OS === 'ios' || settings.BUILD_CHANNEL === 'android-googlePlay';

/** Starts the mesh, joins the current home, and hands over to the first page. */
export class Splash extends Screen<undefined, { isFirst: boolean }> {
  /** The user's consent is still missing. */
  state = { isFirst: !isFromShop() && !SyncStorage.getText('firstUsing') };

  mounted() {
    ZiRuzUdi.zqBleInit();
    leaveDemo();
    if (!this.state.isFirst) this.userAgree();
    this.enterHome();

    this.listen(meshEvents, 'version', version => this.reportVersion(version));
    this.listen(meshEvents, 'onMeshStatus', status => {
      constant.JOIN_MESH = status;
    });
    this.listen(meshEvents, 'load', status => this.pinged(status));
    this.listen(meshEvents, 'deviceNum', count => {
      constant.ALL_DEVICES_NUM = count;
      PingUtil.pingData();
    });
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
    MeshUtil.otaPing();
    MeshDataChannelUtil.registerMeshDataChannel();
    ZiRuzUdi.getVersion();

    this.after(SHOWN_MS, () => {
      if (!this.state.isFirst) this.handOver();
    });
  }

  private enterHome() {
    const home = currentHome();
    if (!home) return;
    joinHome(home);
    const { netId, password, name } = home.netData[0];
    // After this screen has gone the home page listens.
    if (!isMeshReady()) this.listen(meshEvents, 'onServiceConnected', () => MeshUtil.joinMesh(netId, password, name));
  }

  agree() {
    this.setState({ isFirst: false });
    this.userAgree();
    this.handOver();
  }

  disagree() {
    leaveApp();
  }

  openPolicy = openPrivacyPolicy;

  /** With the user's consent the phone may be identified and the cloud be asked. */
  private userAgree() {
    SyncStorage.putValue('firstUsing', '1');
    constant.PHONE_IMEI = ZiRuzUdi.getPhoneMac();
    ThemeUtil.getThemeInfo(constant.THEME_UID);
    this.loadCatalogue();
  }

  private loadCatalogue() {
    DeviceFunctionUtil.initDevicesFunction();
    HttpUtils.getCidPidInfo();
  }

  private handOver() {
    const route = homeRoute();
    this.navigation.replace(route);
    // A phone that has just been switched on may only now be connected.
    if (route !== 'MainEducatePage') this.loadCatalogue();
  }

  private reportVersion(version: string) {
    AppUpdateInfo.APP_CURRENT_VERSION = version;
    if (!constant.PHONE_IMEI) return;
    HttpUtils.newPostJson(constant.APP_INFO, { deviceId: constant.PHONE_IMEI, name: constant.APP_NAME, version });
  }

  private pinged(status: number) {
    constant.PING_STATUS = status;
    const finish = () => {
      constant.JOIN_MESH_PING_FINISH = 1;
    };
    if (status === LoadStatus.PING_FINISHED) finish();
    // Most devices have answered by then, and the home tab needn't wait for the last one.
    else if (status === LoadStatus.PING_STARTED) this.after(PING_MS, finish);
  }
}
