import { HttpUtils } from '../../cloud/HttpUtils';
import { mayChangeHome } from '../../cloud/mayChangeHome';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import type { Ending } from '../../core/Life';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { GateWayUtil } from '../../devices/GateWayUtil';
import { gatewayAddress, isAddress, readIpInfo, readIpSetting } from '../../devices/gatewayAddress';
import { MeshUtil } from '../../mesh/MeshUtil';
import { ProfileConstant } from '../../mesh/vendor/profileConstant';
import { meshEvents } from '../../platform/mesh';
import type { Bytes } from '../../platform/mesh/contract';
import { type FixedAddress, IpType } from '../common/gateway/fixedAddress';
import { kindOfType } from '../common/gateway/gatewayKinds';
import { isReachable } from '../common/guards';
import { hearDevice } from '../common/reading/hearDevice';
import { removeDevice } from '../common/writes/removeDevices';

const { NETWORK_MODE_ETH, NETWORK_MODE_WIFI } = ProfileConstant;

/** So many taps on the title, each within so many ms of the last, show the gateway's addresses. */
const DIAGNOSIS = { taps: 3, ms: 2000 };

type State = FixedAddress & {
  /** Whether the connection method can be chosen. */
  isMethod: boolean;
  /** These are missing until the gateway has told them. */
  methodType?: number;
  ipType?: number;
  port?: number;
  /** The address that it was given. Without its cable, or until it restarts, it tells another as its present one. */
  fixed?: Partial<FixedAddress>;
  asksToReset: boolean;
};

/** How one gateway is connected, as it tells over the mesh, and the ways to change that. */
export class GateWaySetting extends Screen<Routes['GateWaySetting'], State> {
  readonly kind = kindOfType(this.params.gateWayType);

  state: State = {
    methodType: this.kind.hasNoCable ? NETWORK_MODE_WIFI : undefined,
    isMethod: !!this.kind.showsMethod,
    ipAddress: '',
    router: '',
    subnetMask: '',
    asksToReset: false,
  };

  /** On the customer's own server the page may show another connection method than the gateway has told. */
  private toldMethod?: number;
  private stopAsking?: Ending;
  private taps = { count: 0, time: 0 };

  mounted() {
    const { btAddr, isLine } = this.params;
    hearDevice(this, btAddr, meshEvents, {
      onIpCurrentGet: ({ ip }) => this.takeAddress(ip),
      onIpSettingGet: ({ ip }) => this.takeSetting(ip),
    });
    hearDevice(this, btAddr, appEvents, { gate_way_setting: ({ data }) => this.takeMethod(data) });
    if (!isLine) return;
    this.stopAsking = this.every(constant.GET_JSON_DATA_TIME, () => {
      this.askMethod();
      this.askAddress();
    });
    if (this.kind.tellsMethod) this.askMethod();
    else this.askAddress();
  }

  // What the gateway tells

  private askMethod() {
    if (this.kind.tellsMethod && this.state.methodType === undefined) {
      GateWayUtil.getNetworkTypeSelf(this.params.btAddr);
    }
  }

  private askAddress() {
    MeshUtil.getIpInfo(this.params.btAddr);
    MeshUtil.getIpSetting(this.params.btAddr);
  }

  private takeAddress(ip: Bytes) {
    const told = readIpInfo(ip);
    if (!told) return;
    const { method, ...address } = told;
    this.toldMethod = method ?? this.toldMethod;
    gatewayAddress.keep(this.params.btAddr, address.ipAddress);
    this.take({ ...address, isMethod: this.hasMethod(method !== undefined), methodType: this.methodBy(method) });
  }

  /** Not every gateway that has a choice says so in each answer. */
  private hasMethod = (isTold: boolean) => isTold || !!this.kind.showsMethod;

  /** A gateway that names no method has nothing but its cable, unless it has a message of its own for that. */
  private methodBy(told: number | undefined) {
    const known = this.state.methodType ?? (this.kind.tellsMethod ? undefined : NETWORK_MODE_ETH);
    // On the customer's own server only that message counts.
    return constant.THEME_UID === constant.SELF_THEME_UID ? known : (told ?? known);
  }

