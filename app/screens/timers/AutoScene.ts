import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Timer } from '../../core/home/timerTypes';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import type { TimerPlace } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { gatewayAddress, isAddress, readAddresses } from '../../devices/gatewayAddress';
import { getIpSetting } from '../../mesh/settings/gatewaySettings';
import { meshEvents } from '../../platform/mesh';
import { hearDevice } from '../common/reading/hearDevice';
import { readSceneConfig } from './keepers/gatewayKeeper';
import { keeperOf } from './keepers/keeperOf';
import { MESH_TIMERS, readMeshTimers } from './keepers/MeshTimerUtil';
import { askMeshTimers } from './keepers/meshKeeper';
import { gatewayScenesIn, timersIn } from './keepers/sceneConfig';

export type ListedTimer = TimerPlace & { timer: Timer };

export type AutoSceneState = TimerPlace & {
  /** Each is absent until its keeper has answered, or has been given up. */
  ofGateway?: readonly Timer[];
  ofMesh?: readonly Timer[];
  isGatewayOutOfReach: boolean;
};

const { GET_JSON_DATA_TIME } = constant;

/** The timers of the network. New ones go to the gateway, if there is one that can keep them. */
export class AutoScene extends Screen<Routes['AutoScene'], AutoSceneState> {
  state: AutoSceneState = { isGatewayOutOfReach: false };

  private readonly btAddr = this.params.btAddr;
  private readonly hasMeshTimers = !this.btAddr || constant.IS_SET_TIME_SWITCH;

  mounted() {
    this.listen(meshEvents, 'onScheduleList', part => this.takeMeshTimers(readMeshTimers(part)));
    this.listen(appEvents, 'update_timers', () => {
      this.setState({ ofGateway: undefined, ofMesh: undefined });
      if (this.btAddr) this.readGateway();
      this.readMesh();
    });
    if (this.btAddr) this.findGateway();
    this.readMesh();
  }

  get timers(): ListedTimer[] {
    const { gateway, ofGateway = [], ofMesh = [] } = this.state;
    return [...ofGateway.map(timer => ({ timer, gateway })), ...ofMesh.map(timer => ({ timer }))];
  }

  get isReading() {
    return (!!this.btAddr && !this.state.ofGateway) || (this.hasMeshTimers && !this.state.ofMesh);
  }

  // Reading

  private async readMesh() {
    if (this.hasMeshTimers && !(await askMeshTimers(this))) this.takeMeshTimers([]);
  }

  private takeMeshTimers(timers: readonly Timer[]) {
    const byId = new Map([...(this.state.ofMesh ?? []), ...timers].map(timer => [timer.id, timer]));
    this.setState({ ofMesh: [...byId.values()] });
  }

  /** The address that the gateway told last is tried first; the router may have given it another since. */
  private findGateway() {
    const isKnown = !!gatewayAddress.of(this.btAddr);
    if (isKnown) this.readGateway();
    else this.askForAddress();
    this.after(GET_JSON_DATA_TIME, () => {
      if (isKnown && !this.state.gateway) this.askForAddress();
      if (!gatewayAddress.of(this.btAddr)) this.missGateway();
    });
  }

  /** The fixed address that a gateway was given serves until it tells the one that it has. */
  private askForAddress() {
    const { btAddr } = this;
    let hasTold = false;
    gatewayAddress.ask(this, btAddr, GET_JSON_DATA_TIME, () => {
      hasTold = true;
      this.readGateway();
    });
    hearDevice(this, btAddr, meshEvents, {
      onIpSettingGet: ({ ip }) => {
        const { ipAddress = '' } = readAddresses(ip) ?? {};
        if (hasTold || !isAddress(ipAddress)) return;
        gatewayAddress.keep(btAddr, ipAddress);
        this.readGateway();
      },
    });
    getIpSetting(btAddr);
  }

  private async readGateway() {
    const config = await readSceneConfig(this.btAddr);
    if (!config) return this.missGateway();
    const gateway = { btAddr: this.btAddr, scenes: gatewayScenesIn(config) };
    this.setState({ gateway, ofGateway: timersIn(config), isGatewayOutOfReach: false });
  }

  private missGateway() {
    toastShort(I18n.t('network_error_toast1'));
    this.setState({ ofGateway: this.state.ofGateway ?? [], isGatewayOutOfReach: true });
  }

  // What the user does

  switchTimer = async ({ timer, gateway }: ListedTimer) => {
    const isOn = !timer.isOn;
    const fault = await keeperOf({ gateway }).switch(timer, isOn, this);
    if (fault) return toastShort(I18n.t(fault));
    const list = gateway ? 'ofGateway' : 'ofMesh';
    this.setState({ [list]: this.state[list]?.map(each => (each.id === timer.id ? { ...each, isOn } : each)) });
  };

  openTimer = (listed: ListedTimer) => this.navigation.navigate('EditTimer', listed);

  add = () => {
    const { gateway, ofMesh = [] } = this.state;
    if (!gateway && (this.btAddr || !constant.IS_SET_TIME_SWITCH)) return toastShort(I18n.t('network_error_toast1'));
    if (!gateway && ofMesh.length >= MESH_TIMERS) return toastShort(I18n.t('network_error_toast2'));
    this.navigation.navigate(constant.IS_THEME_IMAGE_LOCAL ? 'AddTimer' : 'AddAutoScene', { gateway });
  };
}
