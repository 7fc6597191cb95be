import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { confirm, deviceWrite } from '../../devices/confirmed';
import { GateWayUtil } from '../../devices/GateWayUtil';
import { readAddresses } from '../../devices/gatewayAddress';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents } from '../../platform/mesh';
import { type FixedAddress, fixedAddress, IpType, SETTLE_MS, setAddress } from '../common/gateway/fixedAddress';
import { kindOfType } from '../common/gateway/gatewayKinds';
import { isInMesh } from '../common/guards';
import { DeviceValues } from '../common/reading/DeviceValues';
import { hearDevice } from '../common/reading/hearDevice';
import { waitFor } from '../common/writes/waitFor';

type State = {
  isManual: boolean;
  /** Asks for the field that Done found to be no address. */
  fault?: TextKey;
  asksForRestart: boolean;
};

/** Gives a gateway a fixed address, or leaves its address to the router. */
export class GateWayIPSetting extends Screen<Routes['GateWayIPSetting'], State> {
  state: State = { isManual: this.params.ipType === IpType.MANUAL, asksForRestart: false };

  private readonly values = new DeviceValues<FixedAddress>(this);

  mounted() {
    const { btAddr, ipType } = this.params;
    if (ipType !== IpType.MANUAL) return;
    hearDevice(this, btAddr, meshEvents, { onIpSettingGet: ({ ip }) => this.values.read(readAddresses(ip)) });
    confirm(
      deviceWrite(
        btAddr,
        () => MeshUtil.getIpSetting(btAddr),
        'onIpSettingGet',
        ({ ip }) => readAddresses(ip) !== undefined,
      ),
      { life: this },
    );
  }

  get address(): FixedAddress {
    return { ipAddress: '', router: '', subnetMask: '', ...this.values.now };
  }

  choose = (isManual: boolean) => this.setState({ isManual, fault: undefined });

  type(typed: Partial<FixedAddress>) {
    this.values.choose(typed);
    this.setState({ fault: undefined });
  }

  finish = async () => {
    const { btAddr, methodType, gateWayType } = this.params;
    const address = this.state.isManual ? fixedAddress(this.address) : undefined;
    if (typeof address === 'string') return this.refuseEntry({ fault: address });
    if (!isInMesh()) return;

    const isTaken = await waitFor(this, () => setAddress(this, btAddr, address, methodType), { count: 1 });
    if (!isTaken) return toastShort(I18n.t('toast29'));

    const { restartedBy } = kindOfType(gateWayType);
    if (restartedBy === 'user') return this.setState({ asksForRestart: true });
    if (restartedBy === 'app') GateWayUtil.rebootBridge(btAddr);
    this.showLoading(SETTLE_MS, undefined, () => {
      toastShort(I18n.t('toast28'));
      this.leave();
    });
  };

  /** Past the gateway's own screen, whose values no longer hold. */
  leave = () => this.navigation.goBackFrom(this.params.key);
}