  private takeSetting(ip: Bytes) {
    const told = readIpSetting(ip);
    if (!told) return;
    const { fixed, hasMethod } = told;
    this.take({ ipType: fixed ? IpType.MANUAL : IpType.AUTOMATIC, fixed, isMethod: this.hasMethod(hasMethod) });
  }

  private takeMethod([subOp, methodType]: Bytes) {
    if (subOp !== GateWayUtil.NETWORK_OP_SET_WIFI_SUB_OPCODE_QEURY_CURRENT_NETWORK_TYPE_RESP) return;
    if (methodType === undefined) return;
    this.toldMethod = methodType;
    this.take({ methodType, isMethod: true });
    // The method can't be changed before the address setting is known.
    if (this.state.ipType === undefined) this.askAddress();
  }

  private take(told: Partial<State>) {
    this.setState(told);
    const { ipAddress, ipType, methodType } = this.state;
    if (isAddress(ipAddress) && ipType !== undefined && methodType !== undefined) this.stopAsking?.();
  }

  // Rows

  private isOnline = () => isReachable({ isLine: Number(this.params.isLine) });

  /** What both screens that change the connection send unless the user chooses another. */
  private get method() {
    return this.toldMethod ?? this.state.methodType;
  }

  /** The screens that change the connection close this one with themselves. */
  private get gateway() {
    const { btAddr, gateWayType } = this.params;
    return { btAddr, gateWayType, key: this.navigation.key };
  }

  // Both send the method with the address: a guess would take away a fixed address, or the Wi-Fi.

  openMethod = () => {
    if (!this.isOnline()) return;
    const { ipType, fixed } = this.state;
    const methodType = this.method;
    const lacksAddress = this.kind.methodNeedsAddress && ipType === undefined;
    if (methodType === undefined || lacksAddress) return toastShort(I18n.t('gateway_unanswered'));
    this.stopAsking?.();
    const { ipAddress, router, subnetMask } = { ...this.state, ...fixed };
    const address = { ipType, ipAddress, router, subnetMask };
    this.navigation.navigate('GateWayMethodSetting', { ...this.gateway, methodType, ...address });
  };

  openAddress = () => {
    if (!this.isOnline() || !this.kind.restartedBy) return;
    const { ipType } = this.state;
    const methodType = this.method;
    if (methodType === undefined || ipType === undefined) return toastShort(I18n.t('gateway_unanswered'));
    this.stopAsking?.();
    this.navigation.navigate('GateWayIPSetting', { ...this.gateway, methodType, ipType });
  };

  openMore = () => {
    const { btAddr, gateWayType } = this.params;
    if (this.isOnline()) this.navigation.navigate('GateWayMoreSetting', { btAddr, gateWayType });
  };

  openServer = () => {
    if (this.isOnline()) this.navigation.navigate('GateWayServerSetting', { btAddr: this.params.btAddr });
  };

  tapTitle = () => {
    const { count, time } = this.taps;
    const isInRow = count === 0 || Date.now() - time < DIAGNOSIS.ms;
    this.taps = { count: isInRow ? count + 1 : 0, time: Date.now() };
    if (this.taps.count < DIAGNOSIS.taps) return;
    this.taps.count = 0;
    const { btAddr } = this.params;
    toastShort(`${btAddr},${gatewayAddress.of(btAddr) ?? ''}`);
  };

  // Reset

  askToReset = async () => this.setState({ asksToReset: await mayChangeHome() });

  closeDialog = () => this.setState({ asksToReset: false });

  reset = async () => {
    const { btAddr, isLine } = this.params;
    this.closeDialog();
    if (!(await removeDevice(this, btAddr))) return;
    if (isLine) HttpUtils.unbindGateWay(btAddr);
    gatewayAddress.forget(btAddr);
    appEvents.emit('delete_gateway', btAddr);
    this.navigation.goBack();
  };
}
