import { HttpUtils } from '../../../cloud/HttpUtils';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { GateWayUtil } from '../../../devices/GateWayUtil';
import { isReachable } from '../../../screens/common/guards';
import { removeDevice } from '../../../screens/common/writes/removeDevices';
import { accepted, SchoolUtil } from './SchoolUtil';

/** Wi-Fi, with an address from the router: a classroom's gateway knows no other way. */
const CONNECTION = {
  gateWayType: GateWayUtil.GATE_WAY_TYPE_WIFI,
  methodType: 1,
  ipType: 0,
  ipAddress: '',
  router: '',
  subnetMask: '',
};

async function unbind(btAddr: string) {
  const binding = accepted(await SchoolUtil.getGateWayUid(btAddr));
  if (binding) accepted(await SchoolUtil.deleteGateway(binding.uid));
}

/** The classroom's gateway: the ways to its Wi-Fi and its firmware, and out of the mesh and the school cloud. */
export class EducateGatewaySetting extends Screen<Routes['EducateGatewaySetting'], { isAsking: boolean }> {
  state = { isAsking: false };

  private isOnline() {
    return isReachable({ isLine: Number(this.params.isLine) });
  }

  openMethod = () => {
    if (!this.isOnline()) return;
    this.navigation.navigate('GateWayMethodSetting', {
      ...CONNECTION,
      btAddr: this.params.btAddr,
      key: this.navigation.key,
    });
  };

  openFirmware = () => {
    const { btVersion: version, btAddr } = this.params;
    if (this.isOnline() && version) this.navigation.navigate('Firmware', { version, btAddr });
  };

  askToDelete = async () => {
    if (await HttpUtils.getNetInfo()) this.setState({ isAsking: true });
    else toastShort(I18n.t('no_net_toast1'));
  };

  close = () => this.setState({ isAsking: false });

  /** One that is offline is only forgotten: it may come back, and stays bound. */
  confirm = async () => {
    const { btAddr, isLine } = this.params;
    this.close();
    if (!(await removeDevice(this, btAddr))) return;
    appEvents.emit('delete_gateway', btAddr);
    this.navigation.goBack();
    if (isLine) await unbind(btAddr);
  };
}
