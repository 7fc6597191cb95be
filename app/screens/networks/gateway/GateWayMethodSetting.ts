import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { GateWayUtil, type WifiServer } from '../../../devices/GateWayUtil';
import type { TextKey } from '../../../i18n/en';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { type Connection, network } from '../../../platform/internet/network';
import { setBroker, tellGateway } from '../../common/gateway/broker';
import { fixedAddress, IpType, SETTLE_MS, setAddress } from '../../common/gateway/fixedAddress';
import { kindOfType } from '../../common/gateway/gatewayKinds';
import { isInMesh } from '../../common/guards';
import { hearDevice } from '../../common/reading/hearDevice';
import { type Watched, waitFor } from '../../common/writes/waitFor';
import { brokerFor } from './brokerFor';

const { NETWORK_MODE_ETH, NETWORK_MODE_WIFI } = ProfileConstant;
const {
  GATE_WAY_TYPE_HOMEKIT: HOMEKIT,
  GATE_WAY_TYPE_WIFI: WIFI_ONLY,
  GATE_WAY_TYPE_BRIDGE: BRIDGE,
  GATE_WAY_TYPE_GWWITHWIFIANDETHERNET: BOTH,
  GATE_WAY_TYPE_BRIDGEWITHWIFIANDETHERNET: BRIDGE_WITH_BOTH,
} = GateWayUtil;

type State = {
  isWifi: boolean;
  ssid: string;
  password: string;
  /** The field that Done found empty. */
  missing?: 'ssid' | 'password';
  showsTip: boolean;
};

/** One message of the set-up; false when the gateway refused it or stayed silent. */
type Step = () => Promise<boolean>;

/** Sets how a gateway reaches its server: by cable or by Wi-Fi, under which address, and through which broker. */
export class GateWayMethodSetting extends Screen<Routes['GateWayMethodSetting'], State> {
  readonly hasCable = !this.isOf(WIFI_ONLY, BRIDGE);
  private readonly sendsAddress = !!kindOfType(this.params.gateWayType).methodNeedsAddress;

  state: State = {
    isWifi: !this.hasCable || this.params.methodType === NETWORK_MODE_WIFI,
    ssid: '',
    password: '',
    showsTip: false,
  };

  /** As the gateway last told it. */
  private broker?: WifiServer;

  mounted() {
    const { btAddr } = this.params;
    hearDevice(this, btAddr, appEvents, {
      gate_way_setting: ({ data }) => {
        if (data[0] === GateWayUtil.MQTT_ADDR_RESP) this.broker = GateWayUtil.readWifiServer(data) ?? this.broker;
      },
    });
    if (!this.isOf(HOMEKIT)) GateWayUtil.getWifiServer(btAddr);
    network.read().then(this.takeWifiName);
    this.untilEnd(network.onChange(this.takeWifiName).remove);
  }

  private isOf(...types: number[]) {
    return types.includes(this.params.gateWayType);
  }

  private get method() {
    return this.state.isWifi ? NETWORK_MODE_WIFI : NETWORK_MODE_ETH;
  }

  // The choice

  /** A phone without Wi-Fi says nothing about the gateway, which keeps its method until the user chooses another. */
  private takeWifiName = ({ ssid }: Connection) => {
    if (ssid) this.setState({ ssid });
  };

  chooseWired = () => this.setState({ isWifi: false, missing: undefined });

  chooseWifi = () => {
    this.setState({ isWifi: true, showsTip: true });
    network.read().then(this.takeWifiName);
  };

  closeTip = () => this.setState({ showsTip: false });

  type = (typed: Partial<Pick<State, 'ssid' | 'password'>>) => this.setState({ ...typed, missing: undefined });

  // Done

  /** A gateway that has nothing but its cable has nothing to be told. */
  get canFinish() {
    return this.steps().length > 0;
  }

  private steps(): Step[] {
    const { isWifi } = this.state;
    const steps: [boolean, Step][] = [
      [isWifi && this.isOf(WIFI_ONLY), () => this.sendBroker()],
      [isWifi, () => this.sendWifi()],
      [this.sendsAddress, () => this.sendAddress()],
      [this.isOf(HOMEKIT), () => new Promise(resolve => this.after(SETTLE_MS, () => resolve(true)))],
      [this.isOf(BOTH), () => this.sendBroker()],
      [this.isOf(BOTH, BRIDGE_WITH_BOTH), () => this.sendMethod()],
    ];
    return steps.flatMap(([isNeeded, step]) => (isNeeded ? [step] : []));
  }

  /** The twelve numbers, or what is wrong with them; nothing where no fixed address is sent. */
  private get address(): number[] | TextKey | undefined {
    return this.sendsAddress && this.params.ipType !== IpType.AUTOMATIC ? fixedAddress(this.params) : undefined;
  }

  finish = async () => {
    const { isWifi, ssid, password } = this.state;
    if (isWifi && !(ssid.trim() && password)) return this.refuseEntry({ missing: ssid.trim() ? 'password' : 'ssid' });
    const { address } = this;
    if (typeof address === 'string') return toastShort(I18n.t(address));
    if (!isInMesh()) return;

    const steps = this.steps();
    const work = async ({ onProgress }: Watched) => {
      for (const [place, step] of steps.entries()) {
        if (!(await step())) return false;
        onProgress(place + 1);
      }
      return true;
    };
    const isDone = await waitFor(this, work, { count: steps.length });
    toastShort(I18n.t(isDone ? 'toast28' : 'toast29'));
    // On the customer's own server only a gateway that starts anew is left.
    const stays = constant.THEME_UID === constant.SELF_THEME_UID && !this.isOf(HOMEKIT, BOTH, BRIDGE_WITH_BOTH);
    if (isDone && !stays) this.navigation.goBackFrom(this.params.key);
  };

  private async sendWifi() {
    const { btAddr } = this.params;
    const { ssid, password } = this.state;
    const send = () => GateWayUtil.setWifiGateway(btAddr, ssid, password);
    return (await tellGateway(this, btAddr, send, GateWayUtil.SET_WIFI_RESP))?.[1] === 0;
  }

  private sendAddress() {
    const { address, method } = this;
    return setAddress(this, this.params.btAddr, Array.isArray(address) ? address : undefined, method);
  }

  private async sendBroker() {
    const wanted = brokerFor(this.params.gateWayType);
    const isSet = this.broker?.host === wanted.host && this.broker.port === wanted.port;
    return isSet || !wanted.host || setBroker(this, this.params.btAddr, wanted);
  }

  private async sendMethod() {
    const { btAddr } = this.params;
    const send = () => GateWayUtil.setNetworkTypeSelf(btAddr, this.method);
    const answer = await tellGateway(
      this,
      btAddr,
      send,
      GateWayUtil.NETWORK_OP_SET_WIFI_SUB_OPCODE_SET_NETWORK_TYPE_RESP,
    );
    if (answer) GateWayUtil.rebootBridge(btAddr);
    return answer !== undefined;
  }
}
